#pragma once

#include <string>
#include <string_view>

// Keys are given by name: "S", "Space", "Back" for a phone's back key.

// Presses and releases a key. The game notices it in the next frame.
void SendKey(const std::string& name);
// Presses a key that stays down until `ReleaseKey`.
void HoldKey(const std::string& name);
void ReleaseKey(const std::string& name);

// True in the one frame in which the key went down.
bool WasKeyPressed(std::string_view name);
bool IsKeyHeld(std::string_view name);
