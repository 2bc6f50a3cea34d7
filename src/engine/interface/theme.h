#pragma once

#include "engine/drawing/painter.h"

// The look that all screens share. Use these colours by name instead of repeating their numbers.
namespace theme {

constexpr Color ink = Color::Hex(0x1E1A2B);  // outlines

// Backgrounds.
constexpr Color back = Color::Hex(0x22264A);
constexpr Color bar = Color::Hex(0x2C3260);
constexpr Color panel = Color::Hex(0x343B66);
constexpr Color card = Color::Hex(0x4A548C);
constexpr Color well = Color::Hex(0x272B4D);
constexpr Color deepWell = Color::Hex(0x151833);
constexpr Color selected = Color::Hex(0x4F8FE8);
constexpr Color curtain = Color::Hex(0x0B0818);

// Buttons, by what they do.
constexpr Color buy = Color::Hex(0x7BDB3F);      // pays, adds, agrees
constexpr Color action = Color::Hex(0x3FA9F5);   // equips, continues, opens a page
constexpr Color special = Color::Hex(0xF59E2E);  // is special or plays a free video
constexpr Color danger = Color::Hex(0xF4515B);   // removes, closes, destroys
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

constexpr float rim = 24;           // between the screen's edge and its content
constexpr float gap = 12;           // between neighbours
constexpr float buttonHeight = 92;  // buttons less tall than this have finer outlines and corners
constexpr float frameCorner = 40;   // the corner of the frames below, in units of their drawings

}  // namespace theme

// Frames for all purposes. They are white, to be tinted in any colour.
namespace frames {

constexpr const char* plain = "plain";           // a plain area without a drawing
constexpr const char* panel = "frames/panel";    // a thin inner rim
constexpr const char* button = "frames/button";  // a dark lower lip and a light at the top
constexpr const char* pill = "frames/pill";
constexpr const char* flat = "frames/flat";  // without outline
constexpr const char* ring = "frames/ring";  // only a rim, to mark what is selected
constexpr const char* dot = "frames/dot";
constexpr const char* disc = "frames/disc";  // round, without outline; any length

}  // namespace frames
