#include "widgets/sign_buttons.h"

namespace {

constexpr float signShare = 0.6f;  // of the button's width
constexpr float signLift = 4;      // the button's lower edge is its shadow, so the middle is higher

Button& AddSignButton(Parent parent, const std::string& name, const Place& place, Color color,
                      const char* sign) {
    Button& button = AddButton(parent, name, place, color);
    const float size = (place.across.end - place.across.begin) * signShare;
    AddImage(button, {Middle(size), Middle(size, -signLift)}, sign);
    return button;
}

}  // namespace

Button& AddCrossButton(Parent parent, const std::string& name, const Place& place) {
    return AddSignButton(parent, name, place, theme::danger, "icons/cross");
}

Button& AddInfoButton(Parent parent, const std::string& name, const Place& place, Color color) {
    return AddSignButton(parent, name, place, color, "icons/info");
}
