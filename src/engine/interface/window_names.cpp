#include "engine/interface/window_names.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/interface/screens.h"

namespace {

bool hasAllWindows = false;

}  // namespace

bool IsWindowName(std::string_view name) {
    return std::ranges::any_of(ListScreens(), [name](const RegisteredScreen* screen) {
        return screen->isWindow && screen->name == name;
    });
}

void CheckWindowName(const ContentComplaint& complain, std::string_view field, std::string_view name) {
    if (hasAllWindows && !IsWindowName(name))
        complain(fmt::format("{}: there is no window \"{}\"", field, name));
}

void ExpectAllWindows() { hasAllWindows = true; }
