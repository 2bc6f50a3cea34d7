#pragma once

#include <string>
#include <string_view>

// Keys by their names: "S", "Space", "Back" for a phone's back key.

// What the player presses, told by the window or a play script. It is heard in the next frame.
void SendKey(const std::string& name);
// The same for a key that stays down until it is released.
void HoldKey(const std::string& name);
void ReleaseKey(const std::string& name);

// True in the one frame in which the key went down.
bool WasKeyPressed(std::string_view name);
bool IsKeyHeld(std::string_view name);
