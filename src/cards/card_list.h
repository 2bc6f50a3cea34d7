#pragma once

#include "records/cards/cards.h"
#include "widgets/card_view.h"

// The cards of an inventory, with level and copies. Follows every change of the player's cards.
class CardList : public Component {
public:
    static constexpr float width = 1044;

    Event<std::shared_ptr<ICard>> OnPressed;
    Event<std::shared_ptr<ICard>> OnCornerPressed;  // its plus or minus
    // What the screen adds to each card whenever it is refreshed: marks, selection, the badge of its kind.
    std::function<void(CardView& view, const ICard& card)> decorate;

    // Another family starts at the top. Unique cards stay unlisted until they are owned.
    void Setup(const Cards& family);
    void Refresh();

    Cards GetListed() const;
    float MeasureHeight() const;  // at which none of them is hidden
    void BounceCorners();         // shows where cards are equipped

    void Build(const ScrollParts& scroll, float ownWidth);

private:
    struct Item {
        std::shared_ptr<ICard> card;
        CardView* view;
    };
    void Rebuild(const Cards& listed);

    Cards family;
    std::vector<Item> items;
    int columns = 0;
    ScrollView* scrollView = nullptr;
    Object* content = nullptr;
};

// In the middle of the parent. A wider one has more cards in a row.
CardList& AddCardList(Parent parent, Span down, float width = CardList::width);
