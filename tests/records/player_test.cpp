#include "records/player/player.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "records/characters/characters.h"
#include "records/player/player_tracking.h"
#include "records/shared.h"
#include "records/stats/statistics.h"

namespace {

constexpr const char* smallGame = R"({
    "PlayerProfileSO": {"soldier": {"_playerDataSO": "new_player"}},
    "PlayerGameplayDataSO": {"new_player": {"statistics": ["attack"]}},
    "ResourceConfigurationSO": {
        "gold": {"resourceName": "Gold", "resourceIcon": "coin", "resourceType": "isIdleNumber"},
        "gems": {"resourceName": "Gems", "resourceIcon": "gem"}},
    "StatisticSO": {"attack": {"nameStatistic": "Attack", "currencyPurchase": "gold", "maxLevel": 3, "formula": {
        "baseValue": 10, "costValue": 100, "MultiplierPerLevel": 2.5,
        "formulaRanges": [{"levelMin": 1, "levelMax": 10, "UpgradeLevelMultiplier": 1.1}]}}},
    "CharacterUnitSO": {"rook": {"defaultUnlocked": true}, "vera": {}},
    "GearTypeSO": {"weapon": {}, "armor": {}},
    "GearSO": {
        "stick": {"gearType": "weapon", "percentageEquippedStatsMultiplier": 100},
        "gun": {"gearType": "weapon", "percentageEquippedStatsMultiplier": 150},
        "cannon": {"gearType": "weapon", "percentageEquippedStatsMultiplier": 900},
        "vest": {"gearType": "armor"}},
    "GearSlotSO": {"weapon_slot": {"gearType": "weapon"}},
    "SkillSO": {"bomb": {}, "drone": {}},
    "SkillSlotSO": {"skill_1": {}, "skill_2": {}, "skill_3": {}},
    "GameplayQuestUpgradeDefeatEnemies": {"kill": {}},
    "GameplayQuestSO": {
      "q1": {"gameplayQuestType": "kill", "rewards": [{"specificationResource": "gold"}]},
      "q2": {"gameplayQuestType": "kill", "rewards": [{"specificationResource": "gold"}]}}
})";

struct NewPlayer : testing::Test {
    std::shared_ptr<PlayerProfileInstance> profile;
    PlayerGameplayDataInstance* player = nullptr;

    void SetUp() override {
        LoadContent({{"game.json", smallGame}});
        profile = FindAsset<PlayerProfileSO>("soldier")->GetNewInstance();
        Shared<PlayerProfilesInstanceListSO>().SetUnique(profile);
        player = GetPlayerData();
    }
};

TEST_F(NewPlayer, HasOneRecordOfEveryModelAndTwoPositions) {
    EXPECT_EQ(player->gearPlayerConfiguration.instances.size(), 4u);
    EXPECT_EQ(player->currentPlayerCharacter->GetModel()->ID, "rook");
    EXPECT_FALSE(player->charactersList[1]->IsUnlocked);
    EXPECT_EQ(player->questConfiguration.instances[1]->questIndex, 2);
    EXPECT_EQ(player->Statistics[0]->CurrentCost.specificationNumberIdleNumber.ToString(), "110");
    player->globalLevelProgression.currentStage = 5;
    EXPECT_EQ(player->maxGlobalLevelProgression.currentStage, 1);
    const ResourceInstanceListSO& wallet = Shared<ResourceInstanceListSO>();
    EXPECT_EQ(wallet.GetCount(), 2);
    EXPECT_NE(wallet.Find(FindAsset<ResourceConfigurationSO>("gems")), nullptr);
}

TEST_F(NewPlayer, PaysAndGetsWhicheverNumberADesignerHasFilledIn) {
    auto *gold = FindAsset<ResourceConfigurationSO>("gold"),
         *gems = FindAsset<ResourceConfigurationSO>("gems");
    const std::pair<Specification, const char*> lines[] = {
        {{gold, {}, 5000}, "5A"},    {{gold, {2, 0}, 800}, "2"},       {{gems, {1.5f, 1}, 0}, "1500"},
        {{gems, {0.5f, 0}, 0}, "1"}, {{gems, {1, 9}, 0}, "999999999"}, {{gems, {2, 0}, 7}, "7"}};
    for (const auto& [line, amount] : lines) EXPECT_EQ(ResourceAmount(line).ToString(), amount);
}

