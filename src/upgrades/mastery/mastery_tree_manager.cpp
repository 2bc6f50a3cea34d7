#include "upgrades/mastery/mastery_tree_manager.h"

#include <algorithm>

#include "engine/objects/create_manager.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/player/unlocking.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/badges.h"

namespace {

const AssetClasses<MasteryTreeSO> masteryClasses;
const NamedAsset<UnlockeableSlotSO> masteryLock("mastery");
const NamedAsset<MasteryTreeSO> treeWithBadge("Mastery");

// Counts all points that the heroes have ever earned for this tree.
int CountEarnedPoints(const MasteryTreeSO& tree) {
    int points = 0;
    for (const auto& hero : GetPlayerData()->charactersList) {
        if (!hero->IsUnlocked) continue;
        const int upToTheCap = std::min(hero->GetLevel(), hero->GetModel()->LevelAttributeSO->maxLevel);
        points += tree.countsLevels == MasteryTreeSO::Levels::UpToTheCap ? upToTheCap - 1
                                                                         : hero->GetLevel() - upToTheCap;
    }
    return points;
}

}  // namespace

void MasteryTreeSO::Fields(FieldList& fields) {
    fields("points", points);
    fields("countsLevels", countsLevels);
    fields("resetPerksCost", resetPerksCost);
    fields("color", color);
}

void MasteryTreeSO::Check(const ContentComplaint& complain) const {
    if (!points || std::ranges::count(AllAssets<PerkSO>(), points, &PerkSO::currencyToAfford) == 0) {
        complain("points: no perk is paid with them");
    }
}

std::vector<PerkInstance*> MasteryTreeManager::ListPerks(const MasteryTreeSO& tree) {
    std::vector<PerkInstance*> perks;
    for (const auto& perk : GetPlayerData()->perkInstances) {
        if (perk->GetModel()->currencyToAfford == tree.points) perks.push_back(perk.get());
    }
    return perks;
}

bool MasteryTreeManager::IsUnlocked(const PerkInstance& perk) {
    return std::ranges::all_of(GetPlayerData()->perkInstances, [&](const auto& other) {
        return IsFull(*other) || std::ranges::count(perk.GetModel()->dependentPerks, other->GetModel()) == 0;
    });
}

ResourceAmount MasteryTreeManager::GetCost(const PerkInstance& perk) {
    return {perk.GetModel()->currencyToAfford, perk.GetModel()->costPerUpgrade};
}

bool MasteryTreeManager::CanUpgrade(const PerkInstance& perk) {
    return !IsFull(perk) && PlayerCanAfford(GetCost(perk)) && IsUnlocked(perk);
}

void MasteryTreeManager::Start() {
    for (const auto& perk : GetPlayerData()->perkInstances) {
        if (!perk->GetModel()->isinfinite)
            perk->levelPerk = std::min(perk->levelPerk, perk->GetModel()->maxPerkLevel);
    }
    StartRoutine(WatchPoints());
}

bool MasteryTreeManager::UpgradePerk(PerkInstance& perk) {
    if (!CanUpgrade(perk)) return false;
    ++perk.levelPerk;
    SubstractResources(GetCost(perk));
    OnRecalculateTotalPower().Raise();
    CheckForNotification();
    return true;
}

bool MasteryTreeManager::HasSpentPoints(const MasteryTreeSO& tree) {
    return std::ranges::any_of(ListPerks(tree), [](const PerkInstance* perk) { return perk->levelPerk > 0; });
}

bool MasteryTreeManager::ResetPerks(const MasteryTreeSO& tree) {
    if (!HasSpentPoints(tree) || !TryPay({kinds::gems, tree.resetPerksCost})) return false;
    for (PerkInstance* perk : ListPerks(tree)) perk->levelPerk = 0;
    SubstractResources(GetOwned(tree.points));
    AddResource({tree.points, CountEarnedPoints(tree)});
    OnRecalculateTotalPower().Raise();
    CheckForNotification();
    ForceSaveAll();
    return true;
}

Routine MasteryTreeManager::WatchPoints() {
    for (;;) {
        CheckForNotification();
        co_await Seconds(1);
    }
}

void MasteryTreeManager::CheckForNotification() {
    const auto canUpgrade = [](const PerkInstance* perk) { return CanUpgrade(*perk); };
    SetBadge("Hero/Mastery",
             FeatureLock{masteryLock}.IsOpen() && std::ranges::any_of(ListPerks(*treeWithBadge), canUpgrade));
}

void BuildMastery() { CreateManager<MasteryTreeManager>("Mastery manager"); }
