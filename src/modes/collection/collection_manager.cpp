#include "modes/collection/collection_manager.h"

#include <algorithm>
#include <climits>

#include "battle/battle_events.h"
#include "engine/objects/create_manager.h"
#include "player/feature_lock.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/stats/statistics.h"
#include "records/visuals/skins.h"
#include "widgets/badges.h"
#include "widgets/sounds.h"

namespace {

using KillTables = ZombieCollectionLevelKillsTablesContainerSO;

const AssetClasses<KillTables> collectionClasses;
const NamedAsset<KillTables> killTables("collection_kills");
const NamedAsset<UnlockeableSlotSO> collectionLock("collection");
const Sound bigRewardAudioClip("level_up");

const std::vector<int>& TableOf(const KillTables& tables, const ZombieCollectionInstance& entry) {
    return entry.Model->isBoss ? tables.zombieBossKills : tables.zombieNormalKills;
}

}  // namespace

int KillTables::GetNextLevelKills(const ZombieCollectionInstance& entry) const {
    const std::vector<int>& table = TableOf(*this, entry);
    return entry.Level < std::ssize(table) ? table[std::max(entry.Level, 0)] : 0;
}

int KillTables::GetNextLevel(const ZombieCollectionInstance& entry) const {
    const std::vector<int>& table = TableOf(*this, entry);
    return static_cast<int>(std::ranges::upper_bound(table, entry.defeatedTimes) - table.begin());
}

void KillTables::Fields(FieldList& fields) {
    fields("zombieNormalKills", zombieNormalKills);
    fields("zombieBossKills", zombieBossKills);
}

void KillTables::Check(const ContentComplaint& complain) const {
    for (const std::vector<int>* table : {&zombieNormalKills, &zombieBossKills}) {
        if (table->empty() || table->front() < 1 || !std::ranges::is_sorted(*table))
            complain("zombieNormalKills and zombieBossKills must rise from 1 or more");
    }
}

const KillTables& CollectionManager::GetTables() { return *killTables; }

bool CollectionManager::HasLevelToTake(const ZombieCollectionInstance& entry) {
    return GetTables().GetNextLevel(entry) > entry.Level;
}

bool CollectionManager::HasAnyLevelToTake() {
    return std::ranges::any_of(GetPlayerData()->ZombieCollectionInstanceList,
                               [](const auto& entry) { return HasLevelToTake(*entry); });
}

void CollectionManager::Start() {
    OnZombieKilled().Add(*this, &CollectionManager::AddZombieKill);
    CheckIfShowButtonNotification();
}

void CollectionManager::AddZombieKill(ModularZombieSkinSO& skin) {
    if (!FeatureLock{collectionLock}.IsOpen()) return;
    for (const auto& entry : GetPlayerData()->ZombieCollectionInstanceList) {
        if (entry->Model != &skin || entry->defeatedTimes == INT_MAX) continue;
        ++entry->defeatedTimes;
        if (HasLevelToTake(*entry)) CheckIfShowButtonNotification();
        OnChanged.Raise();
    }
}

void CollectionManager::UpgradeAll() {
    if (!HasAnyLevelToTake()) return;
    for (const auto& entry : GetPlayerData()->ZombieCollectionInstanceList) {
        entry->Level = std::max(entry->Level, GetTables().GetNextLevel(*entry));
    }
    PlayOneShotUI(bigRewardAudioClip);
    CheckIfShowButtonNotification();
    OnRecalculateTotalPower().Raise();
    OnChanged.Raise();
}

void CollectionManager::CheckIfShowButtonNotification() {
    for (const bool ofBosses : {false, true}) {
        const auto isDue = [&](const auto& entry) {
            return entry->Model->isBoss == ofBosses && HasLevelToTake(*entry);
        };
        SetBadge(ofBosses ? "Collection/Bosses" : "Collection/Zombies",
                 std::ranges::any_of(GetPlayerData()->ZombieCollectionInstanceList, isDue));
    }
}

void BuildCollection() { CreateManager<CollectionManager>("Collection manager"); }