TEST_F(NewPlayer, HasNoSeparatorsOfSavesInHisName) {
    int updates = 0;
    profile->onNameUpdated.Add(*profile, [&] { ++updates; });
    profile->SetName("~Jo|ña*\n");
    EXPECT_EQ(profile->GetName(), "Joña");
    profile->SetName("ññññññññññññññññññññññññññ");
    EXPECT_EQ(profile->GetName(), "ññññññññññññññññññññ");
    EXPECT_EQ(updates, 2);
}

TEST_F(NewPlayer, EquipsGearInTheSlotOfItsType) {
    int changes = 0;
    OnRecalculateTotalPower().Add(*profile, [&] { ++changes; });
    GearPlayerConfiguration& gear = player->gearPlayerConfiguration;
    const auto stick = gear.instances[0], gun = gear.instances[1], vest = gear.instances[3];
    const GearTypeSO* weapon = stick->GearType();

    gear.slots[0]->gearInstance = stick;
    EXPECT_EQ(gear.CalculateStrongestGear(weapon), nullptr);  // the player owns no weapon yet
    stick->Level->currentAmount = gun->Level->currentAmount = 1;
    gear.Equip(stick);
    EXPECT_EQ(gear.CalculateStrongestGear(weapon), gun);
    gear.Equip(gun);
    EXPECT_FALSE(stick->isEquiped);
    EXPECT_TRUE(gun->isEquiped);
    gear.Equip(vest);
    EXPECT_FALSE(vest->isEquiped);
    EXPECT_EQ(changes, 2);
}

TEST_F(NewPlayer, FindsFreeSlotsAndLinksThemToHisOwnCards) {
    SkillPlayerConfiguration& skills = player->skillPlayerConfiguration;
    const auto bomb = skills.instances[0], drone = skills.instances[1];
    skills.slots[0]->IsUnlocked = skills.slots[2]->IsUnlocked = true;
    skills.FillSlot(*skills.slots[0], bomb);
    EXPECT_EQ(skills.GetEquipableSlots(), std::vector{skills.slots[2]});
    skills.FillSlot(*skills.slots[2], drone);
    EXPECT_EQ(player->GetPlayerEquipedSkills(), (std::vector{bomb, drone}));
    EXPECT_EQ(drone->slotUsed->ID, "skill_3");

    skills.EmptySlot(*skills.slots[2]);
    EXPECT_FALSE(drone->isEquiped);
    EXPECT_EQ(skills.GetSlotWithSkillInstance(drone), skills.slots[2]);

    skills.slots[0]->skillInstance = std::make_shared<SkillInstance>(*bomb);
    skills.Synchronize();
    EXPECT_EQ(skills.slots[0]->skillInstance, bomb);
}

// Each save adds the seconds since the last one.
TEST_F(NewPlayer, StillHasHisHoursCountedAfterThousandsOfThem) {
    PlayerTrackingDataInstance tracking;
    tracking.totalHoursPlayed = 10000;
    for (int save = 0; save < 1200; ++save) tracking.SetTrackingValues(3 / 3600.0);
    EXPECT_NEAR(tracking.totalHoursPlayed, 10001, 0.001);
}

TEST_F(NewPlayer, GetsOneMoreCopyOfAKnownCardAndKeepsANewOne) {
    int changes = 0;
    OnRecalculateTotalPower().Add(*profile, [&] { ++changes; });
    auto& gear = player->gearPlayerConfiguration.instances;
    auto& skills = player->skillPlayerConfiguration.instances;
    const auto stick = gear[0];
    skills.pop_back();
    player->AddCard(
        {FindAsset<GearSO>("stick")->GetNewInstance(), FindAsset<SkillSO>("drone")->GetNewInstance()});
    EXPECT_EQ(stick->Level->currentAmount, 1);
    EXPECT_EQ(gear.size(), 4u);
    EXPECT_EQ(skills.size(), 2u);
    EXPECT_EQ(changes, 1);
}

}  // namespace
