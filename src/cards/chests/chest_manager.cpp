#include "cards/chests/chest_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "ads/ads_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "cards/chests/chest_earnings.h"
#include "cards/chests/flying_chest_manager.h"
#include "engine/objects/create_manager.h"
#include "engine/random.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "startup/services/push_notifications_manager.h"
#include "widgets/badges.h"
#include "widgets/main_buttons.h"
#include "widgets/page_tabs.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr float greetingDelaySeconds = 1;  // so that players see where they are before the chest opens
constexpr float clockSeconds = 1;
constexpr float dotMinutes = 60;  // after this time, the button has a red dot

const NamedAsset<PushNotificationSO> chestPushNotification("idle_chest_complete");

ChestInstance& GetChest() { return *GetPlayerData()->currentChest; }

bool IsChestUnlocked() {
    return FeatureLock{GetChest().GetModel()->unlockableChest, "OfflineChest"}.IsOpen();
}

void Pay(const ChestContents& contents) {
    Cards copies;
    for (const auto& card : contents.cards) {
        for (int i = 0; i < card->Level->currentAmount; ++i) copies.push_back(card->Model()->GetNewCard());
    }
    GetPlayerData()->AddCard(copies);
    AddResource({kinds::gold, contents.gold});
    OnRecalculateTotalPower().Raise();
}

// The button beside the fight is shown only while the chest can be opened.
class ChestButtonSO : public MainButtonSO {
    bool IsOpen() const override { return ChestManager::IsChestEnabled(); }
};
const AssetClasses<ChestButtonSO> chestButtonClasses;

class ChestButton : public Component {
    void Wake() override {
        GetObject().GetInParents<Button>()->OnClick.Add(*this, [] {
            if (auto* chests = Singleton<ChestManager>::get()) chests->OpenChest();
        });
    }
};
const RegisteredPrefab chestButton("chest_button", FurnishWith<ChestButton>);

}  // namespace

void BuildChests() {
    CreateManager<ChestManager>("Idle chest manager");
    BuildFlyingChest();
}

void ChestManager::Start() {
    if (!GetPlayerData()) return;
    ChestInstance& chest = GetChest();
    if (!chest.oldDate.IsKnown()) chest.oldDate = TarselDateTimeParser::DateTimeUtcNow();
    GetLessonState().OnFunelStart.Add(*this, [] {
        CloseScreen("Bonus chest");
        CloseScreen("Idle chest");
    });
    // Every start cancels all reminders, so schedule this one again.
    if (IsChestUnlocked()) SetChestNotification();
    // Open the chest automatically only once: a player who returns from another mode has not been away.
    if (!std::exchange(chest.hasGreeted, true) && IsChestEnabled()) StartRoutine(CheckOfflineEarning());
    StartRoutine(OnlineSessionTimer());
}

Routine ChestManager::CheckOfflineEarning() {
    co_await Seconds(greetingDelaySeconds);
    co_await Until([] { return !IsAnyWindowOpen() && !IsRunningToNextStage(); });
    OpenChest();
}

Routine ChestManager::OnlineSessionTimer() {
    while (GetPlayerData()) {
        ChestInstance& chest = GetChest();
        // If the clock went back to before a chest was opened, that chest starts counting from now.
        const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
        const bool wentBack = now < chest.oldDate;
        for (DateTime* opened : {&chest.oldDate, &chest.lastBonusDate}) *opened = std::min(*opened, now);
        if (wentBack && IsChestUnlocked()) SetChestNotification();
        chest.sessionPlaytime = chest.CalculateOfflineTime();
        SetBadge("Chest", chest.sessionPlaytime >= dotMinutes);
        co_await Seconds(clockSeconds);
    }
}

bool ChestManager::IsChestEnabled() {
    const ChestSO* model = GetPlayerData() ? GetChest().GetModel() : nullptr;
    return model && GetChest().CalculateOfflineTime() >= model->minTime && IsChestUnlocked();
}

void ChestManager::OpenChest() {
    if (!IsChestEnabled() || IsLessonRunning()) return;
    ChestInstance& chest = GetChest();
    const ChestSO& model = *chest.GetModel();
    const auto enemiesPerWave = static_cast<float>(CalculateEnemiesPerWave());
    const int minutes = static_cast<int>(chest.CalculateOfflineTime());
    lastContents = {
        minutes, CalculateEarnings(1, enemiesPerWave),
        CalculateEarnings(static_cast<float>(minutes), enemiesPerWave).ToWhole(),
        model.GenerateChestCards(model.GetNGears(chest.CalculateOfflineTime()), model.chestCardsLimit)};
    bonusContents.reset();

    chest.oldDate = TarselDateTimeParser::DateTimeUtcNow();
    chest.sessionPlaytime = 0;
    Pay(lastContents);
    OnChestClaimed().Raise();
    ForceSaveAll();
    SetChestNotification();
    OpenScreen("Idle chest");
}

void ChestManager::SetChestNotification() const {
    const float fullMinutes = GetChest().GetModel()->maxTime;
    chestPushNotification->body = fmt::format("Receive {} gold and continue saving the world!",
                                              CalculateEarnings(fullMinutes).ToWhole().ToString());
    RemindAt(*chestPushNotification.Get(), GetChest().oldDate + static_cast<std::int64_t>(fullMinutes * 60));
}

// --- The bonus chest ---

const ChestContents& ChestManager::GetBonusContents() {
    const ChestSO& model = *GetChest().GetModel();
    if (!bonusContents)
        bonusContents = {.gold = CalculateEarnings(model.maxTime / model.bonusGoldDivisor).ToWhole(),
                         .cards = model.GenerateBonusCards()};
    return *bonusContents;
}

void ChestManager::TakeBonusForVideo() {
    if (GetChest().GetTimeToUnlock() > 0) return;
    WatchVideo(*this, {"BonusChest_Ad", "ADS:IDLECHEST_BONUS"}, [this, contents = GetBonusContents()] {
        GetChest().lastBonusDate = TarselDateTimeParser::DateTimeUtcNow();
        bonusContents.reset();
        Pay(contents);
        OnBonusChestClaimed().Raise();
        ForceSaveAll();
        CloseScreen("Bonus chest");
        PlayRewardAudio();
        FlyToCounter({kinds::gold, contents.gold}, GetScreenSize() * 0.5f, RandomInt(40, 60));
    });
}
