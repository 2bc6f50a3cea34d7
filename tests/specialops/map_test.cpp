#include "main_mode.h"
#include "records/specialops/special_ops.h"

namespace {

using MapTest = MainModeTest;

TEST_F(MapTest, WhatIsOpenFollowsFromTheWins) {
    InteractiveMapInstance& map = *GetSpecialOpsMap();
    InteractiveZoneInstance& zone = *map.MapZonesInstances[0];
    EXPECT_EQ(zone.FindNextPlayableLevel(), 0);
    for (int i : {0, 1}) zone.ZoneLevelsInstances[i]->isCompleted = true;
    EXPECT_TRUE(zone.IsLevelUnlocked(2));
    EXPECT_FALSE(zone.IsLevelUnlocked(3));
    EXPECT_EQ(zone.FindNextPlayableLevel(), 2);
    EXPECT_FALSE(map.IsZoneUnlocked(1));

    for (const auto& level : zone.ZoneLevelsInstances) level->isCompleted = true;
    EXPECT_EQ(zone.FindNextPlayableLevel(), 9);
    EXPECT_TRUE(map.IsZoneUnlocked(1));
    EXPECT_EQ(map.FindNextPlayableZone(), 1);

    for (const auto& other : map.MapZonesInstances) {
        for (const auto& level : other->ZoneLevelsInstances) level->isCompleted = true;
    }
    EXPECT_EQ(map.FindNextPlayableZone(), 4);
}

TEST(EnemyTableTest, ADrawTakesTheFirstThresholdThatItDoesNotPass) {
    EnemyUnitModelSO first, second;
    const EnemyTable table = {{&first, 0.25f}, {&second, 0.75f}};
    EXPECT_EQ(PickEnemy(table, 0.25f), &first);
    EXPECT_EQ(PickEnemy(table, 0.26f), &second);
    EXPECT_EQ(PickEnemy(table, 1), &second);
}

}  // namespace
