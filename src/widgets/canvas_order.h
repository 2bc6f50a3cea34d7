#pragma once

// What lies over what on the screen, from back to front. Among equals the later one lies over the earlier.
namespace canvas_order {

constexpr int fightCover = -1;  // fades and clouds: over the fight, not over what the player presses
constexpr int mainScreen = 0;
constexpr int fightDisplays = 1;
constexpr int statistics = 2;
constexpr int curtain = 2;  // with no window open
constexpr int droppedResources = 5;

constexpr int window = 11;  // what a screen is that names no order
constexpr int secondWindow = 13;
constexpr int thirdWindow = 15;
constexpr int rating = 17;
constexpr int defeat = 20;
constexpr int notices = 30;

constexpr int consent = 40;
constexpr int wrongVersion = 45;
constexpr int logos = 50;

constexpr int taps = 90;
constexpr int flyingIcons = 1000;
constexpr int flyingResources = 1001;
constexpr int tooltips = 1500;

constexpr int loading = 1900;  // over the whole game
constexpr int connection = 1940;
constexpr int serverError = 1950;
constexpr int promotion = 1998;
constexpr int noVideo = 2050;
constexpr int video = 2100;
constexpr int fader = 3000;

}  // namespace canvas_order
