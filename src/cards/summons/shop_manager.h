#pragma once

#include "engine/objects/object.h"
#include "records/cards/summons.h"

// Runs the summon shop: opens its sections, lights its dots, takes the price and hands out the cards.
class ShopManager : public Component {
public:
    // Does a small or big summon, or hands out the guaranteed card. Takes the price, gives the cards and
    // saves before it shows the results. Returns false if the player cannot have it. If he cannot pay, offers
    // what is missing.
    bool Summon(ShopSectionInstance& section, SummonKind kind);
    // Shows a video, and summons cards as its reward. Does nothing if no try is left or the section is on
    // cooldown.
    void SummonForVideo(ShopSectionInstance& section);

    // Opens the sections whose condition is met, and marks the one that the current mission asks for.
    void Refresh();

    Event<> OnChanged;  // a section may have changed: its lock, its cooldown or its points

    void Start() override;

private:
    void HandOut(ShopSectionInstance& section, SummonKind kind);
    void UnlockSections();
    Routine CheckForNotifications();
    void ShowBadges() const;
};

void BuildSummonShop();
