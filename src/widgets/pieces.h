#pragma once

#include "engine/interface/build.h"
#include "engine/interface/view_container.h"

// What every screen of the game is put together from, beside the plain controls of engine/interface/build.h.

// A window in the middle of the screen: panel, title on a ribbon over its upper edge, and a red cross.
struct WindowParts {
    ViewContainer& view;
    Frame& panel;  // what the window holds goes here
    Label& title;
    Button& close;
};
WindowParts AddWindow(Parent parent, const std::string& title, Vec2 size, const std::string& icon = "",
                      Color ribbon = theme::selected);

// A window without a cross, over a curtain that keeps touches from the game: only an answer leads on.
struct DialogParts {
    ViewContainer& cover;  // holds all of it, and fades
    ViewContainer& view;
    Frame& panel;
    Label& title;
};
DialogParts AddDialog(Parent parent, const std::string& title, Vec2 size, Color ribbon = theme::selected);

// Words that break into lines, in the middle of the place.
Label& AddParagraph(Parent parent, const Place& place, const std::string& text,
                    const TextStyle& style = theme::name);

// What covers the whole screen: its title above, a red cross, and all the room below for what it holds.
struct FullScreenParts {
    ViewContainer& view;
    Box& room;
    Image& head;  // amounts go to its right side
    Label& title;
    Button& close;
};
FullScreenParts AddFullScreen(Parent parent, const std::string& title);

// An icon beside its words, in capitals: what the big buttons of windows hold.
Button& AddActionButton(Parent parent, const std::string& name, const Place& place, Color color,
                        const std::string& text, const std::string& icon = "");

// A coloured tile with an icon on it: a strength, a skill, a card.
struct TileParts {
    Frame& frame;
    Image& icon;
};
TileParts AddTile(Parent parent, const Place& place, Color color, const std::string& icon);

// A button with a verb above a price. When the player cannot pay it is grey and its price pink; it can still
// be pressed, to say why.
class PriceButton : public Component {
public:
    Button* button = nullptr;
    Frame* frame = nullptr;
    Label* verb = nullptr;
    Label* price = nullptr;
    Frame* rim = nullptr;  // lit while it is held
    std::string icon;      // of what is paid with

    enum class State { CanPay, CannotPay, Maximum };
    void Show(State state, const std::string& amount = "");

    void Update() override;
};
PriceButton& AddPriceButton(Parent parent, const std::string& name, const Place& place,
                            const std::string& verb, const std::string& icon);

// Marks on the upper right corner of what lies below them.
enum class Badge { Alert, Video, InUse };
Object& AddBadge(Parent parent, Badge badge, float size = 46);

// A hand that beckons to press something; switched off at first. It points up, turned by `angle`.
Object& AddPointingHand(Parent parent, const Place& place, float angle = 0);

// How much the player has of something, with a plus that leads to more.
struct CounterParts {
    Image& icon;
    Label& amount;
    Button& more;
};
CounterParts AddCounter(Parent parent, const std::string& name, const Place& place, const std::string& icon);

// Folder tabs that stand on their panel; the lit one is a little higher, and as bright as the panel.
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
