#include "liveops/logincalendar/first_daily_login_manager.h"

#include <fmt/format.h>

#include "ads/ads_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "engine/content/named_asset.h"
#include "engine/objects/create_manager.h"
#include "framework/number_text.h"
#include "platform/log.h"
#include "platform/services/analytics.h"
#include "records/characters/characters.h"
#include "records/liveops/calendars.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/save_text.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float secondsToClaim = 1.2f;  // time for the days to pop up
constexpr float secondsToPay = 1.5f;
constexpr int lastRewardType = 8;

class LoginCalendarButtonSO : public MainButtonSO {
    bool IsOpen() const override { return FirstDailyLoginManager::IsCalendarOffered(); }
};
const AssetClasses<LoginCalendarButtonSO> calendarButtonClasses;
const NamedAsset<LoginCalendarButtonSO> shelfButton("Login calendar");

std::optional<DailyLoginDataReward> ReadReward(std::string_view element) {
    DailyLoginDataReward reward = {std::string(GetAttribute(element, 0))};
    const bool isReadable = ReadInt(GetAttribute(element, 1), reward.itemType) &&
                            ReadAmount(GetAttribute(element, 2), reward.itemAmountInt);
    if (!isReadable) return {};
    if (reward.itemType < 0 || reward.itemType > lastRewardType) LogWarning("Invalid Reward!");
    const bool pays = reward.itemType == DailyLoginDataReward::Resource ||
                      reward.itemType == DailyLoginDataReward::Gear ||
                      reward.itemType == DailyLoginDataReward::Character;
    if (pays && !reward.GetPrize()) return {};  // a newer server may give a hero that only newer games know
    return reward;
}

bool IsScreenFree() {
    return ListOpenWindows().empty() && !IsLessonRunning() && !IsAdShowing() && !IsRunningToNextStage();
}

}  // namespace

std::optional<Reward> DailyLoginDataReward::GetPrize() const {
    if (itemType == Resource) {
        if (auto* kind = FindAsset<ResourceConfigurationSO>(itemID))
            return ResourceAmount(kind, itemAmountInt);
    } else if (itemType == Gear) {
        if (const auto* gear = FindAsset<GearSO>(itemID)) return CardCopies{gear, itemAmountInt};
    } else if (itemType == Character) {
        if (const auto* hero = FindAsset<CharacterUnitSO>(itemID)) return NewHero{hero};
    }
    return {};
}

// Starts after the resets, as one of them may allow today's claim.
void FirstDailyLoginManager::Wake() {
    OnPayoutsDue().Add(*this, [this] { payment.Pay(); });
    OnResetActionEnded().Add(*this, [this] {
        if (!GetPlayerData() || !ClientServerConnection::get()) return;
        Launch();
        if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
            campaign->OnBossClearedAndStageStarted.Add(*this, &FirstDailyLoginManager::Launch);
        }
    });
}

DailyLoginDataInstance& FirstDailyLoginManager::GetCalendar() {
    return *GetPlayerData()->DailyLoginDataInstancesList.front();
}

bool FirstDailyLoginManager::IsCalendarOffered() {
    return GetPlayerData() && shelfButton->lock.IsOpen() &&
           GetCalendar().rewardsClaimed < GetCalendar().rewardsAmount;
}

void FirstDailyLoginManager::Launch() { StartRoutine(StartDailyLoginPopUpSequence()); }

Routine FirstDailyLoginManager::StartDailyLoginPopUpSequence() {
    // Don't ask again once the rewards are known: the reply would change nothing, and a failed request covers
    // the fight with the server's error.
    if (rewards.empty()) {
        co_await ClientServerConnection::GetDailyLoginData(
            "firstDailyLoginRewards", [this](const std::string& text) { ProcessDailyReward(text); });
    }
    if (started || !CanClaim()) co_return;
    started = true;
    co_await Until(IsScreenFree);
    if (CanClaim()) OpenScreen("Login calendar");
}

void FirstDailyLoginManager::ProcessDailyReward(std::string_view text) {
    auto group = CutPiece(text, groupsSeparator);
    if (!group || !rewards.empty()) return;
    while (const auto element = CutPiece(*group, elementsSeparator)) {
        if (std::ssize(rewards) < GetCalendar().rewardsAmount) rewards.push_back(ReadReward(*element));
    }
    OnRewardsReceived.Raise();
}

// A day whose reward is unknown cannot be claimed. Otherwise, the player would lose that reward.
bool FirstDailyLoginManager::CanClaim() const {
    const int day = GetCalendar().rewardsClaimed;
    return IsCalendarOffered() && GetCalendar().TodayCanClaim && day >= 0 && day < std::ssize(rewards) &&
           rewards[day];
}

void FirstDailyLoginManager::ClaimWhileHeWatches() {
    if (!claiming.IsRunning()) claiming = StartRoutine(ClaimRewardSequence());
}

int FirstDailyLoginManager::CountSealedDays() const {
    return GetCalendar().rewardsClaimed - (isSealOwed ? 1 : 0);
}

Routine FirstDailyLoginManager::ClaimRewardSequence() {
    co_await Seconds(secondsToClaim);
    if (!CanClaim()) co_return;
    const int day = GetCalendar().rewardsClaimed++;
    GetCalendar().TodayCanClaim = false;
    payment.Owe([prize = rewards[day]->GetPrize()] {
        if (prize) Give(*prize);
    });
    isSealOwed = true;
    SendDesignEvent(fmt::format("FIRSTDAILYLOGIN:REWARD_{}", day + 1));

    co_await Seconds(secondsToPay);
    payment.Pay();
    ForceSaveAll();
    isSealOwed = false;
    OnDayPaid.Raise(day);
}

void BuildLoginCalendar() { CreateManager<FirstDailyLoginManager>("First daily login"); }
