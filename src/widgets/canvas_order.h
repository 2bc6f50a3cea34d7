#pragma once

// What lies over what on the screen, from back to front. Among equals the later one lies over the earlier.
namespace canvas_order {

constexpr int fightCover = -1;  // fades and clouds: over the fight, not over what the player presses
constexpr int mainScreen = 0;
constexpr int fightDisplays = 1;
constexpr int statistics = 2;
constexpr int curtain = 2;  // before any window has opened
constexpr int tabPage = 3;
constexpr int purse = 4;
constexpr int droppedResources = 5;
constexpr int tallTabPage = 6;
constexpr int footBar = 7;
constexpr int defeat = 8;  // its blackness; the tips are a window

constexpr int window = 11;  // the lowest of the stack, which grows upwards from here (simple_panel.h)
constexpr int powerPopup = 190;
constexpr int lesson = 200;
constexpr int comic = 250;  // over the lesson that shows it
constexpr int notices = 300;

constexpr int consent = 400;
constexpr int wrongVersion = 450;
constexpr int logos = 500;

constexpr int taps = 900;
constexpr int flyingIcons = 1000;
constexpr int flyingResources = 1001;
constexpr int tooltips = 1500;

constexpr int loading = 1900;  // over the whole game
constexpr int connection = 1940;
constexpr int serverError = 1950;
constexpr int promotion = 1998;
constexpr int store = 2000;
constexpr int noVideo = 2050;
constexpr int video = 2100;
constexpr int fader = 3000;

}  // namespace canvas_order
