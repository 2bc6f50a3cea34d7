#pragma once

#include "engine/interface/build.h"
#include "records/cards/cards.h"

class CardView;
class ParticleImage;

// Deals the cards of a summon onto a grid. A chest shakes in the colour of ever better cards and bursts; the
// cards fly out one by one; a rare one that is new stops the dealing and takes the stage. A tap hurries it
// all. It only shows: the player has the cards already.
class ClaimShopListItems : public Component {
public:
    enum class Opening { Chest, None };

    Event<> ItemListShowed;  // all are dealt

    void Deal(const Cards& cards, Opening opening);
    bool IsDealing() const { return dealing.IsRunning(); }

    void Wake() override;

private:
    void BuildStage();
    void Clear();

    Routine SetupSequence(Opening opening);
    void LayOutGrid();
    Routine OpenChest();
    Routine Celebrate(const ICard& card);
    void RevealStar(const ICard& card);
    Routine Pause(float seconds);

    void AddItem(int index);
    void Shine(Vec2 place, const RaritySO& rarity);
    Vec2 FindPlace(int index) const;  // of its middle, from the middle of the grid's upper edge
    void Flash(Color color, float strength);
    void ShakeCardsContainer(float seconds, float strength);

    Cards cards;
    int columns = 1;
    float cardSize = 0, gridTop = 0;
    bool isHurried = false;
    RoutineHandle dealing;

    Object *shaken = nullptr, *lights = nullptr, *dealt = nullptr, *hurry = nullptr;
    ScrollView* scrollRect = nullptr;
    Box* grid = nullptr;

    // In the middle: light, and in it the chest or the card of the moment.
    Box* stage = nullptr;
    Image *shade = nullptr, *glow = nullptr, *rays = nullptr, *chest = nullptr, *flash = nullptr;
    CardView* star = nullptr;
    Label *starName = nullptr, *starRarity = nullptr;
    ParticleImage* burst = nullptr;
};
