#pragma once

#include "engine/objects/object.h"
#include "records/cards/summons.h"

// Runs the summon shop: opens its sections, lights its dots, takes the price and hands out the cards.
class ShopManager : public Component {
public:
    // A small or big summon, or the sure card. Price, cards and save are done before the results are shown.
    // False, and nothing happens, when he cannot have it; what he lacks to pay is offered to him.
    bool Summon(ShopSectionInstance& section, SummonKind kind);
    // Asks for the video, and summons when it is over. Nothing without a try, or while the section rests.
    void SummonForVideo(ShopSectionInstance& section);

    // Opens what may open, and marks the section that the current mission asks for.
    void Refresh();

    Event<> OnChanged;  // a section has opened, has rested enough, or was summoned from

    void Start() override;

private:
    void HandOut(ShopSectionInstance& section, SummonKind kind);
    void UnlockSections();
    Routine CheckForNotifications();
    void ShowBadges() const;
};

void BuildSummonShop();
