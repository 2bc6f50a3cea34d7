#pragma once

#include <functional>
#include <string>
#include <vector>

// A window of the main mode, or one of its pages, and how a well-off player gets to see it.
struct Sight {
    std::string name;
    std::function<void()> open;
};

std::vector<Sight> ListSights();
