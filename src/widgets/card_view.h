#pragma once

#include "widgets/pieces.h"

class ICard;

// The look that all cards share: weapons, helmets, tags, skills, companions. The frame and its colour show
// the rarity. Level and copies can be left out. Works in any size.
class CardView : public Component {
public:
    struct Face {
        std::string frame = "frames/card_common";  // depends on the rarity
        std::string picture;
        int level = 0;     // 0 hides it
        int copies = 0;    // owned copies for the next level
        int needed = 0;    // 0 hides the bar
        std::string kind;  // icon of the small round badge, or empty
    };
    void Show(const Face& face);
    // With `Detail::Copies`, a card that the player has never owned looks locked.
    enum class Detail { Picture, Level, Copies };
    void Show(const ICard& card, Detail detail = Detail::Picture);
    void SetCopies(int owned, int needed);  // as in `ShowCopies`, with an arrow if they are enough
    void SetKind(const std::string& icon);  // of the small round badge; empty hides it
    // Shows text on a plate across the lower edge: "x3", "MAX". `width` is a fraction of the card's width.
    void SetFooter(const std::string& text, float width = 0.52f);

    // The sign or button in the card's corner.
    enum class Mark { None, InUse, Better, Add, TakeOut };
    void SetMark(Mark mark);
    void SetLocked(bool locked);  // dark, with a padlock: not owned yet
    void SetNew(bool isNew);
    void SetSelected(bool selected);

    Button* button = nullptr;                   // null on a card that cannot be pressed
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

// Shows the copies that a card needs on its bar, which is full and green if they are enough, or "MAX" if it
// needs none.
void ShowCopies(Slider& bar, Label& text, int owned, int needed);

// `size` is the width. The bar of copies extends below the card by a tenth of it.
CardView& AddCard(Parent parent, const std::string& name, Vec2 corner, float size);
// Adds a card that cannot be pressed: touches pass through it. `place` must be a square.
CardView& AddCardPicture(Parent parent, const Place& place);
