#include "characters/gear/optimize_equipment_action.h"

#include <algorithm>

#include "cards/card_loadout.h"
#include "cards/card_upgrades.h"
#include "characters/gear/gear_inventory_manager.h"
#include "engine/objects/create_manager.h"
#include "framework/remote_config_manager.h"
#include "records/liveops/vip.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "stats/companion_damage.h"
#include "stats/skill_damage.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float noticeSeconds = 0.5f;  // from the sound to the notice

const Sound optimizeSound("level_up");

template <class Card>
void EquipStrongest(CardKind kind, std::vector<std::shared_ptr<Card>> cards) {
    std::erase_if(cards, [](const auto& card) { return card->IsLocked(); });
    std::ranges::sort(cards, [](const auto& left, const auto& right) {
        return CalculateDPS(*left) > CalculateDPS(*right);
    });
    if (CardLoadout* loadout = CardLoadout::Of(kind)) loadout->EquipInOrder(AsCards(cards));
}

}  // namespace

bool OptimizeEquipmentAction::IsAllowed(const VIPLevelSO& level) {
    return RemoteConfigManager::GetValue("Optimize_Button_Free").AsBool() || level.HasOptimizeButton();
}

void OptimizeEquipmentAction::Press() {
    if (!IsAllowed()) return ShowNotice("Unlock at <color=#BF9D27>VIP Level 2 </color>");
    OptimizeAll();
    if (auto* saves = PersistencyManager::get()) saves->SaveAll();
    PlayOneShotUI(optimizeSound);
    VibrationManager::Medium();
    StartRoutine(TellSoon());
}

Routine OptimizeEquipmentAction::TellSoon() {
    co_await Seconds(noticeSeconds);
    ShowNotice("All upgraded and best gear equipped!");
}

void OptimizeEquipmentAction::OptimizeAll() {
    for (const CardKind kind : {CardKind::Gear, CardKind::Companion, CardKind::Skill}) {
        const Cards cards = GetPlayerCards(kind);
        for (const auto& card : cards) card->UpgradeCard();
        FuseCards(cards);
    }
    OptimizeItemsEquipped();
    OnCardsChanged().Raise();
    OnRecalculateTotalPower().Raise();
}

void OptimizeEquipmentAction::OptimizeItemsEquipped() {
    PlayerGameplayDataInstance& player = *GetPlayerData();
    for (const auto& slot : player.gearPlayerConfiguration.slots) {
        EquipGear(player.gearPlayerConfiguration.CalculateStrongestGear(slot->GearType()));
    }
    EquipStrongest(CardKind::Companion, player.companionPlayerConfiguration.instances);
    EquipStrongest(CardKind::Skill, player.skillPlayerConfiguration.instances);
}

void BuildOptimizeEquipment() { CreateManager<OptimizeEquipmentAction>("Optimize equipment"); }
