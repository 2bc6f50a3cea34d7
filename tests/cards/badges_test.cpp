#include "widgets/badges.h"

#include "battle/battle_events.h"
#include "main_mode.h"
#include "records/characters/characters.h"
#include "records/player/player.h"

namespace {

struct BadgesTest : MainModeTest {
    static void Tell(Event<>& change) {
        change.Raise();
        PlayOn(0.05);
    }
};

TEST_F(BadgesTest, ABadgeStaysLitUntilEverythingThatItLeadsToIsDone) {
    auto& skills = GetPlayerData()->skillPlayerConfiguration;
    EXPECT_FALSE(IsBadgeOn("Hero"));
    skills.instances[0]->Level->currentAmount = skills.instances[0]->Level->targetAmount;
    skills.slots[0]->IsUnlocked = true;
    Tell(OnCardsAdded());
    EXPECT_FALSE(IsBadgeOn("Hero"));  // the page is locked
    Reach(1, 6);
    Tell(OnCardsAdded());
    EXPECT_TRUE(IsBadgeOn("Hero/Skills/Upgrade"));
    EXPECT_FALSE(IsBadgeOn("Hero/Companions"));

    skills.instances[0]->UpgradeCard();
    Tell(OnCardsChanged());
    EXPECT_FALSE(IsBadgeOn("Hero/Skills/Upgrade"));
    EXPECT_TRUE(IsBadgeOn("Hero"));  // the slot is still empty

    skills.FillSlot(*skills.slots[0], skills.instances[0]);
    Tell(OnCardsChanged());
    EXPECT_FALSE(IsBadgeOn("Hero"));
}

TEST_F(BadgesTest, StrongerGearIsMarkedUntilItIsWorn) {
    GearPlayerConfiguration& gear = GetPlayerData()->gearPlayerConfiguration;
    const auto weapons = gear.GetGearInstancesFilteredByType(FindAsset<GearTypeSO>("weapon"));
    weapons[0]->Level->currentAmount = weapons[8]->Level->currentAmount = 1;
    gear.Equip(weapons[0]);
    Tell(OnCardsAdded());
    EXPECT_TRUE(IsBadgeOn("Hero/Hero/weapon:Best"));
    EXPECT_FALSE(IsBadgeOn("Hero/Hero/armour"));
    gear.Equip(weapons[8]);
    Tell(OnCardsChanged());
    EXPECT_FALSE(IsBadgeOn("Hero"));
}

TEST_F(BadgesTest, VeteranPointsAreMarkedWhileTheyBuySomething) {
    struct Case {
        int level, points;
        bool isOn;
    };
    PlayerInstance& hero = *GetPlayerData()->currentPlayerCharacter;
    for (const Case& expected :
         {Case{0, 9, false}, {20, 10, true}, {21, 19, false}, {99, 50, true}, {100, 999, false}}) {
        for (auto& effect : hero.OwnedEffectVeteranInstancesList)
            effect.OwnedEffectVeteranLevel = expected.level;
        hero.VeteranPoints = expected.points;
        Tell(OnVeteranPoint());
        EXPECT_EQ(IsBadgeOn("Hero/Hero/Veteran"), expected.isOn) << expected.level;
    }
}

}  // namespace
