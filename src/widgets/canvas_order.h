#pragma once

// The order of everything on the screen, from back to front. With equal numbers, the later one is in front.
namespace canvas_order {

constexpr int fightCover = -1;  // in front of the fight, but behind the skill bar
constexpr int mainScreen = 0;
constexpr int fightDisplays = 1;
constexpr int statistics = 2;
constexpr int curtain = 2;  // until a window opens
constexpr int tabPage = 3;
constexpr int purse = 4;
constexpr int droppedResources = 5;
constexpr int tallTabPage = 6;
constexpr int footBar = 7;
constexpr int prologueFade = 8;

constexpr int window = 11;  // the lowest window; the others get higher numbers (simple_panel.cpp)
constexpr int powerPopup = 190;
constexpr int lesson = 200;
constexpr int raisedPurse = 210;  // while rewards fly to it from a window
constexpr int comic = 250;        // in front of the lesson that shows it
constexpr int notices = 300;

constexpr int consent = 400;
constexpr int wrongVersion = 450;
constexpr int logos = 500;

constexpr int taps = 900;
constexpr int flyingIcons = 1000;
constexpr int flyingResources = 1001;
constexpr int tooltips = 1500;

constexpr int loading = 1900;  // covers the whole game
constexpr int connection = 1940;
constexpr int serverError = 1950;
constexpr int promotion = 1998;
constexpr int store = 2000;
constexpr int noVideo = 2050;
constexpr int video = 2100;
constexpr int fader = 3000;

}  // namespace canvas_order
