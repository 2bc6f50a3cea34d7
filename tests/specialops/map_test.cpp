#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "main_mode.h"
#include "platform/direct_server.h"
#include "platform/wall_clock.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "records/specialops/special_ops.h"
#include "specialops/map/horde_defense_zone_rewards_manager.h"
#include "specialops/map/interactive_maps_manager.h"
#include "specialops/map/recharge_special_ops_energy_manager.h"
#include "specialops/special_ops_settings.h"
#include "startup/server/client_server_connection.h"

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
    EXPECT_EQ(map.GiveLastPlayeableZone(), 1);

    for (const auto& other : map.MapZonesInstances) {
        for (const auto& level : other->ZoneLevelsInstances) level->isCompleted = true;
    }
    EXPECT_EQ(map.GiveLastPlayeableZone(), 4);
}

TEST_F(MapTest, AMilestoneOpensWithItsLastStar) {
    using Rewards = HordeDefenseZoneRewardsManager;
    InteractiveZoneInstance& zone = *GetSpecialOpsMap()->MapZonesInstances[0];
    for (const auto& [stars, open] : {std::pair{5, 0}, {6, 1}, {14, 1}, {15, 2}, {29, 2}, {30, 3}}) {
        zone.ZoneLevelsInstances[0]->starsGetted = stars;
        for (int stage = 0; stage < 3; ++stage) {
            EXPECT_EQ(Singleton<Rewards>::get()->GetMilestone(zone, stage) == Rewards::Milestone::Collectable,
                      stage < open)
                << stars;
        }
    }
}

TEST_F(MapTest, EachMilestoneIsPaidOnceInTheServersAmount) {
    Create("Client", nullptr, [](Object& object) { object.Add<ClientServerConnection>(); });
    ServeDirectly(ClientServerConnection::serverUrlGetter->Url(), [](const Request& request) {
        return Reply{200, request.path.ends_with("Time") ? std::to_string(GetWallTime()) : "70"};
    });
    InteractiveZoneInstance& zone = *GetSpecialOpsMap()->MapZonesInstances[0];
    const auto count = [] { return std::tuple(CountCopies(), Owned(kinds::parts), Owned(kinds::gems)); };
    for (const auto& [stars, cards, parts, gems] :
         {std::tuple(5, 0, 0, 0), {30, 70, 70, 70}, {30, 0, 0, 0}}) {
        zone.ZoneLevelsInstances[0]->starsGetted = stars;
        auto [hadCards, hadParts, hadGems] = count();
        for (const int stage : {0, 1, 2, 0, 1, 2})
            Singleton<HordeDefenseZoneRewardsManager>::get()->ComputeZoneRewardsSequence(zone, stage);
        PlayOn(1);
        EXPECT_EQ(count(), std::tuple(hadCards + cards, hadParts + parts, hadGems + gems)) << stars;
    }
    const auto isTag = [](const auto& card) {
        return card->GearTypeValue() == tagTypeValue && card->Level->currentAmount > 0;
    };
    EXPECT_TRUE(std::ranges::none_of(GetPlayerCards(CardKind::Gear), isTag))
        << "the first zone gives no tags";
    ServeDirectly("", {});
}

TEST_F(MapTest, ABeginnerPaysLessEnergyButMustHoldAllOfIt) {
    const InteractiveZoneSO& zone = *FindAsset<InteractiveZoneSO>("IM1_Z5");
    InteractiveLevelInstance& level = *GetSpecialOpsMap()->FindLevel(zone.zoneLevels.front());
    Singleton<LandingGameplayLimiterManager>::get()->IsLandingUnlocked = false;
    struct Case {
        bool isWon;
        int energy;
        bool canEnter;
        int cost;
    };
    const int full = zone.energyNeeded.specificationNumberInteger;
    // The exception is a level that the player still has to win to open the campaign: he can always enter it.
    for (const Case& it : {Case{true, full, true, full - 2},
                           {true, full - 1, false, full - 2},
                           {false, full - 1, true, full - 2},
                           {false, 1, true, 1}}) {
        level.isCompleted = it.isWon;
        GetWallet().ClearResources();
        AddResource({kinds::energy, it.energy});
        EXPECT_EQ(InteractiveMapsManager::CanEnter(zone, *level.GetModel()), it.canEnter) << it.energy;
        EXPECT_EQ(InteractiveMapsManager::GetEnergyCost(zone, *level.GetModel()), it.cost) << it.energy;
    }
}

TEST_F(MapTest, ARunThatIsBrokenOffWhileItLoadsCostsNothing) {
    Create("Energy", nullptr, [](Object& object) { object.Add<RechargeSpecialOpsEnergyManager>(); });
    RegisterScene("Loading", [] {});
    auto& data = Shared<HordeDefenseDataSO>();
    data.InteractiveZoneModel = GetSpecialOps().map->mapZones.front();
    data.InteractiveLevelModel = data.InteractiveZoneModel->zoneLevels.front();
    const int energy = GetOwned(kinds::energy).amountInteger;
    for (const bool beginsAnew : {false, true}) {
        AddResource(ResourceAmount(data.InteractiveZoneModel->energyNeeded));
        InteractiveMapsManager::EnterLevelPressed();
        EXPECT_EQ(GetOwned(kinds::energy).amountInteger, energy);
        beginsAnew ? LoadSceneAlone("Loading") : UnloadScene("Landing");
        PlayOn(0.1);
        for (const char* scene : {"MainGameplay", "Landing", "BattlefieldGameplay"}) LoadScene(scene);
        PlayOn(0.1);
        const int cost = ResourceAmount(data.InteractiveZoneModel->energyNeeded).amountInteger;
        EXPECT_EQ(GetOwned(kinds::energy).amountInteger, beginsAnew ? energy + cost : energy);
    }
}

TEST(EnemyTableTest, ADrawTakesTheFirstThresholdThatItDoesNotPass) {
    EnemyUnitModelSO first, second;
    const EnemyTable table = {{&first, 0.25f}, {&second, 0.75f}};
    EXPECT_EQ(PickEnemy(table, 0.25f), &first);
    EXPECT_EQ(PickEnemy(table, 0.26f), &second);
    EXPECT_EQ(PickEnemy(table, 1), &second);
}

}  // namespace
