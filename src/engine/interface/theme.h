#pragma once

#include "engine/drawing/painter.h"

// How the interface looks, in one place: screens name a colour, they never mix one.
namespace theme {

constexpr Color ink = Color::Hex(0x1E1A2B);  // outlines

// What things lie on, from back to front.
constexpr Color back = Color::Hex(0x22264A);
constexpr Color bar = Color::Hex(0x2C3260);
constexpr Color panel = Color::Hex(0x343B66);
constexpr Color card = Color::Hex(0x4A548C);
constexpr Color well = Color::Hex(0x272B4D);
constexpr Color deepWell = Color::Hex(0x151833);
constexpr Color selected = Color::Hex(0x4F8FE8);
constexpr Color curtain = Color::Hex(0x0B0818);

// What a button does.
constexpr Color buy = Color::Hex(0x7BDB3F);      // pays, adds, agrees
constexpr Color action = Color::Hex(0x3FA9F5);   // acts or leads on
constexpr Color special = Color::Hex(0xF59E2E);  // is special or plays a free video
constexpr Color danger = Color::Hex(0xF4515B);   // takes out, closes, destroys
constexpr Color quiet = Color::Hex(0x5B66A8);
constexpr Color disabled = Color::Hex(0x7A80A6);
constexpr Color rare = Color::Hex(0x9B6BD8);

// Texts.
constexpr Color text = Color::Hex(0xFFFFFF);
constexpr Color softText = Color::Hex(0xC9D2FF);
constexpr Color mutedText = Color::Hex(0x98A2D8);
constexpr Color number = Color::Hex(0xFFD23C);        // amounts and levels
constexpr Color betterNumber = Color::Hex(0x9DF06A);  // the value after an upgrade
constexpr Color cannotPay = Color::Hex(0xFF9A90);

inline const TextStyle title = {54, text};
inline const TextStyle name = {36, text};
inline const TextStyle amount = {36, number};
inline const TextStyle detail = {32, softText};
inline const TextStyle small = {28, softText};
constexpr float smallestText = 20;

constexpr float rim = 24;           // between the screen's edge and what lies on it
constexpr float gap = 12;           // between neighbours
constexpr float buttonHeight = 92;  // lower ones have finer outlines and corners
constexpr float frameCorner = 40;   // of the drawings below, in their units

}  // namespace theme

// The frames, all of them white: their colour comes from the theme.
namespace frames {

constexpr const char* plain = "plain";           // an even area, no drawing
constexpr const char* panel = "frames/panel";    // a thin inner rim
constexpr const char* button = "frames/button";  // a dark lower lip and a light at the top
constexpr const char* pill = "frames/pill";
constexpr const char* flat = "frames/flat";  // without outline
constexpr const char* ring = "frames/ring";  // only a rim, for what is chosen
constexpr const char* dot = "frames/dot";
constexpr const char* disc = "frames/disc";  // round, without outline; any length

}  // namespace frames
