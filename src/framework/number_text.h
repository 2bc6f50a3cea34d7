#pragma once

#include <string>
#include <string_view>

// How the game writes and reads numbers, on the screen, in saves and towards the server: always with a point,
// whatever the device's language.

// At most two decimals, none that is zero: 3, 0.5, 1234.57. First rounded to the seven digits that a float
// keeps, then halves away from zero. No text is ever "-0" or "nan".
std::string WriteFloat(float value);
// Always `decimals` decimals.
std::string WriteFixed(double value, int decimals);

// The whole text must be one finite number; commas may part its thousands. Leaves `value` alone otherwise.
bool ReadFloat(std::string_view text, float& value);
bool ReadInt(std::string_view text, int& value);
// The same for how much of something the server gives. False also for less than nothing; more than `mostTold`
// counts as that, so that the game can go on counting from there.
constexpr int mostTold = 1'000'000'000;
bool ReadAmount(std::string_view text, float& amount);
bool ReadAmount(std::string_view text, int& amount);

// Without the blanks around it.
std::string_view Trim(std::string_view text);
