/*
 * Pays for one level of an effect with the hero's veteran points, or changes nothing if CanUpgrade
 * refuses.
 */
#include "upgrades/veterans/veteran_upgrades_manager.h"

#include "records/characters/characters.h"
#include "records/stats/statistics.h"

bool VeteranUpgradesManager::CanUpgrade(const PlayerInstance& hero,
                                        const OwnedEffectVeteranInstance& effect) {
    return !effect.IsMaxLevel() && hero.VeteranPoints >= effect.GetUpgradeCost();
}

bool VeteranUpgradesManager::Upgrade(PlayerInstance& hero, OwnedEffectVeteranInstance& effect) {
    if (!CanUpgrade(hero, effect)) return false;
    // Paid before the level rises, so the price is the one that CanUpgrade compared.
    hero.VeteranPoints -= effect.GetUpgradeCost();
    ++effect.OwnedEffectVeteranLevel;
    // Raised last, so that listeners find the new level.
    OnRecalculateTotalPower().Raise();
    return true;
}
