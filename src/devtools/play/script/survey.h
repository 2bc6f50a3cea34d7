#pragma once

#include <functional>
#include <string>
#include <vector>

// A window of the main mode, or one of its pages, and how to open it for a well-off player.
struct Sight {
    std::string name;
    std::function<void()> open;
};

std::vector<Sight> ListSights();
