#pragma once

#include "engine/interface/build.h"
#include "engine/interface/view_container.h"

// Building blocks for all screens, in addition to the plain controls of engine/interface/build.h.

// A window in the middle of the screen: panel, title on a ribbon over its upper edge, and a red cross.
struct WindowParts {
    ViewContainer& view;
    Frame& panel;  // put the window's contents here
    Label& title;
    Button& close;
};
WindowParts AddWindow(Parent parent, const std::string& title, Vec2 size, const std::string& icon = "",
                      Color ribbon = theme::selected);

// A window without a cross, in front of a curtain that blocks touches: the player has to answer.
struct DialogParts {
    ViewContainer& cover;  // contains everything, and fades
    ViewContainer& view;
    Frame& panel;
    Label& title;
};
DialogParts AddDialog(Parent parent, const std::string& title, Vec2 size, Color ribbon = theme::selected);

// Adds centred text that wraps.
Label& AddParagraph(Parent parent, const Place& place, const std::string& text,
                    const TextStyle& style = theme::name);

// A page that covers the whole screen: title and red cross at the top, and the room below for its contents.
struct FullScreenParts {
    ViewContainer& view;
    Box& room;
    Image& head;  // put amounts on its right side
    Label& title;
    Button& close;
};
FullScreenParts AddFullScreen(Parent parent, const std::string& title);

// Adds one of the big buttons of windows: an icon beside its text, in capitals.
Button& AddActionButton(Parent parent, const std::string& name, const Place& place, Color color,
                        const std::string& text, const std::string& icon = "");

// A coloured tile with an icon on it, for a statistic, a skill or a card.
struct TileParts {
    Frame& frame;
    Image& icon;
};
TileParts AddTile(Parent parent, const Place& place, Color color, const std::string& icon);

// A button with a verb above a price. If the player cannot pay, it is grey and its price pink. It can still
// be pressed, to explain why.
class PriceButton : public Component {
public:
    Button* button = nullptr;
    Frame* frame = nullptr;
    Label* verb = nullptr;
    Label* price = nullptr;
    Frame* rim = nullptr;  // visible while the button is held
    std::string icon;      // of the resource that the player pays with

    enum class State { CanPay, CannotPay, Maximum };
    void Show(State state, const std::string& amount = "");

    void Update() override;
};
PriceButton& AddPriceButton(Parent parent, const std::string& name, const Place& place,
                            const std::string& verb, const std::string& icon);

// Marks in the upper right corner of their parent.
enum class Badge { Alert, Video, InUse };
Object& AddBadge(Parent parent, Badge badge, float size = 46);

// Adds a hand that invites the player to press something. It points up, turned by `angle`. Hidden at first.
Object& AddPointingHand(Parent parent, const Place& place, float angle = 0);

// Shows how much the player has of something, with a plus button for getting more.
struct CounterParts {
    Image& icon;
    Label& amount;
    Button& more;
};
CounterParts AddCounter(Parent parent, const std::string& name, const Place& place, const std::string& icon);

// Folder tabs on top of their panel. The lit one is a little higher, and as bright as the panel.
class TabRow : public Component {
public:
    static constexpr float height = 76;

    Event<int> OnChosen;
    int chosen = 0;

    Toggle& AddTab(const std::string& name, float width);
    void Choose(int index);

private:
    struct Tab {
        Toggle* toggle;
        Frame* frame;
        Label* label;
        float x, width;
    };
    void Light(const Tab& tab, bool lit);
    std::vector<Tab> tabs;
};
TabRow& AddTabRow(Parent parent, const Place& place);
