#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/interface/canvas.h"

// A button or toggle on the screen. Something else may cover it.
struct Control {
    Object* object = nullptr;
    Rect area;      // on the screen, without parts that are cut off, as in a list
    int order = 0;  // of its canvas
    bool interactable = true;
    const std::string& Name() const { return object->name; }
};

// Every control on the screen, from back to front.
std::vector<Control> ListControls();

// A path ends with the name of an object. Before that, it may name any of the objects around it: "Close",
// "Shop/Close", "Shop/Gems/Buy".

// Returns the frontmost object with this path that is not hidden, or null. It may be covered or scrolled out
// of sight.
Object* FindShown(std::string_view path);
// Returns the frontmost button or toggle with this path, or null. It may even be fully transparent.
Object* FindControl(std::string_view path);

// Returns what keeps a player from pressing the control, or an empty text. The player may have to scroll to
// it.
std::string FindObstacle(std::string_view path);
// Scrolls to the control and taps it like a player. Returns what prevented the tap, or an empty text.
std::string PressControl(std::string_view path);

// Returns what is wrong with the interface as it is now: texts too small to read, controls that overlap,
// reach beyond the screen or have no listeners.
std::vector<std::string> FindLayoutFaults();
