#include "saved_state.h"

#include "records/battle/tap_power.h"
#include "records/cards/chests.h"
#include "records/cards/summons.h"
#include "records/characters/characters.h"
#include "records/liveops/calendars.h"
#include "records/liveops/daily_challenge.h"
#include "records/liveops/daily_quests.h"
#include "records/liveops/double_speed.h"
#include "records/liveops/progression_rewards.h"
#include "records/liveops/season_pass.h"
#include "records/liveops/shop.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/modes/zombie_collection.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/rankings.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"
#include "records/upgrades/perks.h"
#include "records/upgrades/research.h"
#include "records/visuals/skins.h"

namespace {

constexpr int most = 2147483647;

struct ValueList {
    std::vector<SavedValue> values;
    SaveGroup group = SaveGroup::Seed;

    void In(SaveGroup next) { group = next; }

    static int Draw(std::mt19937& random, int low, int high) {
        return std::uniform_int_distribution<int>(low, high)(random);
    }
    void Number(int& value, int low = 1, int high = 10) {
        values.push_back({group, [&] { return std::to_string(value); },
                          [&value, low, high](auto& random) { value = Draw(random, low, high); }});
    }
    void operator()(int& value) { Number(value); }
    void operator()(bool& value) {
        values.push_back({group, [&] { return value ? "true" : "false"; },
                          [&](auto& random) { value = Draw(random, 0, 1); }});
    }
    void operator()(std::floating_point auto& value) { Fraction(value, 250); }
    void Fraction(std::floating_point auto& value, int high) {
        values.push_back(
            {group, [&] { return std::to_string(value); },
             [&value, high](auto& random) { value = static_cast<float>(Draw(random, 0, 4 * high)) / 4; }});
    }
    void operator()(IdleNumber& value) {
        (*this)(value.value);
        Number(value.exponent, 0, 50);
    }
    void operator()(DateTime& value) {
        values.push_back({group, [&] { return value.WriteText(); },
                          [&](auto& random) { value.seconds = Draw(random, 0, most); }});
    }
    void operator()(std::string& value) {
        values.push_back({group, [&] { return value; },
                          [&](auto& random) { value = "3-" + std::to_string(Draw(random, 0, most)); }});
    }
    template <class First, class Second, class... More>
    void operator()(First& first, Second& second, More&... more) {
        (*this)(first);
        (*this)(second, more...);
    }

    template <class Configuration>
    void Slots(SaveGroup slotGroup, Configuration& configuration) {
        group = slotGroup;
        for (std::size_t i = 0; i < configuration.slots.size(); ++i) {
            auto& slot = *configuration.slots[i];
            values.push_back({group, [&] { return slot.isFilled ? slot.Content()->GetModel()->ID : "none"; },
                              [&, i](auto& random) {
                                  // Neighbouring slots choose from different pairs of cards.
                                  const auto& cards = configuration.instances;
                                  const int choice = Draw(random, 0, 1) * 2 + static_cast<int>(i);
                                  configuration.EmptySlot(slot);
                                  configuration.FillSlot(slot, cards[choice % cards.size()]);
                              }});
        }
    }
};

}  // namespace

