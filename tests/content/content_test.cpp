/*
 * Checks the loaded game content and the rules that find faults in it. The first suite loads the
 * real content once and walks over its assets: their fields must survive writing and reading, and
 * the reward track, rounds and missions must be consistent. The later tests load small spoilt
 * texts instead and compare the reported faults with patterns. Writing and reading both go through
 * an asset's Fields, so one visitor serves both ways.
 */
#include "engine/content/content.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <map>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/content/named_asset.h"
#include "records/battle/campaign.h"
#include "records/battle/enemies.h"
#include "records/liveops/progression_rewards.h"
#include "records/liveops/quest_types.h"
#include "records/player/unlocking.h"
#include "records/specialops/special_ops.h"

namespace {

using Json = nlohmann::json;

class ContentTest : public testing::Test {
protected:
    // Runs once for the suite, so all its tests share the same assets; one that alters an asset
    // has to put it back before it ends.
    static void SetUpTestSuite() {
        ExpectWholeGame();
        LoadContent("content");
    }
};

TEST_F(ContentTest, HasNoFaults) {
    EXPECT_THAT(GetContentErrors(), testing::IsEmpty());
    EXPECT_THAT(AssetName::ListMissing(), testing::IsEmpty());
}

// Reads an asset's own text back into it and writes it again, so a value that reading rejects or
// changes shows up. A field that reading ignores would keep its value here;
// EachFieldHasAVariableOfItsOwn is the test that notices it.
TEST_F(ContentTest, EveryAssetIsWrittenAsItIsRead) {
    for (const auto& asset : AllAssets()) {
        const auto visit = [&](FieldList& fields) { asset->Fields(fields); };
        const std::string written = WriteFields(visit);
        EXPECT_THAT(ReadFields(written, visit), testing::IsEmpty()) << asset->ID;
        EXPECT_EQ(WriteFields(visit), written) << asset->ID;
    }
}

// Returns a different number or switch. Big numbers are stored as texts; all other texts stay the same.
Json ChangeValue(const Json& value) {
    if (value.is_boolean()) return !value.get<bool>();
    // A 1 becomes 2 and any other number becomes 1, so the result is sure to differ.
    if (value.is_number()) return value == 1 ? 2 : 1;
    const std::string text = value.is_string() ? value.get<std::string>() : "";
    // Digits and points make a number: "0.5" becomes "1", and "1" becomes "2". An empty text, and
    // the null that flatten gives for an empty list, stay as they are and are skipped by the
    // caller.
    const bool isNumber = !text.empty() && text.find_first_not_of("0123456789.") == text.npos;
    return !isNumber ? value : text == "1" ? "2" : "1";
}

// If two fields were stored in one variable, one of their values would be lost without an error. For each
// class, this tests the asset that writes the most.
TEST_F(ContentTest, EachFieldHasAVariableOfItsOwn) {
    std::map<std::string, std::pair<std::string, Asset*>> fullest;
    for (const auto& owner : AllAssets()) {
        Asset& asset = *owner;
        const std::string written = WriteFields([&](FieldList& fields) { asset.Fields(fields); });
        // A new class starts with an empty text, so its first asset is taken in any case and the
        // pointer is set before it is used.
        auto& best = fullest[GetClassName(typeid(asset))];
        if (written.size() > best.first.size()) best = {written, &asset};
    }
    for (const auto& [className, best] : fullest) {
        const auto visit = [asset = best.second](FieldList& fields) { asset->Fields(fields); };
        // flatten gives one entry for each single value, keyed by its JSON pointer, such as
        // /places/0/ID. The result is kept in a variable because items() refers to it without
        // owning it.
        const Json before = Json::parse(best.first), values = before.flatten();
        for (const auto& [place, value] : values.items()) {
            const Json other = ChangeValue(value);
            if (other == value) continue;
            // Each round starts from the unchanged text, so reading it also undoes the change
            // before. If two fields shared a variable that holds 5, changing one to 1 would write
            // either 1 twice or 5 twice, and neither equals the changed text.
            Json changed = before;
            changed[Json::json_pointer(place)] = other;
            ReadFields(changed.dump(), visit);
            EXPECT_TRUE(Json::parse(WriteFields(visit)) == changed) << className << place;
        }
        // Undoes the last change, as the asset is shared with the other tests of the suite.
        ReadFields(best.first, visit);
    }
}

// The reward track names each feature like its lock: "Double Speed" is `double_speed`.
TEST_F(ContentTest, TheRewardTrackTellsWhatOpensThere) {
    for (const auto* reward : AllAssets<ProgressionRewardsLootSO>()) {
        for (std::string name : reward->unlockablesStrings) {
            std::ranges::replace(name, ' ', '_');
            std::ranges::transform(name, name.begin(), [](char letter) { return std::tolower(letter); });
            const auto* lock = FindAsset<UnlockeableSlotSO>(name);
            ASSERT_TRUE(lock) << name;
            EXPECT_EQ(lock->UnlockingSpecification.Level.GetCurrentDifficultyString(),
                      reward->RewardPanelProgression.GetCurrentDifficultyString())
                << name;
        }
    }
}

// Both pointers live outside the loops, so the first round of a difficulty is compared with the
// last round of the one before, and a boss with the last one met even if rounds without a boss lie
// between.
TEST_F(ContentTest, NoPlaceAndNoBossComesTwiceInARow) {
    const RoundData* last = nullptr;
    const EnemyUnitModelSO* lastBoss = nullptr;
    for (const GlobalLevelDifficultySO* difficulty : AllAssets<GlobalLevelDifficultySO>()) {
        for (const RoundData* round : difficulty->rounds) {
            if (last) EXPECT_NE(round->Environment, last->Environment) << difficulty->ID << " " << round->ID;
            last = round;
            for (const EnemyUnitModelSO* boss : round->bossTypeEnemy)
                EXPECT_NE(boss, std::exchange(lastBoss, boss)) << difficulty->ID << " " << round->ID;
        }
    }
}

// Turns an asset into its position among those of its class, so that assets can be compared as
// numbers. One that is not found gets the count of all, a place behind the last.
template <class Kind>
int FindPlace(const Kind* asset) {
    const auto all = AllAssets<Kind>();
    return static_cast<int>(std::ranges::find(all, asset) - all.begin());
}

// Otherwise a mission is already done when the bar shows it. Only enemies are counted afresh each time.
TEST_F(ContentTest, EachMissionAsksForMoreThanThoseOfItsKindBeforeIt) {
    // Goals are compared from left to right, so a later round outweighs any stage: {0, 3, 1} is
    // more than {0, 2, 9}. Goals of one number leave the rest at 0.
    std::map<std::string, std::array<int, 3>> reached;
    for (const GameplayQuestSO* mission : AllAssets<GameplayQuestSO>()) {
        const GameplayQuestTypeSO* type = mission->gameplayQuestType;
        if (dynamic_cast<const GameplayQuestUpgradeDefeatEnemies*>(type)) continue;
        std::string kind = GetClassName(typeid(*type));
        std::array<int, 3> goal = {mission->targetAmount};
        if (const auto* stage = dynamic_cast<const GameplayQuestLevelSO*>(type)) {
            const GlobalLevelContext& place = stage->globalLevelContext;
            goal = {FindPlace(place.targetDifficulty), place.targetRound, place.targetStage};
        } else if (const auto* level = dynamic_cast<const GameplayQuestClearSOPSLevelSO*>(type)) {
            goal = {FindPlace(level->sopsLevel)};
        } else if (const auto* dungeon = dynamic_cast<const GameplayQuestDungeonSO*>(type)) {
            goal = {dungeon->levelDungeon};
        } else {
            // Types of the classes above share one series per class; here each type has a series
            // of its own.
            kind = type->ID;
        }
        // try_emplace leaves the goal of a known kind untouched, so `before` still holds the
        // previous one for the comparison; an equal goal is a fault too.
        const auto [before, isFirst] = reached.try_emplace(kind, goal);
        EXPECT_TRUE(isFirst || goal > before->second) << mission->ID;
        before->second = goal;
    }
}

// Mistakes that designers make. Each is reported with its file, item and field.
TEST(Fields, ThatCannotBeRightAreFaults) {
    ExpectWholeGame();
    // The negative firstOre is written in the pace but reported at the research that uses it,
    // whose first cost comes out as -800.
    LoadContent({{"spoilt.json", R"({
        "TooltipSO": {
            "group": {"sprite": "icons/koin"},
            "folder": {"sprite": "places/city/skye_1"},
            "file": {"sprite": "ikons/coin"},
            "no_file": {"sprite": "coin"}},
        "CampPlaceSO": {"pit": {"scenery": "camp_place/mine"}},
        "GearSO": {"called": {"nameGear": "and/or"}},
        "PerkSO": {"none": {}},
        "GameModeSO": {"listed": {"gameSceneList": [""]}, "nowhere": {}},
        "GameSceneSO": {"scene": {"sceneName": "Landin"}},
        "WeaponBehaviourTypeSO": {"linear": {}, "continuous": {}},
        "WeaponSO": {
            "prefab": {"bulletShellPrefab": "pistol_shel"},
            "laser": {"continuousKind": "Beam", "behaviourTypeSO": "linear"}},
        "CompanionSO": {"dog": {"figure": "dogg"}},
        "MainButtonSO": {"Mail": {"lock": {"remoteSwitch": "Mailbx"}}},
        "FunelUnitSO": {"lesson": {"remoteSwitches": ["ShopTab", "ShopTap"]}},
        "WorldBossSO": {"boss": {"places": [{"ID": "P1"}, {"ID": "P22"}]}},
        "ServerTablesSO": {"server": {"reopenedMails": ["boss", "MSWelcom"]}},
        "GameplayQuestResearchSO": {"research": {}},
        "GameplayQuestSO": {
            "mission": {"rewards": [{"specificationNumberInteger": -500}]},
            "last": {"gameplayQuestType": "research"}},
        "ResearchPaceSO": {"pace": {"firstOre": -800}},
        "ResearchSO": {"paced": {"pace": "pace", "maxResearchLevel": 1}},
        "InteractiveLevelSO": {"L1": {}, "L2": {}},
        "InteractiveZoneSO": {"zone": {"zoneLevels": ["L1", "L2"]}},
        "InteractiveMapSO": {"map": {}},
        "InAppPurchaseSO": {
            "offer": {},
            "pass": {"entitlement": "SeasonPass", "buyLimit": 1, "productType": "NonConsumable"},
            "speed": {"entitlement": "DoubleSpeed", "buyLimit": 1}}})"}});
    using testing::ContainsRegex;
    // The dots around a name or an index match whatever marks the message puts there. A superset
    // is enough, so further faults of these sparse items do not matter, but each pattern needs a
    // fault of its own.
    EXPECT_THAT(GetContentErrors(),
                testing::IsSupersetOf(
                    {ContainsRegex("spoilt.json .group.: sprite: .*icons/koin"),
                     ContainsRegex("folder.: sprite: .*places/city/skye_1"),
                     ContainsRegex("file.: sprite: .*ikons/coin"),
                     ContainsRegex("no_file.: sprite: .*coin"),
                     ContainsRegex("pit.: scenery: .*camp_place/mine"),
                     ContainsRegex("none.: perkStatistic.statisticModel: names no StatisticSO"),
                     ContainsRegex("listed.: gameSceneList.0.: names no GameSceneSO"),
                     ContainsRegex("scene.: sceneName: .*Landin"),
                     ContainsRegex("prefab.: bulletShellPrefab: .*pistol_shel"),
                     ContainsRegex("prefab.: never hits: bulletAttackPrefab"),
                     ContainsRegex("laser.: never fires: .*continuousKind"),
                     ContainsRegex("dog.: basicAttackPrefab: names no prefab"),
                     ContainsRegex("dog.: figure: art/visuals/companion.json has no skin .dogg"),
                     ContainsRegex("Mail.: lock.remoteSwitch: .*Mailbx"),
                     ContainsRegex("lesson.: remoteSwitches: .*ShopTap"),
                     ContainsRegex("boss.: places: .*P2.* of settings"),
                     ContainsRegex("server.: reopenedMails: there is no .MSWelcom"),
                     ContainsRegex("mission.: rewards.0..specificationNumberInteger: must not be below 0"),
                     ContainsRegex("last.: repeats for ever"),
                     ContainsRegex("paced.: researchStructInfo.0..costUpgrade: .*-800"),
                     ContainsRegex("nowhere.: gameSceneList is empty"),
                     ContainsRegex("zone.: zoneLevels: the levelIndex of L2 must be 2"),
                     ContainsRegex("map.: mapZones is empty"),
                     ContainsRegex("offer.: gives nothing"),
                     ContainsRegex("pass.: productType: a store sells a NonConsumable once for ever"),
                     ContainsRegex("speed.: productType: a store restores no Consumable")}));
    // A text with a slash that is not a path, such as this gear name, must not be taken for one.
    EXPECT_THAT(GetContentErrors(), testing::Not(testing::Contains(ContainsRegex("and/or"))));
}

TEST(WindowNames, ContentThatNamesAnUnknownWindowIsAFault) {
    ExpectWholeGame();
    LoadContent({{"doors.json", R"({
        "MainButtonSO": {"Sound": {"screen": "Settings", "icon": "icons/gem"}, "Door": {"screen": "Setings", "icon": "icons/gem"}},
        "PageSO": {"Page": {"window": "Loading", "screen": "Mastry"}},
        "CampPlaceSO": {"Pit": {"screen": "Pit"}}})"}});
    using testing::ContainsRegex;
    // Exactly four faults: the two fields of Page are reported separately, and Sound, whose screen
    // is known, is not reported at all.
    EXPECT_THAT(GetContentErrors(), testing::UnorderedElementsAre(
                                        ContainsRegex("doors.json.*Door.*screen.*Setings"),
                                        ContainsRegex("Page.*window.*Loading"),
                                        ContainsRegex("Page.*screen.*Mastry"), ContainsRegex("Pit.*screen")));
}

// Rifle and bow share type, rarity and grade, so each is reported with the other's name. Another
// type, rarity or kind of asset has a count of its own, where grade 1 is free again. Among the
// common tags grade 4 follows grade 2, so the missing 3 makes a gap. The item without a rarity
// takes no part.
TEST(Cards, TwoOfOneGradeAndAGapAreFaults) {
    LoadContent({{"gear.json", R"({
        "RaritySO": {"common": {}, "rare": {"tierRarity": 3}},
        "GearTypeSO": {"weapon": {"GearTypeValue": 1}, "tag": {"GearTypeValue": 2}},
        "GearSO": {
            "rifle": {"gearType": "weapon", "rarity": "common", "grade": 1},
            "bow": {"gearType": "weapon", "rarity": "common", "grade": 1},
            "other_rarity": {"gearType": "weapon", "rarity": "rare", "grade": 1},
            "other_type": {"gearType": "tag", "rarity": "common", "grade": 1},
            "next": {"gearType": "tag", "rarity": "common", "grade": 2},
            "behind_a_gap": {"gearType": "tag", "rarity": "common", "grade": 4},
            "never_drawn": {"gearType": "weapon", "grade": 1}},
        "CompanionSO": {"other_kind": {"rarity": "common", "grade": 1}}})"}});
    std::vector<std::string> faults = GetContentErrors();
    // Only faults about grades are compared, and in the order given; whatever else these bare
    // items lack is dropped here.
    std::erase_if(faults, [](const std::string& fault) { return fault.find("grade") == fault.npos; });
    using testing::ContainsRegex;
    EXPECT_THAT(faults, testing::ElementsAre(ContainsRegex("gear.json.*rifle.*grade 1.*bow"),
                                             ContainsRegex("gear.json.*bow.*grade 1.*rifle"),
                                             ContainsRegex("gear.json.*behind_a_gap.*grade 4")));
}

}  // namespace
