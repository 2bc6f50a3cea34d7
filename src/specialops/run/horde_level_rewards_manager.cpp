#include "specialops/run/horde_level_rewards_manager.h"

#include <algorithm>
#include <cmath>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "cards/chests/chest_earnings.h"
#include "framework/number_text.h"
#include "framework/text_pieces.h"
#include "player/resources_manager.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "specialops/level_analytics.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/special_ops_settings.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "startup/server/client_server_connection.h"
#include "stats/rankable_variables_manager.h"

namespace {

std::string_view TakeField(std::string_view& text) {
    std::string_view field = TakePiece(text, '|');
    return TakePiece(field, '~');
}

}  // namespace

// --- Amounts ---

LevelPackage GetAuthoredPackage(const InteractiveLevelSO& level) {
    return {CalculateHoursOfGold(level.rewardGold.specificationNumberIdleNumber.value),
            level.rewardGems.specificationNumberInteger, level.rewardParts.specificationNumberInteger,
            level.fixedRewardParts.specificationNumberInteger};
}

std::optional<LevelPackage> ReadPackage(std::string_view reply, const InteractiveLevelSO& level) {
    LevelPackage package = GetAuthoredPackage(level);
    float hours = 0;
    if (!ReadFloat(TakeField(reply), hours) || !std::isfinite(hours) || hours < 0) return {};
    for (int* amount : {&package.gemsStarReward, &package.partsStarReward, &package.partsFixedReward}) {
        if (!ReadInt(TakeField(reply), *amount) || *amount < 0) return {};
    }
    if (!level.isSurvival) package.goldStarReward = CalculateHoursOfGold(hours);
    return package;
}

std::vector<ResourceAmount> ListPayments(const InteractiveLevelSO& level, const LevelPackage& package,
                                         int starsUserHad, int starsUserGot) {
    std::vector<ResourceAmount> payments = {
        {level.rewardGold.specificationResource, package.goldStarReward},
        {level.rewardGems.specificationResource, package.gemsStarReward},
        {level.rewardParts.specificationResource, package.partsStarReward}};
    payments.resize(starsUserGot > starsUserHad ? starsUserGot : 0);
    payments.emplace_back(level.fixedRewardParts.specificationResource, package.partsFixedReward);
    return payments;
}

// --- The win ---

void HordeLevelRewardsManager::Start() {
    OnPayoutsDue().Add(*this, &HordeLevelRewardsManager::PayWhatIsOwed);
}

void HordeLevelRewardsManager::ComputeLevelRewardsSequence(int starsUserGot, float celebrationSeconds) {
    SendLevelAnalyticsEvent(GetChosenLevel(), "WIN");
    result.starsUserGot = starsUserGot;
    isOwed = true;
    StartRoutine(ComputeLevelRewards());
    StartRoutine(ShowResult(celebrationSeconds));
}

Routine HordeLevelRewardsManager::ComputeLevelRewards() {
    const InteractiveLevelSO& level = GetChosenLevel();
    LevelPackage authored = GetAuthoredPackage(level);
    const auto pay = [&](const std::string& reply) {
        if (!isOwed) return;
        GiveLevelRewardsToPlayer(ReadPackage(reply, level).value_or(authored));
        ForceSaveAll();
    };
    if (IsLandingUnlocked() && ClientServerConnection::get()) {
        co_await ClientServerConnection::GetSpecialOpsLevelRewardData(level.ID, pay);
    } else {
        if (!level.isSurvival) authored.goldStarReward = Big(level.rewardGold.specificationNumberInteger);
        pay("");
    }
}

void HordeLevelRewardsManager::PayWhatIsOwed() {
    if (isOwed) GiveLevelRewardsToPlayer(GetAuthoredPackage(GetChosenLevel()));
}

void HordeLevelRewardsManager::GiveLevelRewardsToPlayer(const LevelPackage& package) {
    isOwed = false;
    InteractiveLevelInstance& record = *GetSpecialOpsMap()->FindLevel(&GetChosenLevel());
    result.starsUserHad = record.starsGetted;
    result.payments = ListPayments(GetChosenLevel(), package, result.starsUserHad, result.starsUserGot);
    result.humansSaved = GetObject().Get<HordeHumanManager>()->humansSaved;

    record.starsGetted = std::max(result.starsUserHad, result.starsUserGot);
    record.isCompleted = true;
    Shared<HordeDefenseDataSO>().DidPlayerWonSpecialOps = true;
    for (const ResourceAmount& payment : result.payments) AddResource(payment);
    AddResource({kinds::population, result.humansSaved});
    RankableVariablesManager::AddPopulation(result.humansSaved);
}

Routine HordeLevelRewardsManager::ShowResult(float waitSeconds) {
    co_await Seconds(waitSeconds);
    co_await Until([this] { return !isOwed; });
    OnResultShown.Raise(result);
}

// --- Leaving ---

bool HordeLevelRewardsManager::IsComicDue() const {
    const SpecialOpsSO& story = GetSpecialOps();
    if (!story.comicScene || !GetChosenLevel().isSurvival) return false;
    Singleton<LandingGameplayLimiterManager>::get()->CheckForLandingUnlock();
    return IsLandingUnlocked() && !HasPassed(story.comicFunnel);
}

void HordeLevelRewardsManager::Continue() {
    if (!IsComicDue()) return Leave();
    if (std::exchange(hasLeft, true)) return;
    StartTrackingLevel(GetChosenLevel());
    LoadComicFromSpecialOps(GetSpecialOps().comicScene);
}

void HordeLevelRewardsManager::Leave() {
    if (std::exchange(hasLeft, true)) return;
    StartTrackingLevel(GetChosenLevel());
    ChangeGameModeToDefault();
}
