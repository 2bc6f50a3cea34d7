#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"

// Registers a screen beside the code that builds it (build.h shows how). The game creates it by its name, and
// tests open all screens on phones and tablets.
class RegisteredScreen {
public:
    RegisteredScreen(std::string name, Template build, int sortOrder = 11);

    std::string name;
    Template build;
    int sortOrder;          // of its canvas; for windows, it is set when they open
    bool isWindow = false;  // there is only one copy, which is opened and closed by name
};

std::vector<const RegisteredScreen*> ListScreens();  // sorted by name

// Creates a canvas with this screen on it, in the current scene. Screens show and hide themselves.
Object& CreateScreen(std::string_view name);

// Creates a canvas for something that is not a screen of its own.
Object& CreateCanvas(std::string name, int sortOrder, const Template& build = {});
