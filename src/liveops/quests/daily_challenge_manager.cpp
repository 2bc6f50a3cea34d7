#include "liveops/quests/daily_challenge_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/content/named_asset.h"
#include "framework/saturating.h"
#include "liveops/resets/reset_steps.h"
#include "platform/services/analytics.h"
#include "records/player/player.h"
#include "rewards/claims.h"
#include "widgets/badges.h"
#include "widgets/main_buttons.h"

namespace {

constexpr float watchSeconds = 0.5f;

class DailyChallengeButtonSO : public MainButtonSO {
    bool IsOpen() const override { return DailyChallengeManager::IsDailyChallengeUnlocked(); }
};
const AssetClasses<DailyChallengeButtonSO> challengeButtonClasses;
const NamedAsset<DailyChallengeButtonSO> shelfButton("Daily challenge");

template <class Collection>
bool IsAnyReady(const Collection& records) {
    return std::ranges::any_of(
        records.GetItems(), [](const auto& record) { return FindClaimState(*record) == ClaimState::Ready; });
}

// Opens the next day. Counts the login right here, so that it is saved together with the reset.
void DailyResetActions() {
    if (auto* quests = Singleton<DailyChallengeQuestsManager>::get()) {
        quests->UpdateQuestCounters(DailyChallengeQuestType::Weekly_Login, 1);
    }
    const auto& days = GetDailyChallenge().dayInstances.GetItems();
    const auto locked = std::ranges::find(days, false, &DailyChallengeDayInstance::isUnlocked);
    if (locked != days.end()) (*locked)->isUnlocked = true;
}
const RegisteredResetStep nextDay(ResetStep::DailyChallenge, DailyResetActions);

}  // namespace

void DailyChallengeManager::Start() {
    quests.OnClaimedQuest.Add(*this, &DailyChallengeManager::SumQuestCompleted);
    StartRoutine(Watch());
}

bool DailyChallengeManager::IsDailyChallengeUnlocked() {
    return shelfButton->lock.IsOpen() && !std::ranges::all_of(GetDailyChallenge().rewardInstances.GetItems(),
                                                              &DailyChallengeRewardInstance::isClaimed);
}

std::string DailyChallengeManager::NameDayBadge(int day) {
    return fmt::format("Daily challenge/Day {}", day + 1);
}

std::vector<Reward> DailyChallengeManager::ListPrizes(const DailyChallengeRewardSO& milestone) {
    const DailyChallengeSO& challenge = *GetDailyChallenge().GetModel();
    if (milestone.isChestReward) return {RandomCards{milestone.summonQuantity, challenge.permittedShops}};
    if (!milestone.isGiftReward) return {ResourceAmount(milestone.reward)};
    return {CardCopies{challenge.giftWeapon, milestone.giftQuantity},
            CardCopies{challenge.giftHelmet, milestone.giftQuantity},
            CardCopies{challenge.giftCompanion, milestone.giftQuantity}};
}

void DailyChallengeManager::OpenFirstDay() {
    if (const auto first = GetDailyChallenge().dayInstances.GetUnique()) first->isUnlocked = true;
    Refresh();
}

void DailyChallengeManager::SumQuestCompleted() {
    int& points = GetDailyChallenge().totalQuestsCompleted;
    points = AddSaturating(points, 1);
    Refresh();
}

void DailyChallengeManager::ClaimReward(int index) {
    const auto milestone = GetDailyChallenge().rewardInstances.GetItemAt(index);
    if (!milestone) return;
    Claim(*milestone, [&] {
        SendDesignEvent(fmt::format("DAILYCHALLENGE:REWARDS_PROGRESSION:REWARD_{}", index + 1));
        std::ranges::for_each(ListPrizes(*milestone->GetModel()), Give);
        Refresh();
        OnClaimedReward.Raise();
    });
}

// Updates everything that depends on the points and the quests.
void DailyChallengeManager::Refresh() {
    DailyChallengeInstance& challenge = GetDailyChallenge();
    for (const auto& milestone : challenge.rewardInstances.GetItems()) {
        if (milestone->GetModel()->targetAmount <= challenge.totalQuestsCompleted)
            milestone->isCompleted = true;
    }
    challenge.active = IsDailyChallengeUnlocked();
    SetBadge("Daily challenge:Milestone", IsAnyReady(challenge.rewardInstances));
    int index = 0;
    for (const auto& day : challenge.dayInstances.GetItems()) {
        SetBadge(NameDayBadge(index++), day->isUnlocked && IsAnyReady(day->quests));
    }
}

Routine DailyChallengeManager::Watch() {
    for (;;) {
        Refresh();
        co_await Seconds(watchSeconds);
    }
}

void BuildDailyChallenge() {
    Create("Daily challenge manager", nullptr, [](Object& object) {
        object.Add<DailyChallengeManager>(object.Add<DailyChallengeQuestsManager>());
    });
}
