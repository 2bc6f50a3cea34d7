#include "liveops/seasonpass/season_pass_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "battle/campaign/global_level_manager.h"
#include "battle/spawn_manager.h"
#include "engine/objects/create_manager.h"
#include "framework/remote_config_manager.h"
#include "framework/saturating.h"
#include "liveops/quests/summon_counts.h"
#include "liveops/resets/reset_steps.h"
#include "liveops/shop/offers.h"
#include "liveops/shop/promo_system_manager.h"
#include "platform/log.h"
#include "platform/services/analytics.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/cards/summons.h"
#include "records/liveops/calendars.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/resource_kinds.h"
#include "records/player/unlocking.h"
#include "rewards/claims.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "widgets/badges.h"
#include "widgets/sounds.h"

namespace {

using Type = SeasonPassQuestType;

constexpr std::int64_t shortestSeason = 14 * DateTime::secondsPerDay;
constexpr int framesForTheFight = 2;
// The pause before the first request for the next season. Each pause is twice as long as the last.
constexpr float firstQuestionSeconds = 5;

const NamedAsset<UnlockeableSlotSO> seasonPassUnlockable("season_pass");
const NamedAsset<ShopSectionSO> skillsShopSection("skills");

void ResetQuests(PassTrack track) {
    for (const auto& quest : GetSeasonPass().QuestList.GetItems()) {
        if (quest->IsPremium() == (track == PassTrack::Premium)) quest->Reset();
    }
}
const RegisteredResetStep resetFreeQuests(ResetStep::DailySeasonPassQuests,
                                          [] { ResetQuests(PassTrack::Free); });
const RegisteredResetStep resetPremiumQuests(ResetStep::WeeklySeasonPassQuests,
                                             [] { ResetQuests(PassTrack::Premium); });

// Marks all rewards that the player has earned as claimable. Only a new season takes that back.
void SetRewardsClaimable() {
    for (int level = 1; level <= SeasonPassManager::GetLevel(); ++level) {
        for (const PassTrack track : {PassTrack::Free, PassTrack::Premium}) {
            SeasonPassRewardInstance* reward = SeasonPassManager::FindReward(track, level);
            if (reward && (track == PassTrack::Free || GetSeasonPass().playerHasPremium))
                reward->isClaimable = true;
        }
    }
}

bool HasRewardToClaim() {
    for (int level = 1; level <= SeasonPassManager::lastLevel; ++level) {
        if (SeasonPassManager::CanClaim(PassTrack::Free, level) ||
            SeasonPassManager::CanClaim(PassTrack::Premium, level))
            return true;
    }
    return SeasonPassManager::CanClaimChest();
}

}  // namespace

// --- The current state ---

bool SeasonPassManager::IsSeasonPassUnlocked() {
    return FeatureLock{seasonPassUnlockable, "PremiumPass"}.IsOpen() &&
           GetSeasonPass().GetSecondsLeft().value_or(0) > 0;
}

int SeasonPassManager::GetTokens() { return GetOwned(kinds::seasonTokens).amountInteger; }
int SeasonPassManager::GetLevel() { return std::clamp(GetTokens() / tokensPerLevel, 0, lastLevel); }
bool SeasonPassManager::IsChestOpen() { return GetTokens() / tokensPerLevel > lastLevel; }

SeasonPassRewardInstance* SeasonPassManager::FindReward(PassTrack track, int level) {
    const SeasonPassInstance& season = GetSeasonPass();
    return (track == PassTrack::Free ? season.FreeRewardsList : season.PremiumRewardsList)
        .GetItemAt(level - 1)
        .get();
}

Reward SeasonPassManager::GetPrize(const SeasonPassRewardInstance& reward) {
    const SeasonPassRewardSO& model = *reward.GetModel();
    const bool isHeroOwned = !reward.isClaimed && HasCharacter(model.character);
    switch (isHeroOwned ? RewardType::SummonBox : model.rewardType) {
        case RewardType::SummonBox:
            return RandomCards{.count = model.summonQuantity, .picture = model.rewardSprite};
        case RewardType::Character:
            return NewHero{model.character};
        case RewardType::Currency:
            return ResourceAmount(model.reward.front());
    }
}

bool SeasonPassManager::CanClaim(const SeasonPassQuestInstance& quest) {
    return quest.isCompleted && !quest.isClaimed && (!quest.IsPremium() || GetSeasonPass().playerHasPremium);
}

