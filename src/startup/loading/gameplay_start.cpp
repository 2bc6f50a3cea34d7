#include "startup/loading/gameplay_start.h"

#include <algorithm>

#include "engine/content/named_asset.h"
#include "engine/interface/screens.h"
#include "platform/preferences.h"
#include "player/recharge_manager.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "startup/saving/save_triggers.h"
#include "startup/scenes/app_pause_handler.h"
#include "startup/scenes/game_modes.h"

namespace {

const NamedAsset<NewPlayerBelongingsSO> newPlayerBelongings("new_player");

}  // namespace

const AssetClasses<NewPlayerBelongingsSO> gameplayStartClasses;

void NewPlayerBelongingsSO::Fields(FieldList& fields) {
    fields("firstEquipableGear", firstEquipableGear);
    fields("_initialResources", _initialResources);
}

// Does not look at the wallet, because pickaxes and energy grow by themselves.
bool HasNothingYet() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player &&
           std::ranges::all_of(player->gearPlayerConfiguration.instances,
                               [](const auto& it) { return it->IsLocked(); }) &&
           std::ranges::all_of(player->Statistics, [](const auto& it) { return it->level <= 1; });
}

namespace {

void ConfigureInitialPlayer(const NewPlayerBelongingsSO& belongings) {
    PlayerGameplayDataInstance* player = GetPlayerData();
    for (const auto& statistic : player->Statistics) statistic->Setup(1);

    auto& gear = player->gearPlayerConfiguration;
    for (const auto& owned : gear.instances) {
        if (owned->GetModel() != belongings.firstEquipableGear) continue;
        ++owned->Level->currentAmount;
        const auto slot = gear.GetGearSlotInstanceFilteredByType(owned->GetModel()->gearType);
        if (slot && !slot->isFilled) gear.Equip(owned);
    }
    OnRecalculateTotalPower().Raise();  // the power now includes the player's first weapon
}

void GiveInitialResources(const NewPlayerBelongingsSO& belongings) {
    auto* wallet = Singleton<ResourcesManager>::get();
    if (!wallet) return;
    wallet->ClearResources();
    for (const Specification& line : belongings._initialResources) AddResource(ResourceAmount(line));
}

}  // namespace

Routine LoadGameplayScenes::PhaseLogicSequence() {
    if (auto* modes = Singleton<GlobalGameModeManager>::get()) modes->LoadGameMode();
    co_await Frames(1);
    EndPhase();
}

Routine InitializeGameplayPhase::PhaseLogicSequence() {
    const auto* belongings = newPlayerBelongings.Get();
    if (belongings && !preferences::Has(_alreadyExecutedKey) && HasNothingYet()) {
        ConfigureInitialPlayer(*belongings);
        GiveInitialResources(*belongings);
        RechargeManager::CheckForResourcesOverflow();
        preferences::SetWithSave(_alreadyExecutedKey, 1);
    }
    co_await Frames(1);
    EndPhase();
}

void BuildSaving(Object& object) {
    object.Add<AllowSaveAction>().allowData = true;
    object.Add<SaveAllEveryXSecondsAction>();
    object.Add<SaveOnLostFocus>();
    object.Add<AppPauseHandler>();
    CreateScreen("Connection");
}

void BuildGameplayStart(Object& object) {
    BuildSaving(object);
    object.Add<PhaseManager>();
    object.Add<LoadGameplayScenes>();
    object.Add<InitializeGameplayPhase>();
}
