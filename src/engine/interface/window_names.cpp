#include "engine/interface/window_names.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/content/content.h"
#include "engine/interface/screens.h"

bool IsWindowName(std::string_view name) {
    return std::ranges::any_of(ListScreens(), [name](const RegisteredScreen* screen) {
        return screen->isWindow && screen->name == name;
    });
}

void CheckWindowName(const ContentComplaint& complain, std::string_view field, std::string_view name) {
    if (IsWholeGame() && !IsWindowName(name))
        complain(fmt::format("{}: there is no window \"{}\"", field, name));
}
