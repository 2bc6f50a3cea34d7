#pragma once

class OwnedEffectVeteranInstance;
class PlayerInstance;

// Heroes earn veteran points while they fight. Each hero's points pay for that hero's own effects.
struct VeteranUpgradesManager {
    static bool CanUpgrade(const PlayerInstance& hero, const OwnedEffectVeteranInstance& effect);
    // Returns whether the effect was upgraded.
    static bool Upgrade(PlayerInstance& hero, OwnedEffectVeteranInstance& effect);
};
