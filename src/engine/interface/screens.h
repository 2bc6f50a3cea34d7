#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"

// A screen makes itself known where it is written (build.h shows how); scenes create it by its name, and a
// test opens each one on every shape of screen.
class RegisteredScreen {
public:
    RegisteredScreen(std::string name, Template build, int sortOrder = 11);

    std::string name;
    Template build;
    int sortOrder;          // of its canvas; 11 is a window
    bool isWindow = false;  // there is one copy, which is opened and closed by name
};

std::vector<const RegisteredScreen*> ListScreens();  // by name

// Makes a canvas with this screen on it, in the active scene. Screens show and hide themselves.
Object& CreateScreen(std::string_view name);

// An empty canvas, for what is no screen of its own.
Object& CreateCanvas(std::string name, int sortOrder, const Template& build = {});
