#include "engine/interface/screens.h"

#include <fmt/format.h>

#include <map>

#include "engine/interface/canvas.h"
#include "platform/log.h"

namespace {

std::map<std::string, const RegisteredScreen*, std::less<>>& Screens() {
    static std::map<std::string, const RegisteredScreen*, std::less<>> screens;
    return screens;
}

}  // namespace

RegisteredScreen::RegisteredScreen(std::string screenName, Template builder, int order)
    : name(std::move(screenName)), build(std::move(builder)), sortOrder(order) {
    if (!Screens().insert_or_assign(name, this).second)
        LogError(fmt::format("two windows or screens are named \"{}\"", name));
}

std::vector<const RegisteredScreen*> ListScreens() {
    std::vector<const RegisteredScreen*> screens;
    for (const auto& [name, screen] : Screens()) screens.push_back(screen);
    return screens;
}

Object& CreateScreen(std::string_view name) {
    const auto found = Screens().find(name);
    if (found == Screens().end()) {
        LogError(fmt::format("There is no screen \"{}\"", name));
        return CreateCanvas(std::string(name), 0);
    }
    return CreateCanvas(found->first, found->second->sortOrder, found->second->build);
}

Object& CreateCanvas(std::string name, int sortOrder, const Template& build) {
    return Create(std::move(name), nullptr, [&](Object& canvas) {
        canvas.Add<Box>().size = GetScreenSize();
        canvas.Add<Canvas>(sortOrder);
        if (build) build(canvas);
    });
}
