#include "characters/player_character_selection_manager.h"

#include "battle/units/player_battle_manager.h"
#include "characters/player_character_gear_manager.h"
#include "engine/content/named_asset.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/liveops/season_pass.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

const NamedAsset<UnlockeableSlotSO> seasonPassUnlocking("season_pass"), packsUnlocking("character_packs"),
    shopUnlocking("first_purchase_hero");

FeatureLock FindLock(UnlockingMethod method) {
    switch (method) {
        case UnlockingMethod::SeasonPass:
            return {seasonPassUnlocking, "PremiumPass"};
        case UnlockingMethod::IAP:
            return {packsUnlocking, "ShopTab"};
        case UnlockingMethod::BonusFirstIAP:
            return {shopUnlocking, "ShopTab"};
        case UnlockingMethod::ProgressionRewards:
            return {nullptr, "ProgressionRewards"};
        case UnlockingMethod::DailyLogin:
            return {nullptr, "DailyLogin"};
        case UnlockingMethod::Gems:
            break;
    }
    return {};
}

bool IsSeasonRunning() {
    const auto& seasons = Shared<SeasonPassInstanceListSO>();
    return seasons.HasInstances() && seasons.GetItems().front()->GetSecondsLeft().value_or(0) > 0;
}

void LeaveFor(std::string_view screen, std::string subject) {
    CloseAllScreens();
    OpenScreen(screen, std::move(subject));
}

}  // namespace

namespace PlayerCharacterSelectionManager {

Action FindAction(const PlayerInstance& character) {
    if (character.IsUnlocked) return &character == &GetCurrentCharacter() ? Action::InUse : Action::Equip;
    const CharacterUnlockingMethodSO* way = character.GetModel()->characterUnlockingMethodSO;
    if (!way) return Action::CannotObtain;
    if (way->method == UnlockingMethod::Gems) return Action::Buy;
    return FindLock(way->method).IsReached() ? Action::Obtain : Action::CannotObtain;
}

void EquipNewCharacter(const std::shared_ptr<PlayerInstance>& character) {
    if (FindAction(*character) != Action::Equip) return;
    GetPlayerData()->currentPlayerCharacter = character;
    if (auto* battle = Singleton<PlayerBattleManager>::get()) {
        battle->SetCharacterAvatar();
        battle->PlayerLevelUpEffects();
    }
    OnCardsChanged().Raise();  // the red dot for veteran points depends on the hero
    OnNewCharacterEquipped().Raise();
}

ResourceAmount GetGemPrice(const PlayerInstance& character) {
    return ResourceAmount(character.GetModel()->characterUnlockingMethodSO->gemsToUnlock);
}

bool MethodGems(const PlayerInstance& character) {
    if (FindAction(character) != Action::Buy || !TryPay(GetGemPrice(character))) return false;
    GetNewCharacter(character.GetModel());
    ForceSaveAll();
    return true;
}

void FollowMethod(const PlayerInstance& character) {
    if (FindAction(character) != Action::Obtain) return;
    const UnlockingMethod method = character.GetModel()->characterUnlockingMethodSO->method;
    if (method == UnlockingMethod::SeasonPass && !IsSeasonRunning()) return ShowNotice("The season is over.");
    if (FindLock(method).IsSwitchedOff()) return ShowNotice(underMaintenance);
    switch (method) {
        case UnlockingMethod::SeasonPass:
            return LeaveFor("Season pass", "Rewards");
        case UnlockingMethod::IAP:
        case UnlockingMethod::BonusFirstIAP:
            return LeaveFor("Shop", "Special");
        case UnlockingMethod::ProgressionRewards:
            return LeaveFor("Reward track", character.GetModel()->ID);
        case UnlockingMethod::DailyLogin:
            return ShowNotice("Unlocked after login 7 days!");
        case UnlockingMethod::Gems:
            return;
    }
}

std::string ExplainCannotObtain(const PlayerInstance& character) {
    const CharacterUnlockingMethodSO* way = character.GetModel()->characterUnlockingMethodSO;
    if (!way) return "<color=yellow><size=80>??????";
    const FeatureLock lock = {.slot = FindLock(way->method).slot};
    if (way->method == UnlockingMethod::SeasonPass && IsSeasonRunning()) return "Soon!";
    if (way->method == UnlockingMethod::IAP)
        return "Available in the Shop at <color=yellow>" + lock.NameCondition() + ".";
    return lock.Explain();
}

}  // namespace PlayerCharacterSelectionManager

Event<>& OnNewCharacterEquipped() {
    static Event<> event;
    return event;
}
