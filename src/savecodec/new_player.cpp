// The state of a new player.

#include <fmt/format.h>

#include "framework/remote_config_manager.h"
#include "framework/server_session.h"
#include "framework/variables_validation_manager.h"
#include "platform/fingerprint.h"
#include "platform/log.h"
#include "records/cards/summons.h"
#include "records/liveops/calendars.h"
#include "records/liveops/daily_challenge.h"
#include "records/liveops/daily_quests.h"
#include "records/liveops/double_speed.h"
#include "records/liveops/season_pass.h"
#include "records/liveops/shop.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/rankings.h"
#include "records/upgrades/blessings.h"
#include "savecodec/optimized_persistence_manager.h"

namespace {

constexpr int worldBossTickets = 2;
constexpr std::size_t nameDigits = 6;  // digits of the shown ID that follow "Soldier_" in the name

// Resets the records, which stay the same objects.
template <class Record>
void StartAnew(CollectionSO<std::shared_ptr<Record>>& records) {
    for (const auto& record : records.GetItems()) {
        const std::string uid = record->UID();
        *record = *record->GetModel()->GetNewInstance();
        record->uid = uid;
    }
}

// Returns the record of a list that never has more than one. If there is none, because the content has no
// model for it, adds a record without a model.
template <class Record>
Record& GetTheOne(CollectionSO<std::shared_ptr<Record>>& records) {
    if (!records.HasInstances()) records.SetInstances({std::make_shared<Record>()});
    return *records.GetUnique();
}

void ResetSeasonPass() {
    SeasonPassInstance& season = GetTheOne(Shared<SeasonPassInstanceListSO>());
    season.playerHasPremium = false;
    season.seasonPassLimitDate = "NULL";
    season.began = {};
    StartAnew(season.QuestList);
    for (const auto& quest : season.QuestList.GetItems()) quest->SetCurrentAmount(0);
    StartAnew(season.FreeRewardsList);
    StartAnew(season.PremiumRewardsList);
    StartAnew(season.LoopableRewardsList);
}

void ResetMine() {
    MineInstance& mine = GetTheOne(Shared<MineInstanceListSO>());
    mine.mineMaxDepth = 6;
    mine.minedTiles = 0;
    mine.rewardCounter = 0;
    StartAnew(mine.mineDepthRewardInstanceListSO);
    StartAnew(mine.minePickaxeRewardInstanceListSO);
    mine.mineTilesInstanceListSO.Clear();
    if (!mine.GetModel()) return;
    for (const auto& tile : GetNewInstances(mine.GetModel()->MineFirstMetersPreset))
        mine.mineTilesInstanceListSO.AddItem(tile);
}

void ResetDailyChallenge() {
    DailyChallengeInstance& challenge = GetTheOne(Shared<DailyChallengeInstanceCollection>());
    challenge.active = false;
    challenge.totalQuestsCompleted = 0;
    StartAnew(challenge.rewardInstances);
    for (const auto& day : challenge.dayInstances.GetItems()) {
        day->isUnlocked = false;
        StartAnew(day->quests);
    }
}

void ResetDoubleSpeed() {
    auto& speed = Shared<TimeAccelerationInstance>();
    speed.timeAccelerating = speed.permanentAcceleration = false;
    speed.timePassed = 0;
    speed.ResetRemainingUses();
}

void ResetRankings() {
    auto& ranks = Shared<RankableVariablesSO>();
    ranks.ResetWeeklyVariables();
    ranks.ResetWorldBossVariables();
}

void ResetVideosForResources(DateTime now) {
    auto& videos = Shared<PromoResourcesAdSO>();
    videos.gemsAdDateTime = videos.pickaxesAdDateTime = now;
    videos.experienceAdDateTime = videos.energyAdDateTime = now;
    videos.gemsAdTries = RemoteConfigManager::GetCount("GemsNER_Ads");
    videos.pickaxesAdTries = RemoteConfigManager::GetCount("PickaxesNER_Ads");
    videos.experienceShardsAdTries = RemoteConfigManager::GetCount("ExpShardsNER_Ads");
    videos.energyAdTries = RemoteConfigManager::GetCount("EnergyNER_Ads");
}

}  // namespace

void OptimizedPersistenceManager::SetDefaultDataInstances() {
    const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    const std::shared_ptr<PlayerProfileInstance> profile = Shared<PlayerProfileSO>().GetNewInstance();
    Shared<PlayerProfilesInstanceListSO>().SetInstances({profile});

    auto& wallet = Shared<ResourceInstanceListSO>();
    StartAnew(wallet);
    if (auto* tickets = wallet.Find(kinds::worldBossTickets)) tickets->amountInteger = worldBossTickets;
    Shared<ShopSectionInstanceListSO>().SetupShopSections();
    StartAnew(Shared<InAppPurchaseInstanceListSO>());
    for (const auto& blessing : Shared<BlessingsInstanceListSO>().GetItems()) blessing->Initialize();
    Shared<DailyQuestInstanceListSO>().SetInstances(GetNewInstances(AllAssets<DailyQuestSO>()));
    if (const auto reset = Shared<DailyResetDataContainerInstanceListSO>().GetInstanceByID("RESET"))
        reset->resetTime = now + DateTime::secondsPerDay;

    ResetSeasonPass();
    ResetMine();
    ResetDailyChallenge();
    ResetDoubleSpeed();
    ResetRankings();
    ResetVideosForResources(now);
    Shared<PickaxeRechargeSO>().lastUpdateDateTime = now;
    Shared<EnergyRechargeSO>().lastUpdateDateTime = now;
    Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime = now - DateTime::secondsPerDay;
    auto& firstPurchase = Shared<FirstInAppPurchaseSO>();
    firstPurchase.areRequisitesCompleted = firstPurchase.isClaimed = false;
    Shared<PlayerTrackingDataInstance>().SetInitialValues();

    if (auto* seeds = Singleton<VariablesValidationManager>::get()) seeds->SetSeed(newPlayerSeed);
    const std::string shownId = Fingerprint(GetServerSession().userID);
    profile->SetName("Soldier_" + shownId.substr(shownId.size() - std::min(shownId.size(), nameDigits)));
    const DateTime::Parts day = now.GetParts();
    LogInfo(fmt::format(
        "<color=orange>[PERSISTENCY]</color> <color=yellow>[WARNING]</color> Set default player data."
        "[{:02}/{:02}/{:04} {:02}:{:02}:{:02}]",
        day.day, day.month, day.year, day.hour, day.minute, day.second));
}
