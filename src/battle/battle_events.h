#pragma once

#include "engine/objects/event.h"

class ModularZombieSkinSO;

// Events of a fight that other features listen to.

enum class Cooldowns { Keep, Reset };
// Raised when all skills must leave the field, for example before a boss or at a defeat.
Event<Cooldowns>& OnSkillsReset();
// Raised with true when a boss's banner, a defeat or a dungeon's result takes over the screen, and with false
// when the player may use skills again.
Event<bool>& OnSkillsHidden();

// Raised for every zombie that counts for the collection: not for blockades, swarms and the gold-rush boss.
Event<ModularZombieSkinSO&>& OnZombieKilled();

// Raised when the current character has gained a veteran point.
Event<>& OnVeteranPoint();
