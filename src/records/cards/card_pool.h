#pragma once

#include "records/cards/cards.h"

class GearTypeSO;

using CardModels = std::vector<ICardModel*>;

// The cards that a summon section or a chest draws from: all of one kind, or only some types of gear.
struct CardPool {
    CardKind kind = CardKind::Gear;
    std::vector<GearTypeSO*> gearTypes;  // empty: all types

    bool Holds(const ICardModel& model) const;
    CardModels GetModels() const;  // in the order of the content files
    void Fields(FieldList& fields);
};

// Returns the models of this rarity. If there are none, returns those of the nearest lower tier that has
// some, or otherwise of the nearest higher one.
CardModels GetCandidates(const CardModels& models, const RaritySO* rarity);
// Returns a new card of one of those candidates, chosen by the seeded random source, or null if `models` is
// empty.
std::shared_ptr<ICard> GetRandomObjectOfType(const CardModels& models, const RaritySO* rarity);
