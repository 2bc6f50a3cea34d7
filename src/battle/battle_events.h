#pragma once

#include "engine/objects/event.h"

class ModularZombieSkinSO;

// What a fight tells the features that stand on it.

enum class Cooldowns { Keep, Reset };
// All skills leave the field: before and after a boss, and at a defeat.
Event<Cooldowns>& OnSkillsReset();
// True while a boss's banner or a defeat holds the stage, false when the player may use skills again.
Event<bool>& OnSkillsHidden();

// One that counts for the collection: no blockade, none of a swarm, and not the gold-rush boss.
Event<ModularZombieSkinSO&>& OnZombieKilled();

// The current character has just got one.
Event<>& OnVeteranPoint();
