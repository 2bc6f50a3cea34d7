#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/interface/canvas.h"

// A button or toggle that the player sees.
struct Control {
    Object* object = nullptr;
    Rect area;      // on the screen, as far as it is seen
    int order = 0;  // of its canvas
    bool interactable = true;
    const std::string& Name() const { return object->name; }
};

// Every control on the screen, from back to front.
std::vector<Control> ListControls();

// A path names an object, and before that any of those that it lies in: "Close", "Shop/Close",
// "Shop/Gems/Buy".

// The frontmost object with this path that is not hidden, also if it is covered or scrolled out of sight; or
// none.
Object* FindShown(std::string_view path);
// The same among buttons and toggles.
Object* FindControl(std::string_view path);

// What keeps a player from pressing the control, or nothing. He may have to scroll to it.
std::string FindObstacle(std::string_view path);
// Taps it like a player, after scrolling to it. Answers what kept it from being tapped, or nothing.
std::string PressControl(std::string_view path);

// What is wrong with the interface as it stands: texts too small to read, controls on each other or beyond
// the screen, buttons that nobody listens to.
std::vector<std::string> FindLayoutFaults();
