#pragma once

#include "engine/interface/button.h"
#include "engine/interface/frame.h"
#include "engine/interface/label.h"
#include "engine/interface/row_list.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/slider.h"
#include "engine/interface/theme.h"
#include "engine/interface/toggle.h"

// How to write a screen: in a file of its own, first the layout, from the outside in, then the reactions.
//
//     class MailPanel : public Component {
//         Label* count = nullptr;
//
//         void Wake() override {
//             Frame& panel = AddFrame(*this, Center(960, 1200), frames::panel, theme::panel);
//             AddImage(panel, At(24, 24, 84, 84), "icons/mail");
//             count = &AddLabel(panel, At(130, 24, 500, 84), "", theme::amount);
//             Button& claim = AddButton(panel, "Claim all", {Middle(360), Bottom(24, 110)}, theme::buy);
//             AddCaption(claim, "CLAIM ALL");
//
//             claim.OnClick.Add(*this, &MailPanel::ClaimAll);
//         }
//         void ClaimAll() { ... }
//     };
//     static const RegisteredScreen mail("Mailbox", [](Object& screen) { screen.Add<MailPanel>(); });
//
// Each function adds a new object to its parent, in front of those that are already there, and returns what
// you need of it. Anything to press has a name of its own: play scripts say `press "Claim all"`.

// An object, or any component of it.
struct Parent {
    Parent(Object& object) : object(object) {}
    Parent(Component& component) : object(component.GetObject()) {}
    Object& object;
};

Box& AddBox(Parent parent, const Place& place, std::string name = "Box");
Image& AddImage(Parent parent, const Place& place, std::string picture);
// Adds a tinted picture, or a plain area of this colour if `picture` is empty.
Image& AddImage(Parent parent, const Place& place, std::string picture, Color color);
// A plain area that blocks touches on what is behind it.
Image& AddPlain(Parent parent, const Place& place, Color color);
// A frame, which also blocks touches.
Frame& AddFrame(Parent parent, const Place& place, const char* frame, Color color, float cornerScale = 1);
Label& AddLabel(Parent parent, const Place& place, std::string text, const TextStyle& style = theme::name,
                Align align = Align::Left);
Slider& AddSlider(Parent parent, const Place& place, Color color, float value = 0);

// A raised button in the colour of what it does (theme.h).
Button& AddButton(Parent parent, std::string name, const Place& place, Color color);
// A button that draws nothing itself.
Button& AddBareButton(Parent parent, std::string name, const Place& place);
// An invisible part of a small button, where it takes taps as well: a thumb is broad.
Image& AddTouchArea(Parent button, const Place& place);
// A button's words, in capitals, in the middle of `place`.
Label& AddCaption(Parent parent, std::string text, const Place& place = Fill(14),
                  const TextStyle& style = theme::name);
Toggle& AddSwitch(Parent parent, std::string name, const Place& place);

// A list that scrolls. Objects in `content` are placed one below the other, or as `arrange` says.
struct ScrollParts {
    ScrollView& view;
    Object& content;
    Arrange& arrange;
};
ScrollParts AddScrollList(Parent parent, const Place& place, float gap = theme::gap);
// For hundreds of rows of the same height: `furnish` fills each of them when it comes into view.
RowList& AddRowList(Parent parent, const Place& place, float rowHeight,
                    std::function<void(Object& row, int index)> furnish);
// A row for objects side by side, in the middle of the place.
Arrange& AddRow(Parent parent, const Place& place, float gap = theme::gap);
