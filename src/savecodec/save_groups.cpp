#include "savecodec/save_groups.h"

#include <algorithm>

#include "framework/tarsel_parser.h"
#include "framework/variables_validation_manager.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "records/blessings.h"
#include "records/daily_challenge.h"
#include "records/double_speed.h"
#include "records/mine.h"
#include "records/player.h"
#include "records/player_tracking.h"
#include "records/rankings.h"
#include "records/season_pass.h"
#include "records/shared.h"
#include "records/shop.h"
#include "records/skins.h"
#include "records/summons.h"
#include "stats/door.h"

namespace {

using Attributes = AttributeList;
using Elements = ElementList;

constexpr int mineTilesInRow = 6;
constexpr int highestSkillLevel = 100;
constexpr const char* nothing = "NULL";  // stands for an empty slot and for a date that is not known

PlayerGameplayDataInstance& Player() { return *GetPlayerData(); }
MineInstance& Mine() { return *Shared<MineInstanceListSO>().GetUnique(); }
SeasonPassInstance& SeasonPass() { return *Shared<SeasonPassInstanceListSO>().GetUnique(); }
DailyChallengeInstance& DailyChallenge() { return *Shared<DailyChallengeInstanceCollection>().GetUnique(); }

// --- The player himself

void Seed(Attributes& attributes) {
    auto* seeds = Singleton<VariablesValidationManager>::get();
    std::string seed = seeds && !attributes.IsReading() ? seeds->GetSeedString() : "";
    attributes(seed);
    if (attributes.IsReading() && seeds) seeds->SetSeed(TarselParser::TryParseInt("Seed", seed, 0));
}

// For those who look at a save. Reading it changes nothing.
void DateAndVersion(Attributes& attributes) {
    DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    attributes(now);
    attributes.Marker("v" + TheApplication().version);
}

void Resource(Attributes& attributes, ResourceAmount& resource) {
    if (resource.GetModel()->resourceType == ResourceDataType::isIdleNumber) {
        attributes.Marker("IDL");
        attributes(resource.amountIdleNumber.value, resource.amountIdleNumber.exponent);
    } else {
        attributes.Marker("INT");
        attributes(resource.amountInteger);
        attributes.Marker("0");
    }
}

void Statistic(Attributes& attributes, StatisticInstance& statistic) {
    attributes(statistic.level, {.missing = 1, .unreadable = 1});
    attributes(statistic.locked);
    if (attributes.IsReading()) statistic.Setup(statistic.level);  // value, price and lock follow from it
}

void CurrentCharacter(Attributes& attributes) {
    auto& current = Player().currentPlayerCharacter;
    std::string_view id = current ? GetID(*current) : "";
    attributes(id);
    if (!attributes.IsReading()) return;
    if (const auto chosen = FindRecord(Player().charactersList, id)) {
        current = chosen;
    } else {
        LogWarning("The save names an unknown character: " + std::string(id));
    }
}

void Character(Attributes& attributes, PlayerInstance& character) {
    LevelAttributeInstance& level = *character.levelAttributeInstance;
    attributes(character.IsUnlocked);
    attributes(level.currentLevel, {.missing = 1, .unreadable = 1});
    attributes(level.currentAmount);
    attributes(level.targetAmount, {.missing = 0, .unreadable = 100});
    attributes(level.promotionsApplied, character.VeteranPoints);
    if (attributes.IsAtEnd()) return;  // a save from before there were veteran effects
    for (OwnedEffectVeteranInstance& effect : character.OwnedEffectVeteranInstancesList)
        attributes(effect.OwnedEffectVeteranLevel);
}

// Leaderboards show the character beside the name.
void NameAndCharacter(Attributes& attributes) {
    std::string name = attributes.IsReading() ? "" : GetPlayerProfile()->GetName();
    attributes.Marker("NAME");
    attributes(name);
    const auto& character = Player().currentPlayerCharacter;
    attributes.Marker(character ? GetID(*character) : "");
    if (attributes.IsReading()) GetPlayerProfile()->SetName(name);
}

void Tracking(Attributes& attributes) {
    auto& tracking = Shared<PlayerTrackingDataInstance>();
    attributes.Marker("TRACK");
    attributes.Named("TrackeablePlayerVariablesTotalHoursPlayed").AllDigits(tracking.totalHoursPlayed);
    attributes.Named("TrackeablePlayerVariablesTotalDaysEntered")(tracking.totalDaysEntered);
    attributes(tracking.totalMoneyPaid);
    attributes.Named("TrackeablePlayerVariablesNOADSpurchased").Word(tracking.noADSpurchased);
    attributes.Named("TrackeablePlayerVariablesVideosAds")(tracking.videosAds);
    attributes.Named("TrackeablePlayerVariablesVideosAdsViewed")(tracking.videosAdsViewed);
    attributes.Named("TrackeablePlayerVariablesVideosAdsSkipped")(tracking.videosAdsSkipped);
    attributes.Named("SetTrackeablePlayerVariablesCharactersUnlocked")(tracking.charactersUnlocked);
    attributes.Named("SetTrackeablePlayerVariablesPlayerLevel")(tracking.playerLevel);
}

// --- Cards and what is equipped

// How many copies the next level takes follows from the level.
void CardLevel(Attributes& attributes, LevelAttributeInstance& level, const CardFormulaSO* formula,
               Otherwise<int> otherwise = {.missing = 1, .unreadable = 1}) {
    attributes(level.currentLevel, otherwise);
    attributes(level.currentAmount);
    if (attributes.IsReading() && formula)
        level.targetAmount = formula->CheckNextLevelCards(level.currentLevel);
}

void Gear(Attributes& attributes, GearInstance& gear) {
    CardLevel(attributes, *gear.Level, gear.GetModel()->gearFormulaSO);
}
void Companion(Attributes& attributes, CompanionInstance& companion) {
    CardLevel(attributes, *companion.Level, companion.GetModel()->companionFormulaSO);
}
void Skill(Attributes& attributes, SkillInstance& skill) {
    CardLevel(attributes, *skill.Level, skill.GetModel()->skillFormulaSO);
    if (attributes.IsReading())
        skill.Level->currentLevel = std::clamp(skill.Level->currentLevel, 1, highestSkillLevel);
}

void SummonSection(Attributes& attributes, ShopSectionInstance& section) {
    CardLevel(attributes, *section.levelAttributeInstance, section.GetModel()->shopSectionFormula,
              {.missing = 0, .unreadable = 1});
    attributes(section.adSummonTarget, {.missing = 11, .unreadable = 35});
    attributes(section.dailyAdTries, {.missing = 3, .unreadable = 0});
    attributes(section.isOnCooldown, section.isUnlocked, section.isNotifying);
    attributes.Date(section.disabledTimeLimit, TarselDateTimeParser::DateTimeUtcNow());
    attributes(section.pityAccumulated);
}

void TapPower(Attributes& attributes) {
    TapPowerItemInstance& item = *Player().tapPowerItem;
    attributes.Marker(GetID(item));
    UltimateSkillInstance& ultimate = *item.ultimateSkillInstance;
    attributes(item.currentLevelItem, {.missing = 1, .unreadable = 1});
    attributes(ultimate.rechargeLevel, ultimate.currentChargeUltimateSkill);
}

// A card that the player does not own changes nothing.
template <class Configuration, class Slot>
void Equip(Configuration& configuration, Slot& slot, std::string_view card) {
    const auto owned = FindRecord(configuration.instances, card);
    if (!owned) return;
    configuration.EmptySlot(slot);
    configuration.FillSlot(slot, owned);
}
template <class Configuration>
void Slots(Elements& elements, Configuration& configuration) {
    elements.OfRecords("", configuration.slots, [&](Attributes& attributes, auto& slot) {
        std::string_view card = slot.Content() ? GetID(*slot.Content()) : nothing;
        attributes(card);
        if (attributes.IsReading()) Equip(configuration, slot, card);
    });
}
void GearSlots(Elements& elements) {
    GearPlayerConfiguration& gear = Player().gearPlayerConfiguration;
    for (const auto& slot : gear.slots) {
        const GearSO* worn = slot->GetModel()->GearDefault;  // while nothing else is
        if (elements.IsReading() && worn) Equip(gear, *slot, worn->ID);
    }
    Slots(elements, gear);
}

// --- The campaign and its quests

// Without its wave: every load begins the stage anew.
void CampaignPosition(Attributes& attributes, GlobalLevelProgression& position) {
    std::string_view id;
    if (position.currentLevelDifficulty) id = position.currentLevelDifficulty->ID;
    attributes(id);
    attributes(position.currentRound, {.missing = 1, .unreadable = 1});
    attributes(position.currentStage, {.missing = 1, .unreadable = 1});
    if (!attributes.IsReading()) return;
    position.currentRound = std::clamp(position.currentRound, 1, 10);
    position.currentStage = std::clamp(position.currentStage, 1, 10);
    if (auto* difficulty = FindAsset<GlobalLevelDifficultySO>(id)) {
        position.currentLevelDifficulty = difficulty;
    } else {
        LogWarning("The save names an unknown difficulty: " + std::string(id));
    }
}
void CurrentPosition(Attributes& attributes) {
    GlobalLevelProgression& position = Player().globalLevelProgression;
    CampaignPosition(attributes, position);
    std::string_view canAdvance = position.canAdvanceWave ? "T" : "F";
    attributes(canAdvance);
    position.canAdvanceWave = canAdvance != "F";
}
void BestPosition(Attributes& attributes) {
    CampaignPosition(attributes, Player().maxGlobalLevelProgression);
}

void Quest(Attributes& attributes, GameplayQuestInstance& quest) {
    attributes(quest.IsCompleted, quest.IsClaimed, quest.currentAmount);
    if (attributes.IsReading()) quest.SetCurrentAmount(quest.currentAmount);
}
void DailyQuest(Attributes& attributes, DailyQuestInstance& quest) {
    attributes(quest.currentAmount, quest.isCompleted, quest.isClaimed);
    if (attributes.IsReading())
        quest.currentAmount = std::min(quest.currentAmount, quest.GetModel()->targetAmount);
}
void Chest(Attributes& attributes) {
    ChestInstance& chest = *Player().currentChest;
    attributes(chest.oldDate, chest.sessionPlaytime, chest.lastBonusDate);
}
void Blessing(Attributes& attributes, BlessingInstance& blessing) {
    attributes(blessing.level, {.missing = 0, .unreadable = 1});
    attributes(blessing.isActive);
    attributes(blessing.currentBlessingCooldown, {.missing = 0, .unreadable = 1});
    attributes(blessing.autoBlessingActive);
}
void Perk(Attributes& attributes, PerkInstance& perk) { attributes(perk.levelPerk); }
void Research(Attributes& attributes, ResearchInstance& research) {
    attributes(research.levelResearch, research.adsViewed, research.dateTimeResearchGoal);
}
void Lesson(Attributes& attributes, FunelUnitInstance& lesson) { attributes(lesson.funelPassed); }
void Zombie(Attributes& attributes, ZombieCollectionInstance& zombie) {
    attributes(zombie.defeatedTimes, zombie.Level);
}
// Beaten zombies stand apart from beaten bosses, but either group fills both kinds.
void Zombies(Elements& elements, bool areBosses) {
    auto zombies = Player().ZombieCollectionInstanceList;
    if (!elements.IsReading())
        std::erase_if(zombies, [&](const auto& zombie) { return zombie->Model->isBoss != areBosses; });
    elements.OfRecords("ZombieCollection ", zombies, Zombie);
}

// --- Dungeons, mine and Special Ops

void Dungeon(Attributes& attributes, DungeonInstance& dungeon) {
    attributes(dungeon.record, dungeon.selectedRecord, dungeon.adCount);
}

void MineTiles(Elements& elements) {
    MineTilesInstanceListSO& tiles = Mine().mineTilesInstanceListSO;
    std::vector<std::shared_ptr<MineTileInstance>> saved;
    elements.OfPlaces(tiles.GetCount(), [&](Attributes& attributes, int place) {
        std::shared_ptr<MineTileInstance> tile = elements.IsReading() ? nullptr : tiles.GetItemAt(place);
        std::string_view kind = tile ? GetID(*tile) : "";
        attributes(kind);
        if (elements.IsReading()) {
            // Without an unknown tile all that follow would move up: plain dirt stands in for it.
            MineTileSO* model = FindAsset<MineTileSO>(kind);
            if (!model) model = FindAsset<MineTileSO>("D");
            if (!model) return;
            tile = saved.emplace_back(model->GetNewInstance());
        }
        attributes.Named("MineTile ", kind)(tile->currentHealth);
    });
    saved.resize(saved.size() - saved.size() % mineTilesInRow);
    if (!saved.empty()) tiles.SetInstances(std::move(saved));  // else the first metres stay
}
void MineDepth(Attributes& attributes) {
    attributes.Named("MineDepth")(Mine().mineMaxDepth);
    attributes.Named("MinedTiles")(Mine().minedTiles);
}
void MineDepthReward(Attributes& attributes, MineDepthRewardInstance& reward) {
    attributes(reward.isCompleted, reward.isClaimed);
}
void MinePickaxeReward(Attributes& attributes, MinePickaxeRewardInstance& reward) {
    attributes(reward.currentValue, reward.isCompleted, reward.isClaimed);
}
void PickaxeRecharge(Attributes& attributes) {
    attributes.Marker("PICKREC");
    attributes(Shared<PickaxeRechargeSO>().lastUpdateDateTime);
}

void SpecialOpsMap(Attributes& attributes, InteractiveMapInstance& map) { attributes(map.isLocked); }
void SpecialOpsZone(Attributes& attributes, InteractiveZoneInstance& zone) {
    attributes(zone.zoneReward1Claimed, zone.zoneReward2Claimed, zone.zoneReward3Claimed);
}
void SpecialOpsLevel(Attributes& attributes, InteractiveLevelInstance& level) {
    attributes(level.isCompleted, level.starsGetted);
}
void SpecialOpsZones(Elements& elements) {
    for (const auto& map : Player().specialOpsMapsInstancesList)
        elements.OfRecords("", map->MapZonesInstances, SpecialOpsZone);
}
void SpecialOpsLevels(Elements& elements) {
    for (const auto& map : Player().specialOpsMapsInstancesList) {
        for (const auto& zone : map->MapZonesInstances)
            elements.OfRecords("SOPSLevelStars ", zone->ZoneLevelsInstances, SpecialOpsLevel);
    }
}
void EnergyRecharge(Attributes& attributes) {
    attributes.Marker("ENERGYREC");
    attributes(Shared<EnergyRechargeSO>().lastUpdateDateTime);
}

// --- Calendars, season pass, challenge

// The moment of the save, from which the next start tells whether a new day has come.
void DailyReset(Attributes& attributes) {
    attributes.Marker("RESET");
    DateTime time = TarselDateTimeParser::DateTimeUtcNow();
    attributes(time);
    const auto reset = Shared<DailyResetDataContainerInstanceListSO>().GetInstanceByID("RESET");
    if (attributes.IsReading() && reset) reset->resetTime = time;
}

void DailyLogin(Attributes& attributes, DailyLoginDataInstance& login) {
    attributes(login.rewardsClaimed, {.missing = 0, .unreadable = 7});
    attributes.Named("ClaimDailyRewardToday: ")
        .Word(login.TodayCanClaim, {.missing = true, .unreadable = false});
}
void ProgressionReward(Attributes& attributes, ProgressionRewardsLootInstance& reward) {
    attributes(reward.isClaimed);
}
void Roulette(Attributes& attributes) {
    attributes.Marker("RTTE");
    attributes(Player().totalRouletteDaily, Player().timeTillNextRoulette);
    attributes.Marker("VIPRTTE");
    attributes(Player().totalRouletteVip);
}

void SeasonPassItself(Attributes& attributes) {
    attributes.Marker(GetID(SeasonPass()));
    attributes(SeasonPass().playerHasPremium, SeasonPass().seasonPassLimitDate);
}
void SeasonPassQuest(Attributes& attributes, SeasonPassQuestInstance& quest) {
    attributes(quest.isCompleted, quest.isClaimed, quest.currentAmount);
    if (attributes.IsReading()) quest.SetCurrentAmount(quest.currentAmount);
}
// Known by their places: the same reward may come at several levels of the pass.
void SeasonPassRewards(Elements& elements, std::string_view name, const SeasonPassRewardListSO& rewards) {
    elements.OfPlaces(rewards.GetCount(), [&](Attributes& attributes, int place) {
        attributes.Named(name);
        attributes.Marker(elements.IsReading() ? "" : GetID(*rewards.GetItemAt(place)));
        attributes(place);
        if (const auto reward = rewards.GetItemAt(place)) {
            attributes(reward->isClaimable, reward->isClaimed);
        } else {
            LogWarning("The save names an unknown reward of the season pass: " + std::to_string(place));
        }
    });
}
void SeasonPassLoopableReward(Attributes& attributes, SeasonPassLoopableRewardInstance& reward) {
    attributes(reward.totalCurrencyStored, reward.totalRewardsGiven, reward.isCompleted, reward.isClaimed);
}

void Challenge(Attributes& attributes) {
    attributes.Marker(GetID(DailyChallenge()));
    attributes(DailyChallenge().totalQuestsCompleted, DailyChallenge().active);
}
void ChallengeDay(Attributes& attributes, DailyChallengeDayInstance& day) { attributes(day.isUnlocked); }
void ChallengeQuest(Attributes& attributes, DailyChallengeQuestInstance& quest) {
    attributes(quest.currentAmount, quest.isCompleted, quest.isClaimed);
}
void ChallengeQuests(Elements& elements) {
    for (const auto& day : DailyChallenge().dayInstances.GetItems())
        elements.OfRecords("DailyChallengeQuestsData ", day->quests.GetItems(), ChallengeQuest);
}
void ChallengeReward(Attributes& attributes, DailyChallengeRewardInstance& reward) {
    attributes(reward.isCompleted, reward.isClaimed);
}

void Ranking(Attributes& attributes) {
    auto& ranks = Shared<RankableVariablesSO>();
    attributes.Marker(ranks.id);
    attributes.Named("RankableVariablesTiles")(ranks.weeklyMinedTiles);
    attributes.Named("RankableVariablesPops")(ranks.weeklyPopsObtained);
    // Only the power leaderboard reads it.
    IdleNumber power = attributes.IsReading() ? IdleNumber() : CalculateTotalPower(PowerFor::Leaderboard);
    attributes.BigNumber(power);
    attributes.BigNumber(ranks.worldBossRecordDmg);
    attributes.Named("RankableVariablesWorldBossScore")(ranks.worldBossScore);
}

// --- What money and videos bring

void Offer(Attributes& attributes, InAppPurchaseInstance& offer) {
    attributes(offer.timesBuyed, offer.isSoldOut, offer.totalTimesBuyed);
}
void FirstPurchase(Attributes& attributes) {
    auto& present = Shared<FirstInAppPurchaseSO>();
    attributes.Marker("FIAP");
    attributes(present.areRequisitesCompleted, present.isClaimed);
}
void VideosForResources(Attributes& attributes) {
    auto& videos = Shared<PromoResourcesAdSO>();
    attributes.Marker("PROMOADS");
    attributes(videos.gemsAdDateTime, videos.pickaxesAdDateTime, videos.experienceAdDateTime,
               videos.energyAdDateTime);
    attributes.Named("SetGemsAdTries")(videos.gemsAdTries);
    attributes.Named("SetPickaxesAdTries")(videos.pickaxesAdTries);
    attributes.Named("SetExperienceShardsAdTries")(videos.experienceShardsAdTries);
    attributes.Named("SetEnergyAdTries")(videos.energyAdTries);
}
// Who bought a life without advertisements has no date, and no element.
void YearWithoutAdvertisements(Elements& elements) {
    const int bought = preferences::GetInt("NoAds");  // 1: a year
    elements.OfPlaces(bought == 0 || bought == 1, [&](Attributes& attributes, int) {
        attributes.Marker("YNA");
        DateTime& end = Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime;
        std::string date = bought == 1 ? TarselDateTimeParser::CreateStringFromDateTime(end) : nothing;
        attributes(date);
        if (attributes.IsReading() && date != nothing)
            end = TarselDateTimeParser::CreateDateTimeFromString(date).value_or(end);
    });
}
// TimeAccelerationManager goes on with a running one when it hears of the load.
void DoubleSpeed(Attributes& attributes) {
    auto& speed = Shared<TimeAccelerationInstance>();
    int seconds = static_cast<int>(speed.timePassed);
    attributes(speed.timeAccelerating, seconds);
    attributes.Named("RemainingTimesOfTimeAcceleration")(
        speed.remainingUses, {.missing = TimeAccelerationInstance::usesPerDay, .unreadable = 0});
    attributes(speed.permanentAcceleration);
    if (attributes.IsReading()) speed.timePassed = static_cast<float>(seconds);
}

}  // namespace