std::vector<SavedValue> ListSavedValues() {
    using enum SaveGroup;
    PlayerGameplayDataInstance& player = *GetPlayerData();
    ValueList list;

    list.In(Resources);
    for (const auto& amount : Shared<ResourceInstanceListSO>().GetItems()) {
        if (amount->GetModel()->resourceType == ResourceDataType::isIdleNumber) {
            list(amount->amountIdleNumber);
        } else {
            list.Number(amount->amountInteger, 0, 999999999);
        }
    }
    list.In(ShopLevels);
    for (const auto& section : Shared<ShopSectionInstanceListSO>().GetItems()) {
        list(section->levelAttributeInstance->currentLevel, section->levelAttributeInstance->currentAmount,
             section->adSummonTarget, section->dailyAdTries, section->isOnCooldown, section->isUnlocked,
             section->isNotifying, section->disabledTimeLimit, section->pityAccumulated);
    }
    list.In(Statistics);
    for (const auto& statistic : player.Statistics) list(statistic->level);
    list.In(CurrentCharacter);
    list.values.push_back({CurrentCharacter, [&] { return player.currentPlayerCharacter->GetModel()->ID; },
                           [&](auto& random) {
                               player.currentPlayerCharacter =
                                   player.charactersList[ValueList::Draw(random, 0, 1)];
                           }});
    auto cards = [&](SaveGroup group, const auto& configuration) {
        list.In(group);
        for (const auto& card : configuration.instances)
            list(card->Level->currentLevel, card->Level->currentAmount);
    };
    cards(Gears, player.gearPlayerConfiguration);
    cards(Skills, player.skillPlayerConfiguration);
    cards(Companions, player.companionPlayerConfiguration);
    list.In(CurrentRing);
    list.Number(player.tapPowerItem->currentLevelItem, 5, 10);
    list.Number(player.tapPowerItem->ultimateSkillInstance->rechargeLevel, 0, 5);
    list(player.tapPowerItem->ultimateSkillInstance->currentChargeUltimateSkill);
    list.Slots(CurrentGears, player.gearPlayerConfiguration);
    list.Slots(CurrentSkills, player.skillPlayerConfiguration);
    list.Slots(CurrentCompanions, player.companionPlayerConfiguration);
    list.In(Characters);
    for (const auto& character : player.charactersList) {
        LevelAttributeInstance& level = *character->levelAttributeInstance;
        list(character->IsUnlocked, level.currentLevel, level.currentAmount, level.targetAmount,
             level.promotionsApplied, character->VeteranPoints);
        for (auto& effect : character->OwnedEffectVeteranInstancesList) list(effect.OwnedEffectVeteranLevel);
    }
    list.In(Quests);
    for (const auto& quest : player.questConfiguration.instances)
        list(quest->IsCompleted, quest->IsClaimed, quest->currentAmount);
    auto position = [&](SaveGroup group, GlobalLevelProgression& position) {
        list.In(group);
        list(position.currentRound, position.currentStage);
        list.values.push_back({group, [&] { return position.currentLevelDifficulty->ID; },
                               [&](auto& random) {
                                   position.currentLevelDifficulty = FindAsset<GlobalLevelDifficultySO>(
                                       ValueList::Draw(random, 0, 1) ? "easy" : "hard");
                               }});
    };
    position(Difficulty, player.globalLevelProgression);
    list(player.globalLevelProgression.canAdvanceWave);
    position(MaxDifficulty, player.maxGlobalLevelProgression);

    list.In(OfflineEarningsChest);
    list(player.currentChest->oldDate, player.currentChest->sessionPlaytime,
         player.currentChest->lastBonusDate);
    list.In(Blessings);
    for (const auto& blessing : Shared<BlessingsInstanceListSO>().GetItems()) {
        list.Fraction(blessing->level, 10);
        list(blessing->isActive, blessing->currentBlessingCooldown, blessing->autoBlessingActive);
    }
    list.In(DailyQuests);
    for (const auto& quest : Shared<DailyQuestInstanceListSO>().GetItems())
        list(quest->currentAmount, quest->isCompleted, quest->isClaimed);
    list.In(MasteryPerks);
    for (const auto& perk : player.perkInstances) list(perk->levelPerk);
    list.In(Funels);
    for (const auto& lesson : player.funelInstancesList) list(lesson->funelPassed);

    SeasonPassInstance& season = *Shared<SeasonPassInstanceListSO>().GetUnique();
    list.In(SeasonPass);
    list(season.playerHasPremium, season.seasonPassLimitDate, season.began);
    list.In(SeasonPassQuests);
    for (const auto& quest : season.QuestList.GetItems())
        list(quest->isCompleted, quest->isClaimed, quest->currentAmount);
    list.In(SeasonPassFreeRewards);
    for (const auto& reward : season.FreeRewardsList.GetItems()) list(reward->isClaimable, reward->isClaimed);
    list.In(SeasonPassPremiumRewards);
    for (const auto& reward : season.PremiumRewardsList.GetItems())
        list(reward->isClaimable, reward->isClaimed);
    list.In(SeasonPassLoopableRewardData);
    for (const auto& reward : season.LoopableRewardsList.GetItems())
        list(reward->totalCurrencyStored, reward->totalRewardsGiven, reward->isCompleted, reward->isClaimed);

    list.In(DungeonData);
    for (const auto& dungeon : player.dungeonInstancesList)
        list(dungeon->record, dungeon->selectedRecord, dungeon->adCount);
    list.In(ShopData);
    for (const auto& offer : Shared<InAppPurchaseInstanceListSO>().GetItems()) {
        list(offer->timesBuyed, offer->isSoldOut);
        list.Number(offer->totalTimesBuyed, 10, 20);  // never fewer than `timesBuyed`
    }
    list.In(Research);
    for (const auto& research : player.researchInstances) {
        list.Number(research->levelResearch, 0, 2);
        list(research->adsViewed, research->dateTimeResearchGoal);
    }

    MineInstance& mine = *Shared<MineInstanceListSO>().GetUnique();
    list.In(MineTiles);
    for (const auto& tile : mine.mineTilesInstanceListSO.GetItems()) list(tile->currentHealth);
    list.In(MineDepth);
    list(mine.mineMaxDepth, mine.minedTiles, mine.rewardCounter);
    list.In(MineDepthRewards);
    for (const auto& reward : mine.mineDepthRewardInstanceListSO.GetItems())
        list(reward->isCompleted, reward->isClaimed);
    list.In(MinePickaxeRewards);
    for (const auto& reward : mine.minePickaxeRewardInstanceListSO.GetItems())
        list(reward->currentValue, reward->isCompleted, reward->isClaimed);

    for (const auto& map : player.specialOpsMapsInstancesList) {
        list.In(InteractiveMap);
        list(map->isLocked);
        for (const auto& zone : map->MapZonesInstances) {
            list.In(InteractiveMapZone);
            list(zone->zoneReward1Claimed, zone->zoneReward2Claimed, zone->zoneReward3Claimed);
            list.In(InteractiveMapZoneLevel);
            for (const auto& level : zone->ZoneLevelsInstances) {
                if (level->GetModel()->ID == "level_1") continue;
                list(level->isCompleted);
                list.Number(level->starsGetted, 0, 3);
            }
        }
    }
    auto& speed = Shared<TimeAccelerationInstance>();
    list.In(TimeAcceleration);
    list(speed.timeAccelerating, speed.remainingUses, speed.permanentAcceleration);
    list.In(PickaxeRecharge);
    list(Shared<PickaxeRechargeSO>().lastUpdateDateTime);
    list.In(EnergyRecharge);
    list(Shared<EnergyRechargeSO>().lastUpdateDateTime);
    list.In(NoAdsYearlyRemainingTime);
    list(Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime);
    list.In(DailyLoginFirst);
    for (const auto& login : player.DailyLoginDataInstancesList)
        list(login->rewardsClaimed, login->TodayCanClaim);
    list.In(Roulette);
    list(player.totalRouletteDaily, player.timeTillNextRoulette, player.totalRouletteVip);
    list.In(ProgressionRewards);
    for (const auto& reward : player.ProgressionRewardsLootInstancesList) list(reward->isClaimed);

    DailyChallengeInstance& challenge = *Shared<DailyChallengeInstanceCollection>().GetUnique();
    list.In(DailyChallengeData);
    list(challenge.totalQuestsCompleted, challenge.active);
    for (const auto& day : challenge.dayInstances.GetItems()) {
        list.In(DailyChallengeDaysData);
        list(day->isUnlocked);
        list.In(DailyChallengeQuestsData);
        for (const auto& quest : day->quests.GetItems())
            list(quest->currentAmount, quest->isCompleted, quest->isClaimed);
    }
    list.In(DailyChallengeRewardsData);
    for (const auto& reward : challenge.rewardInstances.GetItems())
        list(reward->isCompleted, reward->isClaimed);

    auto& present = Shared<FirstInAppPurchaseSO>();
    list.In(FirstPurchaseData);
    list(present.areRequisitesCompleted, present.isClaimed);
    list.In(PlayerName);
    list(GetPlayerProfile()->playerName);
    auto& ranks = Shared<RankableVariablesSO>();
    list.In(RankableVariables);
    list(ranks.weeklyMinedTiles, ranks.weeklyPopsObtained, ranks.worldBossScore);
    auto& tracking = Shared<PlayerTrackingDataInstance>();
    list.In(TrackeablePlayerVariables);
    list(tracking.totalHoursPlayed, tracking.totalDaysEntered, tracking.videosAds, tracking.videosAdsViewed,
         tracking.videosAdsSkipped);
    auto& videos = Shared<PromoResourcesAdSO>();
    list.In(PromoAdsVariables);
    list(videos.gemsAdDateTime, videos.pickaxesAdDateTime, videos.experienceAdDateTime,
         videos.energyAdDateTime, videos.gemsAdTries, videos.pickaxesAdTries, videos.experienceShardsAdTries,
         videos.energyAdTries);
    for (const auto& zombie : player.ZombieCollectionInstanceList) {
        list.In(zombie->GetModel()->ID == "king" ? ZombieCollectionBosses : ZombieCollection);
        list(zombie->defeatedTimes, zombie->Level);
    }
    return list.values;
}
