#pragma once

#include "engine/interface/build.h"
#include "records/cards/cards.h"

// Slots, total effect, all cards, UPGRADE ALL and SUMMON, for the `CardLoadout` of this kind. Fills its
// parent.
void AddLoadoutPage(Parent parent, CardKind kind);

// What a plus, a minus, EQUIP and REMOVE do: with their sounds, replace mode, or the reason why not.
void ToggleCardEquipped(const std::shared_ptr<ICard>& card);

std::string NameOfOne(CardKind kind);  // "Skill", "Ally"
