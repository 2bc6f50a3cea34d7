#include "savecodec/save_groups.h"

#include <algorithm>
#include <span>

#include "engine/content/named_asset.h"
#include "framework/tarsel_parser.h"
#include "framework/variables_validation_manager.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "records/battle/tap_power.h"
#include "records/cards/chests.h"
#include "records/cards/summons.h"
#include "records/characters/alternative_cast.h"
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
#include "records/preference_names.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/rankings.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"
#include "records/upgrades/perks.h"
#include "records/upgrades/research.h"
#include "records/visuals/skins.h"
#include "stats/total_power.h"

namespace {

const NamedAsset<MineTileSO> dirtTile("D");

using Attributes = AttributeList;

constexpr int mostStars = 3;
constexpr int mostVideos = 1'000'000;     // watched for one research; each shortens it by some minutes
constexpr int mostCardsForAVideo = 1000;  // far above any real number, but few enough for the game to deal
constexpr int longestDoubleSpeed = 1'000'000;  // seconds; a float holds them exactly
constexpr int highestSkillLevel = 100;
constexpr int mostLevels = 1'000'000;    // far above the level that any player can reach
constexpr const char* nothing = "NULL";  // for an empty slot or a missing date

// --- The player ---

void Seed(Attributes& attributes, VariablesValidationManager* seeds) {
    std::string seed = seeds ? seeds->GetSeedString() : "0";
    if (attributes.IsReading()) seed.clear();
    attributes(seed);
    if (attributes.IsReading() && seeds) seeds->SetSeed(TarselParser::TryParseInt("Seed", seed, 0));
}

// The date decides which of two saves is the later one. So every save gets a later date than the one it
// continues from, even within the same second or if the clock was set back.
void DateAndVersion(Attributes& attributes, DateTime& lastSave) {
    if (!attributes.IsReading()) lastSave = std::max(TarselDateTimeParser::DateTimeUtcNow(), lastSave + 1);
    attributes(lastSave);
    attributes.Marker("v" + TheApplication().version);
}

void Resource(Attributes& attributes, ResourceAmount& resource) {
    if (resource.GetModel()->resourceType == ResourceDataType::isIdleNumber) {
        attributes.Marker("IDL");
        attributes.Needed(resource.amountIdleNumber.value);
        attributes.Needed(resource.amountIdleNumber.exponent);
    } else {
        attributes.Marker("INT");
        attributes.Needed(resource.amountInteger);
        attributes.Marker("0");
    }
}

void Statistic(Attributes& attributes, StatisticInstance& statistic) {
    attributes.Level(statistic.level, 1, mostLevels, {.missing = 1, .unreadable = 1});
    attributes(statistic.locked);
    if (attributes.IsReading()) statistic.Setup(statistic.level);  // value and price follow from the level
}

void CurrentCharacter(Attributes& attributes, PlayerGameplayDataInstance& player) {
    std::string_view id = player.currentPlayerCharacter ? GetID(*player.currentPlayerCharacter) : "";
    attributes(id);
    if (!attributes.IsReading()) return;
    if (const auto chosen = FindRecord(player.charactersList, id)) {
        player.currentPlayerCharacter = chosen;
    } else {
        LogWarning("The save names an unknown character: " + std::string(id));
    }
}

void Character(Attributes& attributes, PlayerInstance& character) {
    LevelAttributeInstance& level = *character.levelAttributeInstance;
    attributes(character.IsUnlocked);
    // Some saves with the alternative cast have its starting hero locked: unlock her.
    character.IsUnlocked |= ModularGrannyEnabler::IsStartingHero(character.GetModel());
    attributes.Level(level.currentLevel, 1, mostLevels, {.missing = 1, .unreadable = 1});
    attributes(level.currentAmount);
    attributes(level.targetAmount, {.missing = 0, .unreadable = 100});
    attributes.Level(level.promotionsApplied, 0, mostLevels);
    attributes(character.VeteranPoints);
    if (attributes.IsReading() && !attributes.HasMore()) return;  // the save is older than veteran effects
    attributes.Named("CharacterVeteranOwnedEffect", GetID(character)).TakeOpenEnd();
    for (OwnedEffectVeteranInstance& effect : character.OwnedEffectVeteranInstancesList) {
        attributes.Needed(effect.OwnedEffectVeteranLevel);
        effect.OwnedEffectVeteranLevel = std::clamp(effect.OwnedEffectVeteranLevel, 0, mostLevels);
    }
}

// Leaderboards show the character beside the name.
void NameAndCharacter(Attributes& attributes, PlayerProfileInstance& profile) {
    std::string name = attributes.IsReading() ? "" : profile.GetName();
    attributes.Marker("NAME");
    attributes(name);
    const auto& character = profile.GameplayDataInstance->currentPlayerCharacter;
    attributes.Marker(character ? GetID(*character) : "");
    if (attributes.IsReading()) profile.SetName(name);
}

void Tracking(Attributes& attributes, PlayerTrackingDataInstance& tracking) {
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

void Ranking(Attributes& attributes, RankableVariablesSO& ranks) {
    attributes.Marker(ranks.id);
    attributes.Named("RankableVariablesTiles")(ranks.weeklyMinedTiles);
    attributes.Named("RankableVariablesPops")(ranks.weeklyPopsObtained);
    // Only leaderboards read the power.
    attributes.Marker(attributes.IsReading() ? "" : CalculateTotalPower(PowerFor::Leaderboard).ToString());
    attributes.BigNumber(ranks.worldBossRecordDmg);
    attributes.Named("RankableVariablesWorldBossScore")(ranks.worldBossScore);
}

// --- Cards ---

// The number of copies for the next level is not saved, as it follows from the level.
void CardLevel(Attributes& attributes, LevelAttributeInstance& level, const CardFormulaSO* formula) {
    attributes.Level(level.currentLevel, 1, mostLevels, {.missing = 1, .unreadable = 1});
    attributes(level.currentAmount);
    if (attributes.IsReading() && formula)
        level.targetAmount = formula->CheckNextLevelCards(level.currentLevel);
}
void Gear(Attributes& attributes, GearInstance& gear) {
    CardLevel(attributes, *gear.Level, gear.GetModel()->gearFormulaSO);
}
void Skill(Attributes& attributes, SkillInstance& skill) {
    CardLevel(attributes, *skill.Level, skill.GetModel()->skillFormulaSO);
    if (attributes.IsReading())
        skill.Level->currentLevel = std::min(skill.Level->currentLevel, highestSkillLevel);
}
void Companion(Attributes& attributes, CompanionInstance& companion) {
    CardLevel(attributes, *companion.Level, companion.GetModel()->companionFormulaSO);
}

void SummonSection(Attributes& attributes, ShopSectionInstance& section) {
    CardLevel(attributes, *section.levelAttributeInstance, section.GetModel()->shopSectionFormula);
    attributes.Level(section.adSummonTarget, 0, mostCardsForAVideo, {.missing = 11, .unreadable = 35});
    attributes(section.dailyAdTries, {.missing = 3, .unreadable = 0});
    attributes(section.isOnCooldown, section.isUnlocked, section.isNotifying);
    attributes.Date(section.disabledTimeLimit, TarselDateTimeParser::DateTimeUtcNow());
    attributes(section.pityAccumulated);
}

void TapPower(Attributes& attributes, TapPowerItemInstance& item) {
    attributes.Marker(GetID(item));
    attributes.Named(GetID(item))
        .Level(item.currentLevelItem, 1, mostLevels, {.missing = 1, .unreadable = 1});
    UltimateSkillInstance& ultimate = *item.ultimateSkillInstance;
    attributes.Named("Ring ", GetID(item)).Level(ultimate.rechargeLevel, 0, item.currentLevelItem);
    attributes(ultimate.currentChargeUltimateSkill);
}

// The card that a slot holds if nothing else is equipped.
std::string_view GetStandardCard(const GearSlotInstance& slot) {
    const GearSO* standard = slot.GetModel()->GearDefault;
    return standard ? std::string_view(standard->ID) : std::string_view();
}
std::string_view GetStandardCard(const SkillSlotInstance&) { return {}; }
std::string_view GetStandardCard(const CompanionSlotInstance&) { return {}; }

// Which card is in which slot. A slot without a known card gets its standard card, if it has one.
template <class Configuration>
void Slots(GroupList& groups, SaveGroup group, Configuration& configuration) {
    groups.Records(group, "", configuration.slots, [&](Attributes& attributes, auto& slot) {
        std::string_view saved = slot.Content() ? GetID(*slot.Content()) : nothing;
        attributes(saved);
        if (!attributes.IsReading()) return;
        for (const std::string_view card : {GetStandardCard(slot), saved}) {
            const auto owned = FindRecord(configuration.instances, card);
            if (!owned) continue;
            configuration.EmptySlot(slot);
            configuration.FillSlot(slot, owned);
        }
    });
}

// --- Campaign, quests and upgrades ---

// The wave is not saved: every load restarts the stage.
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
void CurrentPosition(Attributes& attributes, GlobalLevelProgression& position) {
    CampaignPosition(attributes, position);
    std::string_view canAdvance = position.canAdvanceWave ? "T" : "F";
    attributes(canAdvance);
    position.canAdvanceWave = canAdvance != "F";
}

void Quest(Attributes& attributes, GameplayQuestInstance& quest) {
    attributes(quest.IsCompleted, quest.IsClaimed, quest.currentAmount);
    if (attributes.IsReading()) quest.SetCurrentAmount(quest.currentAmount);
}
void DailyQuest(Attributes& attributes, DailyQuestInstance& quest) {
    attributes(quest.currentAmount, quest.isCompleted, quest.isClaimed);
    quest.currentAmount = std::min(quest.currentAmount, quest.GetModel()->targetAmount);
}
void Lesson(Attributes& attributes, FunelUnitInstance& lesson) { attributes(lesson.funelPassed); }

void Chest(Attributes& attributes, ChestInstance& chest) {
    attributes(chest.oldDate, chest.sessionPlaytime, chest.lastBonusDate);
}
void Blessing(Attributes& attributes, BlessingInstance& blessing) {
    attributes(blessing.level, {.missing = 0, .unreadable = 1});
    blessing.level = std::clamp<float>(blessing.level, 0, mostLevels);
    attributes(blessing.isActive);
    attributes(blessing.currentBlessingCooldown, {.missing = 0, .unreadable = 1});
    attributes(blessing.autoBlessingActive);
    if (attributes.IsReading()) blessing.SetCurrentBlessingValue();
}
void Perk(Attributes& attributes, PerkInstance& perk) {
    const PerkSO& model = *perk.GetModel();
    attributes.Level(perk.levelPerk, 0, model.isinfinite ? mostLevels : model.maxPerkLevel);
}
void Research(Attributes& attributes, ResearchInstance& research) {
    attributes.Level(research.levelResearch, 0, mostLevels);
    attributes.Level(research.adsViewed, 0, mostVideos);
    attributes(research.dateTimeResearchGoal);
}

void Zombie(Attributes& attributes, ZombieCollectionInstance& zombie) {
    attributes(zombie.defeatedTimes);
    attributes.Level(zombie.Level, 0, mostLevels);
}
// Bosses come last in the list, and have their own group. When reading, either group can fill any record.
void Zombies(GroupList& groups, SaveGroup group,
             std::span<const std::shared_ptr<ZombieCollectionInstance>> zombies) {
    if (!groups.IsReading()) {
        const auto isBoss = [](const auto& zombie) { return zombie->Model->isBoss; };
        const auto bosses = std::ranges::find_if(zombies, isBoss);
        zombies = group == SaveGroup::ZombieCollection ? std::span(zombies.begin(), bosses)
                                                       : std::span(bosses, zombies.end());
    }
    groups.Records(group, "ZombieCollection ", zombies, Zombie);
}

// --- Dungeons, mine and Special Ops ---

void Dungeon(Attributes& attributes, DungeonInstance& dungeon) {
    attributes(dungeon.record, dungeon.selectedRecord);
    attributes.Needed(dungeon.adCount);
}

void MineTiles(GroupList& groups, MineTilesInstanceListSO& tiles) {
    std::vector<std::shared_ptr<MineTileInstance>> saved;
    groups.Places(SaveGroup::MineTiles, tiles.GetCount(), [&](Attributes& attributes, int place) {
        std::shared_ptr<MineTileInstance> tile = groups.IsReading() ? nullptr : tiles.GetItemAt(place);
        std::string_view kind = tile ? GetID(*tile) : "";
        attributes(kind);
        if (groups.IsReading()) {
            // Replace an unknown tile with plain dirt. If it were left out, all later tiles would move up.
            MineTileSO* model = FindAsset<MineTileSO>(kind);
            if (!model) model = dirtTile;
            if (!model) return;
            tile = saved.emplace_back(model->GetNewInstance());
        }
        attributes.Named("MineTile ", kind)(tile->currentHealth);
    });
    saved.resize(saved.size() - saved.size() % mineWidth);
    if (!saved.empty()) tiles.SetInstances(std::move(saved));  // otherwise, keep the tiles of a new mine
}
constexpr int mostMined = 100'000'000;  // metres or tiles; keeps every tile's number within an int

void MineDepth(Attributes& attributes, MineInstance& mine) {
    attributes.Named("MineDepth").Level(mine.mineMaxDepth, 0, mostMined);
    attributes.Named("MinedTiles").Level(mine.minedTiles, 0, mostMined);
    attributes.Named("RewardCounter").Level(mine.rewardCounter, 0, mostMined);
}
void MineDepthReward(Attributes& attributes, MineDepthRewardInstance& reward) {
    attributes(reward.isCompleted, reward.isClaimed);
}
void MinePickaxeReward(Attributes& attributes, MinePickaxeRewardInstance& reward) {
    attributes(reward.currentValue, reward.isCompleted, reward.isClaimed);
}
void PickaxeRecharge(Attributes& attributes, PickaxeRechargeSO& recharge) {
    attributes.Marker("PICKREC");
    attributes(recharge.lastUpdateDateTime);
}

void SpecialOpsMap(Attributes& attributes, InteractiveMapInstance& map) { attributes(map.isLocked); }
void SpecialOpsZone(Attributes& attributes, InteractiveZoneInstance& zone) {
    attributes(zone.zoneReward1Claimed, zone.zoneReward2Claimed, zone.zoneReward3Claimed);
}
void SpecialOpsLevel(Attributes& attributes, InteractiveLevelInstance& level) {
    attributes(level.isCompleted);
    attributes.Level(level.starsGetted, 0, mostStars);
}
void EnergyRecharge(Attributes& attributes, EnergyRechargeSO& recharge) {
    attributes.Marker("ENERGYREC");
    attributes(recharge.lastUpdateDateTime);
}

// If double speed was running, TimeAccelerationManager continues it after the load.
void DoubleSpeed(Attributes& attributes, TimeAccelerationInstance& speed) {
    int seconds = static_cast<int>(speed.timePassed);
    attributes(speed.timeAccelerating, seconds);
    attributes.Named("RemainingTimesOfTimeAcceleration");
    attributes(speed.remainingUses, {.missing = TimeAccelerationInstance::usesPerDay, .unreadable = 0});
    attributes(speed.permanentAcceleration);
    if (attributes.IsReading())
        speed.timePassed = static_cast<float>(std::clamp(seconds, 0, longestDoubleSpeed));
}

// --- Calendars, season pass and challenge ---

// The time of this save. The server takes it as the time of the resets that the game confirms.
void DailyReset(Attributes& attributes, DailyResetDataContainerInstanceListSO& resets) {
    DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    attributes.Marker("RESET");
    const auto reset = resets.GetInstanceByID("RESET");
    attributes(attributes.IsReading() && reset ? reset->resetTime : now);
}
void DailyLogin(Attributes& attributes, DailyLoginDataInstance& login) {
    attributes.Named("Dailylogin")(login.rewardsClaimed, {.missing = 0, .unreadable = 7});
    attributes.Named("ClaimDailyRewardToday: ");
    attributes.Word(login.TodayCanClaim, {.missing = true, .unreadable = false});
}
void Roulette(Attributes& attributes, PlayerGameplayDataInstance& player) {
    attributes.Marker("RTTE");
    attributes(player.totalRouletteDaily, player.timeTillNextRoulette);
    attributes.Marker("VIPRTTE");
    attributes(player.totalRouletteVip);
}
void ProgressionReward(Attributes& attributes, ProgressionRewardsLootInstance& reward) {
    attributes(reward.isClaimed);
}

void SeasonPass(Attributes& attributes, SeasonPassInstance& season) {
    attributes.Marker(GetID(season));
    attributes(season.playerHasPremium, season.seasonPassLimitDate, season.began);
}
void SeasonPassQuest(Attributes& attributes, SeasonPassQuestInstance& quest) {
    attributes(quest.isCompleted, quest.isClaimed, quest.currentAmount);
    if (attributes.IsReading()) quest.SetCurrentAmount(quest.currentAmount);
}
// Rewards are identified by their places, because several levels of the pass can have the same reward.
void SeasonPassRewards(GroupList& groups, SaveGroup group, std::string_view valueName,
                       const SeasonPassRewardListSO& rewards) {
    groups.Places(group, rewards.GetCount(), [&](Attributes& attributes, int place) {
        std::string_view id = groups.IsReading() ? "" : GetID(*rewards.GetItemAt(place));
        attributes(id);
        attributes.Named(valueName, id)(place);
        if (const auto reward = rewards.GetItemAt(place)) {
            attributes(reward->isClaimable, reward->isClaimed);
        } else {
            LogWarning("The save names an unknown reward of the season pass: " + std::string(id));
        }
    });
}
void SeasonPassLoopableReward(Attributes& attributes, SeasonPassLoopableRewardInstance& reward) {
    attributes.Named("SeasonPassLoopableRewardData");
    attributes(reward.totalCurrencyStored, reward.totalRewardsGiven, reward.isCompleted, reward.isClaimed);
}

void Challenge(Attributes& attributes, DailyChallengeInstance& challenge) {
    attributes.Marker(GetID(challenge));
    attributes.Named("DailyChallengeData ", GetID(challenge))(challenge.totalQuestsCompleted,
                                                              challenge.active);
}
void ChallengeDay(Attributes& attributes, DailyChallengeDayInstance& day) { attributes(day.isUnlocked); }
void ChallengeQuest(Attributes& attributes, DailyChallengeQuestInstance& quest) {
    attributes(quest.currentAmount, quest.isCompleted, quest.isClaimed);
}
void ChallengeReward(Attributes& attributes, DailyChallengeRewardInstance& reward) {
    attributes(reward.isCompleted, reward.isClaimed);
}

// --- Purchases and videos ---

void Offer(Attributes& attributes, InAppPurchaseInstance& offer) {
    attributes(offer.timesBuyed, offer.isSoldOut, offer.totalTimesBuyed);
}
void FirstPurchase(Attributes& attributes, FirstInAppPurchaseSO& present) {
    attributes.Marker("FIAP");
    attributes(present.areRequisitesCompleted, present.isClaimed);
}
void PromotionVideos(Attributes& attributes, PromoResourcesAdSO& videos) {
    attributes.Marker("PROMOADS");
    attributes(videos.gemsAdDateTime, videos.pickaxesAdDateTime, videos.experienceAdDateTime,
               videos.energyAdDateTime);
    attributes.Named("SetGemsAdTries")(videos.gemsAdTries);
    attributes.Named("SetPickaxesAdTries")(videos.pickaxesAdTries);
    attributes.Named("SetExperienceShardsAdTries")(videos.experienceShardsAdTries);
    attributes.Named("SetEnergyAdTries")(videos.energyAdTries);
}
// The end of the year without advertisements, or "NULL" for a player who sees them. If they were removed for
// good, the date has no meaning.
void YearWithoutAdvertisements(GroupList& groups, DateTime& end) {
    const int bought = preferences::GetInt(preferences::noAds);  // 1: no advertisements
    const int elements = bought == 0 || bought == 1 ? 1 : 0;
    groups.Places(SaveGroup::NoAdsYearlyRemainingTime, elements, [&](Attributes& attributes, int) {
        attributes.Marker("YNA");
        if (groups.IsReading() || bought == 1) {
            attributes(end);
        } else {
            attributes.Marker(nothing);
        }
    });
}

}  // namespace

void VisitSaveGroups(GroupList& groups) {
    PlayerProfileInstance& profile = *GetPlayerProfile();
    PlayerGameplayDataInstance& player = *profile.GameplayDataInstance;
    MineInstance& mine = *Shared<MineInstanceListSO>().GetUnique();
    SeasonPassInstance& season = *Shared<SeasonPassInstanceListSO>().GetUnique();
    DailyChallengeInstance& challenge = *Shared<DailyChallengeInstanceCollection>().GetUnique();
    auto* seeds = Singleton<VariablesValidationManager>::get();

    groups.Single(SaveGroup::Seed, "Seed", seeds, Seed);
    groups.Single(SaveGroup::DatetimeUTCnow, "", Shared<PlayerTrackingDataInstance>().lastSave,
                  DateAndVersion);
    groups.Records(SaveGroup::Resources, "Resources: ", Shared<ResourceInstanceListSO>(), Resource);
    groups.Records(SaveGroup::ShopLevels, "ShopSection: ", Shared<ShopSectionInstanceListSO>(),
                   SummonSection);
    groups.Records(SaveGroup::Statistics, "Statistics: ", player.Statistics, Statistic);
    groups.Single(SaveGroup::CurrentCharacter, "", player, CurrentCharacter);
    groups.Records(SaveGroup::Gears, "Gear: ", player.gearPlayerConfiguration.instances, Gear);
    groups.Records(SaveGroup::Skills, "Skill ", player.skillPlayerConfiguration.instances, Skill);
    groups.Records(SaveGroup::Companions, "Companion ", player.companionPlayerConfiguration.instances,
                   Companion);
    groups.Single(SaveGroup::CurrentRing, "", *player.tapPowerItem, TapPower);
    Slots(groups, SaveGroup::CurrentGears, player.gearPlayerConfiguration);
    Slots(groups, SaveGroup::CurrentSkills, player.skillPlayerConfiguration);
    Slots(groups, SaveGroup::CurrentCompanions, player.companionPlayerConfiguration);
    groups.Records(SaveGroup::Characters, "Character ", player.charactersList, Character);
    groups.Records(SaveGroup::Quests, "Quest ", player.questConfiguration.instances, Quest);
    groups.Single(SaveGroup::Difficulty, "CurrentDiff", player.globalLevelProgression, CurrentPosition);
    groups.Single(SaveGroup::MaxDifficulty, "MaxDiff", player.maxGlobalLevelProgression, CampaignPosition);
    groups.Single(SaveGroup::OfflineEarningsChest, "OfflineEarningsChest", *player.currentChest, Chest);
    groups.Records(SaveGroup::Blessings, "Blessing ", Shared<BlessingsInstanceListSO>(), Blessing);
    groups.Records(SaveGroup::DailyQuests, "DailyQuest ", Shared<DailyQuestInstanceListSO>(), DailyQuest);
    groups.Single(SaveGroup::DailyResetTime, "DailyResetTime",
                  Shared<DailyResetDataContainerInstanceListSO>(), DailyReset);
    groups.Records(SaveGroup::MasteryPerks, "MasterPerk ", player.perkInstances, Perk);
    groups.Records(SaveGroup::Funels, "", player.funelInstancesList, Lesson);
    groups.Single(SaveGroup::SeasonPass, "", season, SeasonPass);
    groups.Records(SaveGroup::SeasonPassQuests, "SeasonPassQuest ", season.QuestList, SeasonPassQuest);
    SeasonPassRewards(groups, SaveGroup::SeasonPassFreeRewards, "SeasonPassFreeReward ",
                      season.FreeRewardsList);
    SeasonPassRewards(groups, SaveGroup::SeasonPassPremiumRewards, "SeasonPassPremiumReward ",
                      season.PremiumRewardsList);
    groups.Records(SaveGroup::DungeonData, "DungeonDataAdsCount ", player.dungeonInstancesList, Dungeon);
    groups.Records(SaveGroup::ShopData, "ShopDataTimesBuyed ", Shared<InAppPurchaseInstanceListSO>(), Offer);
    groups.Records(SaveGroup::Research, "Research ", player.researchInstances, Research);
    MineTiles(groups, mine.mineTilesInstanceListSO);
    groups.Single(SaveGroup::MineDepth, "", mine, MineDepth);
    groups.Records(SaveGroup::InteractiveMap, "", player.specialOpsMapsInstancesList, SpecialOpsMap);
    for (const auto& map : player.specialOpsMapsInstancesList)
        groups.Records(SaveGroup::InteractiveMapZone, "", map->MapZonesInstances, SpecialOpsZone);
    for (const auto& map : player.specialOpsMapsInstancesList) {
        for (const auto& zone : map->MapZonesInstances)
            groups.Records(SaveGroup::InteractiveMapZoneLevel, "SOPSLevelStars ", zone->ZoneLevelsInstances,
                           SpecialOpsLevel);
    }
    groups.Single(SaveGroup::TimeAcceleration, "TimeAcceleration", Shared<TimeAccelerationInstance>(),
                  DoubleSpeed);
    groups.Records(SaveGroup::MineDepthRewards, "", mine.mineDepthRewardInstanceListSO, MineDepthReward);
    groups.Single(SaveGroup::PickaxeRecharge, "PickaxeRecharge", Shared<PickaxeRechargeSO>(),
                  PickaxeRecharge);
    groups.Single(SaveGroup::EnergyRecharge, "EnergyRecharge", Shared<EnergyRechargeSO>(), EnergyRecharge);
    YearWithoutAdvertisements(groups, Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime);
    groups.Records(SaveGroup::DailyLoginFirst, "", player.DailyLoginDataInstancesList, DailyLogin);
    groups.Records(SaveGroup::MinePickaxeRewards, "MinePickaxeRewards ", mine.minePickaxeRewardInstanceListSO,
                   MinePickaxeReward);
    groups.Single(SaveGroup::Roulette, "Roulette", player, Roulette);
    groups.Records(SaveGroup::ProgressionRewards, "", player.ProgressionRewardsLootInstancesList,
                   ProgressionReward);
    groups.Single(SaveGroup::DailyChallengeData, "", challenge, Challenge);
    groups.Records(SaveGroup::DailyChallengeDaysData, "", challenge.dayInstances, ChallengeDay);
    for (const auto& day : challenge.dayInstances.GetItems())
        groups.Records(SaveGroup::DailyChallengeQuestsData, "DailyChallengeQuestsData ", day->quests,
                       ChallengeQuest);
    groups.Records(SaveGroup::DailyChallengeRewardsData, "", challenge.rewardInstances, ChallengeReward);
    groups.Single(SaveGroup::FirstPurchaseData, "", Shared<FirstInAppPurchaseSO>(), FirstPurchase);
    groups.Records(SaveGroup::SeasonPassLoopableRewardData, "", season.LoopableRewardsList,
                   SeasonPassLoopableReward);
    groups.Single(SaveGroup::PlayerName, "", profile, NameAndCharacter);
    groups.Single(SaveGroup::RankableVariables, "", Shared<RankableVariablesSO>(), Ranking);
    groups.Single(SaveGroup::TrackeablePlayerVariables, "", Shared<PlayerTrackingDataInstance>(), Tracking);
    groups.Single(SaveGroup::PromoAdsVariables, "", Shared<PromoResourcesAdSO>(), PromotionVideos);
    Zombies(groups, SaveGroup::ZombieCollection, player.ZombieCollectionInstanceList);
    Zombies(groups, SaveGroup::ZombieCollectionBosses, player.ZombieCollectionInstanceList);
}
