#pragma once

#include <memory>

#include "engine/objects/event.h"

class GearInstance;

// Puts the gear into the slot of its type, and on the soldier. Does nothing if it is null, not owned or
// already equipped.
void EquipGear(const std::shared_ptr<GearInstance>& gear);

// Returns whether this is the player's best gear of its type, but is not equipped.
bool IsBestUnequipped(const GearInstance& gear);

Event<GearInstance*>& OnGearEquipped();
