#pragma once

#include "widgets/pieces.h"

class ICard;

// A card as it looks everywhere: weapons, helmets, tags, skills, companions. Frame and colour tell its
// rarity; level and copies are left out where they do not matter. Any size.
class CardView : public Component {
public:
    struct Face {
        std::string frame = "frames/card_common";  // by rarity
        std::string picture;
        int level = 0;     // 0 hides it
        int copies = 0;    // owned, of those the next level needs
        int needed = 0;    // 0 hides the bar
        std::string kind;  // icon of the small round badge, or none
    };
    void Show(const Face& face);
    // With its copies, a card that was never obtained also looks locked.
    enum class Detail { Picture, Level, Copies };
    void Show(const ICard& card, Detail detail = Detail::Picture);
    void SetKind(const std::string& icon);  // of the small round badge; empty hides it
    // Words on a plate over the lower edge: "x3", "MAX". `width` is a part of the card's.
    void SetFooter(const std::string& text, float width = 0.52f);

    // What the corner says, or offers.
    enum class Mark { None, InUse, Better, Add, TakeOut };
    void SetMark(Mark mark);
    void SetLocked(bool locked);            // dark, with a padlock: never owned yet
    void SetUpgradeable(bool upgradeable);  // a full green bar with an arrow
    void SetNew(bool isNew);
    void SetSelected(bool selected);

    Button* button = nullptr;                   // none on a card that is only looked at
    Button *add = nullptr, *takeOut = nullptr;  // in the corner; only on a card that can be pressed
    Image* picture = nullptr;

    void Build(float size);

private:
    void BuildMarks();

    float size = 0;
    Frame* frame = nullptr;
    Label* footer = nullptr;
    Label* level = nullptr;
    Slider* copies = nullptr;
    Label* copiesText = nullptr;
    Object *arrow = nullptr, *kindBadge = nullptr;
    Image* kind = nullptr;
    Object *shade = nullptr, *padlock = nullptr, *newSign = nullptr, *rim = nullptr;
    std::vector<std::pair<Mark, Object*>> marks;
};

// `size` is the width; the bar of copies hangs over the lower edge by a tenth of it.
CardView& AddCard(Parent parent, const std::string& name, Vec2 corner, float size);
// One that is only looked at: touches go through it. `place` is a square.
CardView& AddCardPicture(Parent parent, const Place& place);
