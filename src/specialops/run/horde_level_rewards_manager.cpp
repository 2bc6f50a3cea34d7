#include "specialops/run/horde_level_rewards_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "cards/chests/chest_earnings.h"
#include "framework/number_text.h"
#include "framework/text_pieces.h"
#include "platform/preferences.h"
#include "player/resources_manager.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/preference_names.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "specialops/level_analytics.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/special_ops_settings.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "startup/server/client_server_connection.h"
#include "stats/rankable_variables_manager.h"

namespace {

// Until the package of the last win is paid, this preference holds the level, the stars that the player had
// there and the stars that he got.
constexpr const char* owedPackage = "SpecialOpsPackageOwed";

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
    if (!ReadAmount(TakeField(reply), hours)) return {};
    for (int* amount : {&package.gemsStarReward, &package.partsStarReward, &package.partsFixedReward}) {
        if (!ReadAmount(TakeField(reply), *amount)) return {};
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
    payments.resize(starsUserGot > starsUserHad ? std::clamp(starsUserGot, 0, starsOfLevel) : 0);
    payments.emplace_back(level.fixedRewardParts.specificationResource, package.partsFixedReward);
    return payments;
}

// --- The win ---

std::vector<ResourceAmount> PayOwedPackage(std::string_view reply) {
    const std::string owed = preferences::GetText(owedPackage);
    const auto* level = FindAsset<InteractiveLevelSO>(GetAttribute(owed, 0));
    int starsUserHad = 0, starsUserGot = 0;
    if (!level || !ReadInt(GetAttribute(owed, 1), starsUserHad) ||
        !ReadInt(GetAttribute(owed, 2), starsUserGot))
        return {};
    LevelPackage package = GetAuthoredPackage(*level);
    if (!IsLandingUnlocked() && !level->isSurvival)
        package.goldStarReward = Big(level->rewardGold.specificationNumberInteger);
    package = ReadPackage(reply, *level).value_or(package);

    std::vector<ResourceAmount> payments = ListPayments(*level, package, starsUserHad, starsUserGot);
    for (const ResourceAmount& payment : payments) AddResource(payment);
    preferences::SetWithSave(owedPackage, "");
    ForceSaveAll();
    return payments;
}

void HordeLevelRewardsManager::ComputeLevelRewardsSequence(int starsUserGot, float celebrationSeconds) {
    SendLevelAnalyticsEvent(GetChosenLevel(), "WIN");
    BookWin(starsUserGot);
    StartRoutine(ComputeLevelRewards());
    StartRoutine(ShowResult(celebrationSeconds));
}

void HordeLevelRewardsManager::BookWin(int starsUserGot) {
    InteractiveLevelInstance& record = *GetSpecialOpsMap()->FindLevel(&GetChosenLevel());
    result.starsUserHad = record.starsGetted;
    result.starsUserGot = starsUserGot;
    result.humansSaved = GetObject().Get<HordeHumanManager>()->humansSaved;

    record.starsGetted = std::max(result.starsUserHad, result.starsUserGot);
    record.isCompleted = true;
    preferences::SetWithSave(preferences::hasWonSpecialOps, 1);
    AddResource({kinds::population, result.humansSaved});
    RankableVariablesManager::AddPopulation(result.humansSaved);
    preferences::SetWithSave(
        owedPackage, fmt::format("{}~{}~{}~", GetChosenLevel().ID, result.starsUserHad, result.starsUserGot));
    ForceSaveAll();
}

Routine HordeLevelRewardsManager::ComputeLevelRewards() {
    const auto pay = [this](const std::string& reply) {
        result.payments = PayOwedPackage(reply);
        isPaid = true;
    };
    if (IsLandingUnlocked() && ClientServerConnection::get()) {
        co_await ClientServerConnection::GetSpecialOpsLevelRewardData(GetChosenLevel().ID, pay);
    } else {
        pay("");
    }
}

Routine HordeLevelRewardsManager::ShowResult(float waitSeconds) {
    co_await Seconds(waitSeconds);
    co_await Until([this] { return isPaid; });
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
    StopTrackingLevel(GetChosenLevel());
    LoadComicFromSpecialOps(GetSpecialOps().comicScene);
}

void HordeLevelRewardsManager::Leave() {
    if (std::exchange(hasLeft, true)) return;
    StopTrackingLevel(GetChosenLevel());
    ChangeGameModeToDefault();
}