bool SeasonPassManager::CanClaim(PassTrack track, int level) {
    const SeasonPassRewardInstance* reward = FindReward(track, level);
    return reward && reward->isClaimable && !reward->isClaimed &&
           (track == PassTrack::Free || GetSeasonPass().playerHasPremium);
}

bool SeasonPassManager::CanClaimChest() {
    const auto chest = GetSeasonPass().LoopableRewardsList.GetUnique();
    return chest && chest->isCompleted && !chest->isClaimed;
}

void SeasonPassManager::TellChange() {
    SetRewardsClaimable();
    SetBadge("Season pass/Rewards", HasRewardToClaim());
    SetBadge("Season pass/Quests", std::ranges::any_of(GetSeasonPass().QuestList.GetItems(),
                                                       [](const auto& quest) { return CanClaim(*quest); }));
    OnChanged.Raise();
}

// --- The season ---

void SeasonPassManager::Start() {
    CheckForReset();
    for (const auto& chest : GetSeasonPass().LoopableRewardsList.GetItems()) chest->UpdateFlags();
    TellChange();
    StartRoutine(ListenToTheGame());
    StartRoutine(AwaitNextSeason());
    for (Event<>* reset : {&OnDailyReset(), &OnWeeklyReset()})
        reset->Add(*this, &SeasonPassManager::TellChange);
    GetWallet().OnResourceAdded.Add(*this, [this](ResourceConfigurationSO* kind, IdleNumber, int) {
        if (kind == kinds::seasonTokens.Get()) TellChange();
    });
    // Counts the login after the resets, as a new week would wipe it out.
    OnResetActionEnded().Add(*this, [this] { UpdateQuestsCounters(Type::Premium_Weekly_Login); });
}

void SeasonPassManager::CheckForReset() {
    const bool isDeveloper = ClientServerConnection::UserID().starts_with('!');
    const std::string remote =
        RemoteConfigManager::GetValue(isDeveloper ? "Dev_SeasonPass_LimitDate" : "SeasonPass_LimitDate").text;
    if (remote.empty()) return;  // the server has not sent it yet
    const std::optional<DateTime> remoteEnd = TarselDateTimeParser::CreateDateTimeFromString(remote);
    if (!remoteEnd) return LogWarning(fmt::format("The season's end cannot be read: \"{}\"", remote));

    std::string& stored = GetSeasonPass().seasonPassLimitDate;
    const std::optional<DateTime> storedEnd = TarselDateTimeParser::CreateDateTimeFromString(stored);
    const bool wasOver = GetSeasonPass().IsOver();
    // A running season may be prolonged, but a date in the past does not end it. That must be a typing error,
    // and its correction would start another season, which takes away what players have paid for.
    if (storedEnd && !wasOver && *remoteEnd <= TarselDateTimeParser::DateTimeUtcNow())
        return LogWarning(fmt::format("The season runs, and its end has passed: \"{}\"", remote));
    if (wasOver && *remoteEnd <= *storedEnd) return;  // there is no next season yet
    stored = remote;
    if (!wasOver) return;
    // If the new end is only a little later, the season was prolonged, not replaced.
    if (*remoteEnd - *storedEnd >= shortestSeason) {
        GetSeasonPass().began = *storedEnd;  // a pass bought since then is for the new season
        ResetSeasonPass();
        ForceSaveAll();
    }
    OnSeasonRunsAgain.Raise();
}

// On the main screen, the new season starts whatever the player is doing. A new day waits until he is idle.
Routine SeasonPassManager::AwaitNextSeason() {
    for (;;) {
        co_await Until([] { return GetSeasonPass().IsOver(); });
        // Keep asking: the server's clock may be a little behind ours, or there is no next season yet.
        for (float pause = firstQuestionSeconds; GetSeasonPass().IsOver(); pause *= 2) {
            co_await Seconds(pause);
            const Ref<RemoteConfigManager> configuration = Singleton<RemoteConfigManager>::get();
            if (!configuration) co_return;
            configuration->InitializeRemoteConfig();
            co_await Until([configuration] { return configuration && configuration->RemoteConfigLoaded(); });
            CheckForReset();
            TellChange();
        }
    }
}

