#include "cards/badges/notification_manager.h"

#include <algorithm>

#include "battle/battle_events.h"
#include "battle/campaign/global_level_manager.h"
#include "cards/card_upgrades.h"
#include "engine/content/named_asset.h"
#include "platform/preferences.h"
#include "player/unlocking_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/statistics_screen.h"
#include "widgets/badges.h"
#include "widgets/page_tabs.h"

namespace {

constexpr int framesForTheScene = 3;  // by then the fight is ready, and slots know if they are open

constexpr const char* boardSeenKey = "ActiveMechNotification";
const NamedAsset<UnlockeableSlotSO> boardLock("board");
const NamedAsset<PageSO> skillsPage("Skills"), companionsPage("Companions");

// A dot stays dark while something on its route is locked, because it would lead the player to a padlock.
void CheckGear(const GearPlayerConfiguration& gear) {
    for (const auto& slot : gear.slots) {
        const GearTypeSO* type = slot->GearType();
        const std::string route = "Hero/Hero/" + type->ID;
        const bool isOpen = slot->IsUnlocked || slot->isFilled;
        SetBadge(route + ":Upgrade",
                 isOpen && IsAnyUpgradeable(AsCards(gear.GetGearInstancesFilteredByType(type))));
        SetBadge(route + ":Best", isOpen && NotificationManager::CheckBestGearUnequipped(type));
    }
}

template <class Deck>
void CheckDeck(const PageSO& page, const Deck& deck) {
    const std::string route = page.window + "/" + page.ID;
    const bool isOpen = page.lock.IsOpen();
    SetBadge(route + "/Upgrade", isOpen && IsAnyUpgradeable(AsCards(deck.instances)));
    SetBadge(route + "/Empty slot", isOpen && !deck.GetEquipableSlots().empty());
}

void CheckVeteranPoints(const PlayerInstance* character) {
    const auto canRaise = [character](const OwnedEffectVeteranInstance& effect) {
        return !effect.IsMaxLevel() && character->VeteranPoints >= effect.GetUpgradeCost();
    };
    SetBadge("Hero/Hero/Veteran",
             character && std::ranges::any_of(character->OwnedEffectVeteranInstancesList, canRaise));
}

void CheckNotificationToAppear() {
    SetBadge("Collect", UnlockingManager::CheckIfUnlock(boardLock->UnlockingSpecification) &&
                            preferences::GetText(boardSeenKey) == "False");
}

void Dismiss() {
    preferences::SetText(boardSeenKey, "True");
    SetBadge("Collect", false);
}

}  // namespace

Routine NotificationManager::Listen() {
    co_await Frames(framesForTheScene);
    // `OnRecalculateTotalPower` is also raised when a veteran bonus gains a level.
    for (Event<>* change : {&OnCardsAdded(), &OnCardsChanged(), &OnVeteranPoint(), &OnRecalculateTotalPower(),
                            &OnQuestClaimed()}) {
        change->Add(*this, &NotificationManager::CheckSoon);
    }
    if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
        campaign->OnBossClearedAndStageStarted.Add(*this, &NotificationManager::CheckSoon);
    }
    CheckAllDecks();
}

// Waits a frame: other listeners may still open slots, and a whole summon needs only one check.
void NotificationManager::CheckSoon() {
    if (!checking.IsRunning()) checking = StartRoutine(CheckNextFrame());
}

Routine NotificationManager::CheckNextFrame() {
    co_await Frames(1);
    CheckAllDecks();
}

void NotificationManager::CheckAllDecks() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return;
    CheckGear(player->gearPlayerConfiguration);
    CheckDeck(*skillsPage.Get(), player->skillPlayerConfiguration);
    CheckDeck(*companionsPage.Get(), player->companionPlayerConfiguration);
    CheckVeteranPoints(player->currentPlayerCharacter.get());
}

bool NotificationManager::CheckBestGearUnequipped(const GearTypeSO* type) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    const auto best = player ? player->gearPlayerConfiguration.CalculateStrongestGear(type) : nullptr;
    return best && !best->isEquiped;
}

Routine MatchThreeNotificationAction::Listen() {
    if (!preferences::Has(boardSeenKey)) preferences::SetText(boardSeenKey, "False");
    CheckNotificationToAppear();
    OnCollectTabShown().Add(*this, [](bool isShown) {
        if (isShown) Dismiss();
    });
    co_await Frames(framesForTheScene);
    if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
        campaign->OnBossClearedAndStageStarted.Add(*this, CheckNotificationToAppear);
    }
}

void BuildBadges() {
    Create("Badges", nullptr, [](Object& object) {
        object.Add<NotificationManager>();
        object.Add<MatchThreeNotificationAction>();
    });
}
