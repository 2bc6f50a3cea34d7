#pragma once

class OwnedEffectVeteranInstance;
class PlayerInstance;

// A hero earns veteran points while he is the one who fights, and spends them on effects of his own.
struct VeteranUpgradesManager {
    static bool CanUpgrade(const PlayerInstance& hero, const OwnedEffectVeteranInstance& effect);
    // Answers whether it was done.
    static bool Upgrade(PlayerInstance& hero, OwnedEffectVeteranInstance& effect);
};
