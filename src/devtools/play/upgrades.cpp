#include <algorithm>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "player/feature_lock.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "upgrades/blessings/blessings_system_manager.h"
#include "upgrades/mastery/mastery_tree_manager.h"
#include "upgrades/research/research_manager.h"
#include "upgrades/veterans/veteran_upgrades_manager.h"
#include "widgets/badges.h"

namespace {

constexpr int mostPressesAtOnce = 40;

// --- Readings ---

template <class Records, class Read>
std::optional<Reading> ReadRecord(const Records& records, const Words& id, Read read) {
    const auto record = id.empty() ? nullptr : FindRecord(records, id[0]);
    if (!record) return {};
    return read(*record);
}

std::optional<Reading> ReadPerk(const Words& id) {
    if (!GetPlayerData()) return std::nullopt;
    return ReadRecord(GetPlayerData()->perkInstances, id, [](const auto& perk) { return perk.levelPerk; });
}

std::optional<Reading> ReadResearch(const Words& id) {
    if (!GetPlayerData()) return std::nullopt;
    return ReadRecord(GetPlayerData()->researchInstances, id,
                      [](const auto& it) { return it.levelResearch; });
}

std::optional<Reading> ReadBlessing(const Words& words) {
    const bool asksLevel = words.size() > 1 && words[1] == "level";
    return ReadRecord(Shared<BlessingsInstanceListSO>().GetItems(), words, [asksLevel](const auto& it) {
        return asksLevel ? it.level : it.isActive ? it.currentBlessingCooldown : 0;
    });
}

const RegisteredReading readings[] = {
    {"perk", "level of a mastery perk: perk M1A", ReadPerk},
    {"research", "level of a research: research R1", ReadResearch},
    {"blessing", "seconds left: blessing gold; also: blessing gold level", ReadBlessing},
};

const RegisteredRichShare richUpgrades("upgrades", [] {
    PlayerGameplayDataInstance& player = *GetPlayerData();
    for (const auto& perk : player.perkInstances) {
        const PerkSO& model = *perk->GetModel();
        if (model.levelInTree <= 2) perk->levelPerk = model.levelInTree == 1 ? model.maxPerkLevel : 3;
    }
    for (const auto& research : player.researchInstances) {
        const ResearchSO& model = *research->GetModel();
        if (model.levelInTree <= 2)
            research->levelResearch = model.levelInTree == 1 ? model.maxResearchLevel : 3;
    }
    player.currentPlayerCharacter->VeteranPoints = 240;
});

// --- Habits ---

// Returns the cheapest perk that the player can upgrade, or null.
const PerkInstance* ChoosePerk(const MasteryTreeSO& tree) {
    std::vector<PerkInstance*> perks = MasteryTreeManager::ListPerks(tree);
    std::erase_if(perks, [](const PerkInstance* perk) { return !MasteryTreeManager::CanUpgrade(*perk); });
    return perks.empty()
               ? nullptr
               : std::ranges::min(perks, {}, [](auto* perk) { return perk->GetModel()->costPerUpgrade; });
}

// Does not use the red dot, which only covers the first tree.
bool CanRaisePerk() {
    const auto hasPerk = [](const MasteryTreeSO* tree) { return ChoosePerk(*tree) != nullptr; };
    return FeatureLock{FindAsset<UnlockeableSlotSO>("mastery")}.IsOpen() &&
           std::ranges::any_of(AllAssets<MasteryTreeSO>(), hasPerk);
}

Routine SpendMasteryPoints() {
    co_await Press("Tabs/Hero");
    co_await Press("Hero/Mastery");
    for (const MasteryTreeSO* tree : AllAssets<MasteryTreeSO>()) {
        co_await Press("Mastery/Choices/" + tree->ID);
        for (int presses = 0; presses < mostPressesAtOnce && ChoosePerk(*tree); ++presses) {
            co_await Press("Mastery/" + ChoosePerk(*tree)->GetModel()->ID);
            co_await Press("Mastery/Upgrade");
        }
    }
}

Routine LookAfterResearch() {
    co_await Press("Tabs/Camp");
    co_await Press("Camp/Research");
    if (ResearchManager::IsGoalReached()) co_await Press("Research/Accept");
    co_await Seconds(0.5f);
    // The first research that the player can pay for is the cheapest.
    for (const auto& research : GetPlayerData()->researchInstances) {
        if (!ResearchManager::CanStart(*research)) continue;
        co_await Press("Research/" + research->GetModel()->ID);
        co_await Press("Research/Start");
        break;
    }
}

Routine FetchBlessing() {
    co_await Press("Side buttons/Blessings");
    for (const BlessingInstance* blessing : BlessingsSystemManager::ListMenuBlessings()) {
        if (BlessingsSystemManager::IsFree(*blessing))
            co_await Press("Blessings/" + blessing->GetModel()->ID + "/Free");
    }
    if (WatchesVideos()) co_await PressIfThere("Blessings/Watch");
}

Routine SpendVeteranPoints() {
    co_await Press("Tabs/Hero");
    co_await Press("Hero/Tabs/Hero");
    co_await Press("Hero/Veteran");
    const PlayerInstance& hero = *GetPlayerData()->currentPlayerCharacter;
    for (int presses = 0; presses < mostPressesAtOnce; ++presses) {
        const auto& lowest = *std::ranges::min_element(hero.OwnedEffectVeteranInstancesList, {},
                                                       &OwnedEffectVeteranInstance::OwnedEffectVeteranLevel);
        if (!VeteranUpgradesManager::CanUpgrade(hero, lowest)) break;
        co_await Press(
            "Veteran/" +
            lowest.OwnedEffectCharacterReference->statisticModel->statisticRepresentation.nameStatistic);
        co_await Press("Veteran/Upgrade");
    }
}

bool WantsBlessing() {
    return (IsBadgeOn("Blessings") || (WatchesVideos() && IsBadgeOn("Blessings video"))) &&
           Sees("Side buttons/Blessings");
}

const RegisteredHabit habits[] = {
    {"mastery", 300, CanRaisePerk, SpendMasteryPoints},
    {"research", 120, [] { return IsBadgeOn("Camp/Research"); }, LookAfterResearch},
    {"blessings", 60, WantsBlessing, FetchBlessing},
    {"veteran", 900, [] { return IsBadgeOn("Hero/Hero/Veteran"); }, SpendVeteranPoints},
};

}  // namespace
