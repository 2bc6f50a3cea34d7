#pragma once

#include "records/cards/cards.h"
#include "widgets/card_view.h"

// The cards of an inventory, with level and copies. Refreshes itself whenever the player's cards change.
class CardList : public Component {
public:
    static constexpr float width = 1044;

    Event<std::shared_ptr<ICard>> OnPressed;
    Event<std::shared_ptr<ICard>> OnCornerPressed;  // the plus or minus on a card
    // Called for each card at every refresh, so that the screen can add marks, icons or the selection.
    std::function<void(CardView& view, const ICard& card)> decorate;

    // Lists these cards, and scrolls to the top if they are not the ones shown before. Unique cards are
    // listed only once the player owns them.
    void Setup(const Cards& family);
    void Refresh();

    Cards GetListed() const;
    float MeasureHeight() const;  // the height at which nothing has to scroll
    void BounceCorners();         // points out the plus signs, which equip cards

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

// Adds the list in the middle of the parent. A wider list has more cards in a row.
CardList& AddCardList(Parent parent, Span down, float width = CardList::width);
