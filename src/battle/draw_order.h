#pragma once

// What lies over what on a battlefield, from back to front. Among equals the lower one is nearer.
namespace draw_order {

constexpr int sky = -60;  // the five layers behind the street follow, one every 10
constexpr int ground = -20;
constexpr int roadside = -15;  // what stands behind the lanes
constexpr int darkness = -10;
constexpr int shadows = -5;
constexpr int scorch = -4;
constexpr int aircraft = -3;  // also clouds, and the biggest blasts
constexpr int corpses = -2;
constexpr int companionBullets = -1;  // they come from behind the soldier
constexpr int units = 0;              // also what stands before the lanes
constexpr int fallenSoldier = 1;      // no companion hides him
constexpr int bullets = 5;
constexpr int weather = 15;
constexpr int front = 20;  // what passes before the soldier
constexpr int healthBars = 30;

}  // namespace draw_order