void SeasonPassManager::ResetSeasonPass() {
    SeasonPassInstance& season = GetSeasonPass();
    season.playerHasPremium = false;
    GetOffer(*offers::seasonPass.Get()).Reset();
    SubstractResources(GetOwned(kinds::seasonTokens));
    for (const auto& reward : season.FreeRewardsList.GetItems()) reward->ResetReward();
    for (const auto& reward : season.PremiumRewardsList.GetItems()) reward->ResetReward();
    for (const auto& quest : season.QuestList.GetItems()) quest->Reset();
    for (const auto& chest : season.LoopableRewardsList.GetItems()) chest->Reset();
    AddResource({kinds::seasonTokens, tokensPerLevel});
}

void SeasonPassManager::ActivatePremiumPass() {
    GetSeasonPass().playerHasPremium = true;
    TellChange();
}

void SeasonPassManager::ShowSeasonPassPromo() {
    if (const SeasonPassRewardInstance* first = FindReward(PassTrack::Premium, 1))
        GetPromotions().ShowPromoSeasonPass(*first);
}

// --- Counting ---

Routine SeasonPassManager::ListenToTheGame() {
    const auto count = [this](Event<>& event, Type type) {
        event.Add(*this, [this, type] { UpdateQuestsCounters(type); });
    };
    count(OnChestClaimed(), Type::Premium_Idle_Rewards);
    count(OnGoldRushCompleted(), Type::Clear_Gold_Rush);
    count(OnZombieKingCompleted(), Type::Try_Zombie_King);
    count(OnMinedTile(), Type::Destroy_Mine_Tiles);
    ListenToSummons(*this, [this](const ShopSectionSO& section, int cards) {
        if (&section == skillsShopSection.Get()) UpdateQuestsCounters(Type::Summon_Skills, cards);
    });

    co_await Frames(framesForTheFight);
    if (auto* campaign = Singleton<GlobalLevelManager>::get())
        count(campaign->OnStageCleared, Type::Clear_Stages);
    if (auto* spawner = Singleton<SpawnManager>::get())
        spawner->OnDefeatedEnemy.Add(*this, [this](bool) { UpdateQuestsCounters(Type::DefeatEnemies); });
}

void SeasonPassManager::UpdateQuestsCounters(SeasonPassQuestType type) {
    bool hasCounted = false;
    for (const auto& quest : GetSeasonPass().QuestList.GetItems()) {
        const SeasonPassQuestSO& model = *quest->GetModel();
        if (model.questTypeSO->questType != type || quest->currentAmount >= model.targetAmount) continue;
        quest->SetCurrentAmount(quest->currentAmount + 1);
        hasCounted = true;
    }
    if (hasCounted) TellChange();
}

void SeasonPassManager::UpdateQuestsCounters(SeasonPassQuestType type, int amount) {
    for (const auto& quest : GetSeasonPass().QuestList.GetItems()) {
        if (quest->GetModel()->questTypeSO->questType == type)
            quest->SetCurrentAmount(AddSaturating(quest->currentAmount, amount));
    }
    TellChange();
}

// --- Claiming ---

void SeasonPassManager::ClaimQuestUnit(std::string questId) {
    for (const auto& quest : GetSeasonPass().QuestList.GetItems()) {
        if (quest->GetModel()->ID != questId || !CanClaim(*quest)) continue;
        Claim(*quest, [&] {
            const Specification& reward = quest->GetModel()->rewards.front();
            AddResource(ResourceAmount(reward));
            const auto chest = GetSeasonPass().LoopableRewardsList.GetUnique();
            if (chest && IsChestOpen()) chest->SumCurrency(reward.specificationNumberInteger);
        });
        OnQuestClaimed.Raise();
        TellChange();
    }
}

void SeasonPassManager::ClaimReward(PassTrack track, int level) {
    if (!CanClaim(track, level)) return;
    SeasonPassRewardInstance& reward = *FindReward(track, level);
    const Reward prize = GetPrize(reward);
    Claim(reward.isClaimable, reward.isClaimed, [&] { Give(prize); });
    SendDesignEvent(
        fmt::format("PREMIUMPASS:{}{:03}", track == PassTrack::Free ? "NORMAL_LVL" : "PREMIUM_LVL_", level));
    OnRewardClaimed.Raise();
    TellChange();
}

void SeasonPassManager::ClaimChest() {
    if (!CanClaimChest()) return;
    const auto chest = GetSeasonPass().LoopableRewardsList.GetUnique();
    chest->ProcessReward();
    Give(RandomCards{chest->GetModel()->summonQuantity});
    PlayRewardAudio();
    ForceSaveAll();
    TellChange();
}

void BuildSeasonPass() { CreateManager<SeasonPassManager>("Season"); }
