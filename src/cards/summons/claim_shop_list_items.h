#pragma once

#include "engine/interface/build.h"
#include "records/cards/cards.h"

// Deals the cards of a summon onto a trembling grid, 60 a second. A new card that is Epic or better shakes
// the grid, and the next cards wait for it. This is only a show: the player already has the cards.
class ClaimShopListItems : public Component {
public:
    Event<> ItemListShowed;  // all cards are dealt

    void Deal(const Cards& cards);
    bool IsDealing() const { return dealing.IsRunning(); }

    void Wake() override;

private:
    void Clear();

    Routine SetupSequence();
    void LayOutGrid();
    Routine Celebrate(const RaritySO& rarity);

    void AddItem(int index);
    void Shine(Vec2 place, const RaritySO& rarity);
    Vec2 FindPlace(int index) const;  // the card's middle, from the middle of the grid's upper edge
    void ShakeCardsContainer(float seconds, float strength);

    Cards cards;
    int columns = 1;
    float cardSize = 0, gridTop = 0;
    RoutineHandle dealing;

    Object *shaken = nullptr, *lights = nullptr, *dealt = nullptr;
    ScrollView* scrollRect = nullptr;
    Box* grid = nullptr;
    Image* flash = nullptr;
};
