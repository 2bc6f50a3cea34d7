#pragma once

// The order in which a battlefield is drawn, from back to front. Of two things with the same number, the
// lower one on the screen is in front.
namespace draw_order {

constexpr int sky = -60;  // the farthest of five layers, 10 apart; the nearest is the ground
constexpr int ground = -20;
constexpr int roadside = -15;  // props behind the lanes
constexpr int darkness = -10;
constexpr int shadows = -5;
constexpr int scorch = -4;
constexpr int aircraft = -3;  // also other parts of skills
constexpr int corpses = -2;
constexpr int companionBullets = -1;  // these pass behind the soldier
constexpr int units = 0;              // also props in front of the lanes
constexpr int fallenSoldier = 1;      // in front of his companions
constexpr int bullets = 5;
constexpr int weather = 15;
constexpr int front = 20;  // things that pass in front of the soldier
constexpr int healthBars = 30;

}  // namespace draw_order
