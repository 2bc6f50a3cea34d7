#pragma once

#include "records/cards/cards.h"

class GearTypeSO;

using CardModels = std::vector<ICardModel*>;

// The cards that a summon section or a chest draws from: all of one kind, or of some types of gear.
struct CardPool {
    CardKind kind = CardKind::Gear;
    std::vector<GearTypeSO*> gearTypes;  // none: all

    bool Holds(const ICardModel& model) const;
    CardModels GetModels() const;  // in the order of the content files
    void Fields(FieldList& fields);
};

// The models of this rarity. Where it has none: of the nearest tier below that has, else of the nearest
// above.
CardModels GetCandidates(const CardModels& models, const RaritySO* rarity);
// A new card of one of those candidates, by the seeded source. None only when there are no models at all.
std::shared_ptr<ICard> GetRandomObjectOfType(const CardModels& models, const RaritySO* rarity);
