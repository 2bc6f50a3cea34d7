#pragma once

#include "widgets/pieces.h"

// A card as it looks everywhere: weapons, helmets, tags, skills, allies. Frame and colour tell its rarity;
// level and copies are left out where they do not matter. Any size.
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

    // What the corner says, or offers.
    enum class Mark { None, InUse, Better, Add, TakeOut };
    void SetMark(Mark mark);
    void SetLocked(bool locked);  // dark, with a padlock: never owned yet
    void SetNew(bool isNew);
    void SetSelected(bool selected);

    Button* button = nullptr;

    void Build(float size);

private:
    Frame* frame = nullptr;
    Image* picture = nullptr;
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
