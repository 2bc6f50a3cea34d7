#pragma once

#include <string>
#include <string_view>

// How the game writes and reads numbers on the screen, in saves and for the server: always with a decimal
// point, whatever the device's language.

// Writes at most two decimals, without trailing zeros: 3, 0.5, 1234.57. Rounds first to the seven digits that
// a float keeps, and then to the decimals, with halves away from zero. Never returns "-0" or "nan".
std::string WriteFloat(float value);
// Writes exactly `decimals` decimals.
std::string WriteFixed(double value, int decimals);

// The whole text must be one finite number; in floats, commas may separate the thousands. Otherwise, these
// return false and leave `value` as it is.
bool ReadFloat(std::string_view text, float& value);
bool ReadInt(std::string_view text, int& value);
// Read amounts, such as rewards from the server. They refuse negative numbers, and lower any number above
// `mostTold` to that limit, so that the game can still add to it.
constexpr int mostTold = 1'000'000'000;
bool ReadAmount(std::string_view text, float& amount);
bool ReadAmount(std::string_view text, int& amount);

// Returns the text without the blanks around it.
std::string_view Trim(std::string_view text);
