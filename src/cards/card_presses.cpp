#include "cards/card_presses.h"

#include "cards/card_loadout.h"
#include "cards/card_upgrades.h"
#include "cards/replace_window.h"
#include "cards/upgrade_windows.h"
#include "platform/preferences.h"
#include "player/feature_lock.h"
#include "records/preference_names.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"
#include "widgets/vibration_manager.h"

namespace {

const Sound equipSound("equip");

}  // namespace

bool PressUpgrade(const std::shared_ptr<ICard>& card) {
    if (!CanUpgrade(*card)) {
        ShowNotice(GetCopiesNeeded(*card) > 0 ? "Summon more copies of this card!" : "Max Level");
        return false;
    }
    UpgradeOneCard(card);
    PlayRewardAudio();
    VibrationManager::Medium();
    return true;
}

void PressUpgradeAll(const Cards& family) {
    // From now on, no hand points at this button.
    if (!family.empty() && family.front()->Kind() == CardKind::Gear)
        preferences::SetText(preferences::hasUpgradedAllGear, "true");
    if (!IsAnyUpgradeable(family)) return ShowNotice("Summon more copies to upgrade!");
    const auto [fuses, upgrades] = UpgradeAllCards(family);
    PlayRewardAudio();
    ShowUpgradeResults(fuses, upgrades);
}

void ToggleCardEquipped(const std::shared_ptr<ICard>& card) {
    CardLoadout* loadout = CardLoadout::Of(card->Kind());
    if (!loadout) return;
    if (card->IsLocked()) return TellThatCardIsUnowned();
    if (card->isEquiped) {
        PlayCloseMenuAudio();
        return loadout->Unequip(card);
    }
    loadout->TryEquip(card);
    if (card->isEquiped) {
        PlayOneShotUI(equipSound);
        VibrationManager::Light();
    } else if (loadout->GetWaitingCard()) {
        CloseScreen("Card detail");
        EnterSwitchMode(*loadout);
    } else if (const auto slots = loadout->GetSlots(); !slots.empty()) {
        ShowNotice(FeatureLock{.slot = slots.front().lock}.Explain());
    }
}

void TellThatCardIsUnowned() { ShowNotice("Summon this card first!"); }
