#pragma once

#include <memory>

#include "engine/objects/event.h"

class GearInstance;

// Puts the card into the slot of its type, and on the soldier. Nothing happens for none, for one that was
// never obtained, or for one that he wears.
void EquipGear(const std::shared_ptr<GearInstance>& gear);

// Nothing that the player owns of its type does more, and yet he does not wear it.
bool IsBestUnequipped(const GearInstance& gear);

Event<GearInstance*>& OnGearEquipped();