// In the order of the text.
const std::array<SaveGroupDescription, saveGroupCount> saveGroups = {{
    {SaveGroup::Seed, [](Elements& elements) { elements.Single("Seed", Seed); }},
    {SaveGroup::DatetimeUTCnow, [](Elements& elements) { elements.Single("", DateAndVersion); }},
    {SaveGroup::Resources,
     [](Elements& elements) {
         elements.OfRecords("Resources: ", Shared<ResourceInstanceListSO>().GetItems(), Resource);
     }},
    {SaveGroup::ShopLevels,
     [](Elements& elements) {
         elements.OfRecords("ShopSection: ", Shared<ShopSectionInstanceListSO>().GetItems(), SummonSection);
     }},
    {SaveGroup::Statistics,
     [](Elements& elements) { elements.OfRecords("Statistics: ", Player().Statistics, Statistic); }},
    {SaveGroup::CurrentCharacter, [](Elements& elements) { elements.Single("", CurrentCharacter); }},
    {SaveGroup::Gears,
     [](Elements& elements) {
         elements.OfRecords("Gear: ", Player().gearPlayerConfiguration.instances, Gear);
     }},
    {SaveGroup::Skills,
     [](Elements& elements) {
         elements.OfRecords("Skill ", Player().skillPlayerConfiguration.instances, Skill);
     }},
    {SaveGroup::Companions,
     [](Elements& elements) {
         elements.OfRecords("Companion ", Player().companionPlayerConfiguration.instances, Companion);
     }},
    {SaveGroup::CurrentRing, [](Elements& elements) { elements.Single("Ring", TapPower); }},
    {SaveGroup::CurrentGears, GearSlots},
    {SaveGroup::CurrentSkills,
     [](Elements& elements) { Slots(elements, Player().skillPlayerConfiguration); }},
    {SaveGroup::CurrentCompanions,
     [](Elements& elements) { Slots(elements, Player().companionPlayerConfiguration); }},
    {SaveGroup::Characters,
     [](Elements& elements) { elements.OfRecords("Character ", Player().charactersList, Character); }},
    {SaveGroup::Quests,
     [](Elements& elements) { elements.OfRecords("Quest ", Player().questConfiguration.instances, Quest); }},
    {SaveGroup::Difficulty, [](Elements& elements) { elements.Single("CurrentDiff", CurrentPosition); }},
    {SaveGroup::MaxDifficulty, [](Elements& elements) { elements.Single("MaxDiff", BestPosition); }},
    {SaveGroup::OfflineEarningsChest,
     [](Elements& elements) { elements.Single("OfflineEarningsChest", Chest); }},
    {SaveGroup::Blessings,
     [](Elements& elements) {
         elements.OfRecords("Blessing ", Shared<BlessingsInstanceListSO>().GetItems(), Blessing);
     }},
    {SaveGroup::DailyQuests,
     [](Elements& elements) {
         elements.OfRecords("DailyQuest ", Shared<DailyQuestInstanceListSO>().GetItems(), DailyQuest);
     }},
    {SaveGroup::DailyResetTime, [](Elements& elements) { elements.Single("DailyResetTime", DailyReset); }},
    {SaveGroup::MasteryPerks,
     [](Elements& elements) { elements.OfRecords("MasterPerk ", Player().perkInstances, Perk); }},
    {SaveGroup::Funels,
     [](Elements& elements) { elements.OfRecords("", Player().funelInstancesList, Lesson); }},
    {SaveGroup::SeasonPass, [](Elements& elements) { elements.Single("", SeasonPassItself); }},
    {SaveGroup::SeasonPassQuests,
     [](Elements& elements) {
         elements.OfRecords("SeasonPassQuest ", SeasonPass().QuestList.GetItems(), SeasonPassQuest);
     }},
    {SaveGroup::SeasonPassFreeRewards,
     [](Elements& elements) {
         SeasonPassRewards(elements, "SeasonPassFreeReward", SeasonPass().FreeRewardsList);
     }},
    {SaveGroup::SeasonPassPremiumRewards,
     [](Elements& elements) {
         SeasonPassRewards(elements, "SeasonPassPremiumReward", SeasonPass().PremiumRewardsList);
     }},
    {SaveGroup::DungeonData,
     [](Elements& elements) {
         elements.OfRecords("DungeonDataAdsCount ", Player().dungeonInstancesList, Dungeon);
     }},
    {SaveGroup::ShopData,
     [](Elements& elements) {
         elements.OfRecords("ShopDataTimesBuyed ", Shared<InAppPurchaseInstanceListSO>().GetItems(), Offer);
     }},
    {SaveGroup::Research,
     [](Elements& elements) { elements.OfRecords("Research ", Player().researchInstances, Research); }},
    {SaveGroup::MineTiles, MineTiles},
    {SaveGroup::MineDepth, [](Elements& elements) { elements.Single("", MineDepth); }},
    {SaveGroup::InteractiveMap,
     [](Elements& elements) { elements.OfRecords("", Player().specialOpsMapsInstancesList, SpecialOpsMap); }},
    {SaveGroup::InteractiveMapZone, SpecialOpsZones},
    {SaveGroup::InteractiveMapZoneLevel, SpecialOpsLevels},
    {SaveGroup::TimeAcceleration,
     [](Elements& elements) { elements.Single("TimeAcceleration", DoubleSpeed); }},
    {SaveGroup::MineDepthRewards,
     [](Elements& elements) {
         elements.OfRecords("", Mine().mineDepthRewardInstanceListSO.GetItems(), MineDepthReward);
     }},
    {SaveGroup::PickaxeRecharge,
     [](Elements& elements) { elements.Single("PickaxeRecharge", PickaxeRecharge); }},
    {SaveGroup::EnergyRecharge,
     [](Elements& elements) { elements.Single("EnergyRecharge", EnergyRecharge); }},
    {SaveGroup::NoAdsYearlyRemainingTime, YearWithoutAdvertisements},
    {SaveGroup::DailyLoginFirst,
     [](Elements& elements) {
         elements.OfRecords("Dailylogin ", Player().DailyLoginDataInstancesList, DailyLogin);
     }},
    {SaveGroup::MinePickaxeRewards,
     [](Elements& elements) {
         elements.OfRecords("MinePickaxeRewards ", Mine().minePickaxeRewardInstanceListSO.GetItems(),
                            MinePickaxeReward);
     }},
    {SaveGroup::Roulette, [](Elements& elements) { elements.Single("Roulette", Roulette); }},
    {SaveGroup::ProgressionRewards,
     [](Elements& elements) {
         elements.OfRecords("", Player().ProgressionRewardsLootInstancesList, ProgressionReward);
     }},
    {SaveGroup::DailyChallengeData,
     [](Elements& elements) { elements.Single("DailyChallengeData", Challenge); }},
    {SaveGroup::DailyChallengeDaysData,
     [](Elements& elements) {
         elements.OfRecords("", DailyChallenge().dayInstances.GetItems(), ChallengeDay);
     }},
    {SaveGroup::DailyChallengeQuestsData, ChallengeQuests},
    {SaveGroup::DailyChallengeRewardsData,
     [](Elements& elements) {
         elements.OfRecords("", DailyChallenge().rewardInstances.GetItems(), ChallengeReward);
     }},
    {SaveGroup::FirstPurchaseData, [](Elements& elements) { elements.Single("", FirstPurchase); }},
    {SaveGroup::SeasonPassLoopableRewardData,
     [](Elements& elements) {
         elements.OfRecords("SeasonPassLoopableRewardData ", SeasonPass().LoopableRewardsList.GetItems(),
                            SeasonPassLoopableReward);
     }},
    {SaveGroup::PlayerName, [](Elements& elements) { elements.Single("", NameAndCharacter); }},
    {SaveGroup::RankableVariables, [](Elements& elements) { elements.Single("", Ranking); }},
    {SaveGroup::TrackeablePlayerVariables, [](Elements& elements) { elements.Single("", Tracking); }},
    {SaveGroup::PromoAdsVariables,
     [](Elements& elements) { elements.Single("PromoAdsVariables", VideosForResources); }},
    {SaveGroup::ZombieCollection, [](Elements& elements) { Zombies(elements, false); }},
    {SaveGroup::ZombieCollectionBosses, [](Elements& elements) { Zombies(elements, true); }},
}};
