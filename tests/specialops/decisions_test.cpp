#include <algorithm>
#include <set>

#include "records/battle/weapons.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "specialops/horde.h"
#include "the_player.h"

namespace {

using enum DecisionKind;
using DecisionsTest = HordeTest;

SurvivalPick Pick(int zone, int level, int taken, int squad = 0, int gems = 9999) {
    const InteractiveZoneSO& model = *GetSpecialOps().map->mapZones[zone - 1];
    return {model, *model.zoneLevels[level - 1], taken, squad, gems};
}

std::vector<DecisionKind> KindsOf(const Deal& deal) {
    std::vector<DecisionKind> kinds;
    for (const Decision& card : deal.cards) kinds.push_back(card.kind);
    return kinds;
}

TEST(DecisionTest, ACardShrinksWithItsPrice) {
    const struct {
        int value, cost, gems, wantedValue, wantedCost;
    } cases[] = {{150, 40, 0, 2, 0},
                 {100, 3, 1, 50, 1},
                 {30, 40, 40, 30, 40},
                 {10, 400, 10, 2, 0},
                 {150, 40, -1, 2, 0}};
    for (const auto& it : cases) {
        Decision card = {Attack, it.value, false, it.cost};
        card.ReduceDecisionFinalCost(it.gems);
        EXPECT_EQ(std::pair(card.value, card.finalCost), std::pair(it.wantedValue, it.wantedCost))
            << it.value;
    }
}

TEST_F(DecisionsTest, TheFirstLevelsAreGuided) {
    for (const int level : {1, 2}) {
        const Deal weapons = DealSurvivalCards(Pick(1, level, 0, 0, 0));
        EXPECT_TRUE(weapons.showsHand && weapons.isGuided);
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(weapons.cards[i].recruit.weapon,
                      GetSpecialOps().weaponsAdditionalList[(level - 1) * 3 + i]);
            EXPECT_EQ(weapons.cards[i].finalCost, 0);
        }
        EXPECT_EQ(weapons.cards[1].recruit.weapon->GetWeapon()->continuousKind, ContinuousKind::None)
            << "the hand points at a gun that later cards make faster";
    }
    std::set<const CharacterUnitSO*> friends;
    for (const Decision& card : DealSurvivalCards(Pick(1, 1, 1, 0, 0)).cards) {
        EXPECT_EQ(card.finalCost, 0);
        friends.insert(card.recruit.character);
    }
    EXPECT_EQ(friends.size(), 3u);
    EXPECT_FALSE(friends.contains(GetSpecialOps().ListNormalCharacters().front()));

    using Kinds = std::vector<DecisionKind>;
    EXPECT_EQ(KindsOf(DealSurvivalCards(Pick(1, 1, 12, 1))), (Kinds{CritRate, NewCharacter, Heal}));
    EXPECT_EQ(KindsOf(DealSurvivalCards(Pick(1, 1, 12, 2))), (Kinds{CritRate, Heal, Attack}))
        << "a full squad gets no new members";
    EXPECT_EQ(KindsOf(DealSurvivalCards(Pick(1, 1, 22))), (Kinds{Attack, CritRate, CritDamage}))
        << "after the last scripted card";
    EXPECT_EQ(KindsOf(DealSurvivalCards(Pick(2, 1, 5))), (Kinds{Attack, CritRate, CritDamage}));
    EXPECT_EQ(DealSurvivalCards(Pick(1, 1, 3)).cards[0].value, 30) << "the first levels use the small values";
    EXPECT_GE(DealSurvivalCards(Pick(2, 1, 3)).cards[0].value, 100);
}

TEST_F(DecisionsTest, EveryDealLeavesAWayOnWithoutGemsOrVideos) {
    int videos = 0;
    for (int i = 0; i < 2000; ++i) {
        const int squad = i % 2 * largestSquad;
        SurvivalPick pick = Pick(1, 7, 3, squad, 0);
        pick.isLandingUnlocked = i % 3 > 0;
        if (i % 5 == 0) pick.useless = {CritRate, AttackSpeed, LevelUp};
        for (const Deal& deal : {DealSurvivalCards(pick), DealDefenseCards(pick.zone, squad, pick.useless)}) {
            const auto ads = std::ranges::count_if(deal.cards, &Decision::isAd);
            videos += static_cast<int>(ads);
            ASSERT_EQ(deal.cards.size(), 3u);
            ASSERT_LE(ads, deal.isGuided ? 0 : 1);
            ASSERT_TRUE(std::ranges::any_of(
                deal.cards, [](const Decision& it) { return !it.isAd && it.finalCost == 0; }));
            ASSERT_TRUE(squad == 0 || !std::ranges::count(KindsOf(deal), NewCharacter));
        }
    }
    EXPECT_GT(videos, 1000);
}

TEST_F(DecisionsTest, NoCardIsWithoutEffect) {
    HordeManager& run = EnterEmptyField(1, 6);
    const auto countDealt = [&](DecisionKind kind) {
        int dealt = 0;
        for (int i = 0; i < 50; ++i) {
            run.GetDecisions().ShowDecisions(0);
            PlayOn(0.05);
            dealt += static_cast<int>(std::ranges::count(KindsOf(run.GetDecisions().deal), kind));
        }
        return dealt;
    };
    EXPECT_GT(countDealt(AttackSpeed), 0);
    EXPECT_GT(countDealt(CritRate), 0);

    run.EquipNewWeapon(*FindAsset<GearSO>("minigun"));
    EXPECT_EQ(countDealt(AttackSpeed), 0) << "a minigun always fires at its own pace";
    run.SpawnSquadCharacter({FindAsset<CharacterUnitSO>("ivy"), 1, FindAsset<GearSO>("rifle")});
    EXPECT_GT(countDealt(AttackSpeed), 0) << "a friend's rifle does not";
    DecisionManager::GiveDecision({CritRate, 90});
    EXPECT_EQ(countDealt(CritRate), 0) << "every shot is critical already";
    EXPECT_GT(countDealt(LevelUp), 0);
    DecisionManager::GiveDecision({LevelUp, HordeCharacterUnit::highestLevel});
    EXPECT_EQ(countDealt(LevelUp), 0) << "there is no higher level";

    SurvivalPick pick = Pick(1, 1, 2);
    pick.useless = {AttackSpeed};
    EXPECT_EQ(KindsOf(DealSurvivalCards(pick)), (std::vector{CritRate, Attack, CritDamage}));
}

TEST_F(DecisionsTest, EachCardDoesWhatItSays) {
    HordeManager& run = Enter(1, 6);
    const HordeCharacterUnit& soldier = *run.startingCharacter;
    const auto give = DecisionManager::GiveDecision;
    const double attack = soldier.damage.ToDouble();
    const DecisionOwnedEffects before = run.effects;

    give({Attack, 150});
    give({Attack, 150});
    EXPECT_NEAR(soldier.damage.ToDouble(), attack * 4, 0.01);
    give({LevelUp, 15});
    EXPECT_NEAR(soldier.damage.ToDouble(), attack * 4 * 16, 0.1);
    give({NewCharacter,
          0,
          false,
          0,
          {FindAsset<CharacterUnitSO>("ivy"), 190, FindAsset<GearSO>("laser"), Big(2)}});
    give({LevelUp, 15});
    EXPECT_EQ(run.squadCharacters.at(0)->recruit.level, 200);
    EXPECT_NEAR(run.squadCharacters[0]->damage.ToDouble(), attack * 4 * 200 * 2, 1);
    give({NewWeapon, 0, false, 0, {.weapon = FindAsset<GearSO>("minigun")}});
    EXPECT_EQ(soldier.recruit.weapon->ID, "minigun");

    for (const Decision& card : {Decision{CritRate, 30},
                                 {CritDamage, 500},
                                 {AttackSpeed, 75},
                                 {MovementSpeed, 30},
                                 {AutoRecover, 10}})
        give(card);
    EXPECT_NEAR((run.effects.decisionsOwnedCritRate - before.decisionsOwnedCritRate).value, 30, 0.001);
    EXPECT_NEAR((run.effects.decisionsOwnedCritDmg - before.decisionsOwnedCritDmg).value, 500, 0.001);
    EXPECT_NEAR((run.effects.decisionsOwnedASPD - before.decisionsOwnedASPD).value, 0.75, 0.001);
    EXPECT_NEAR(run.effects.decisionsOwnedMovSpeed - before.decisionsOwnedMovSpeed, 0.3, 0.001);

    run.TakeHit(Big(20));
    give({Heal, 30});
    EXPECT_EQ(run.lifeCurrent.value, 100);
    give({MaxLife, 20});
    EXPECT_EQ(run.lifeCurrent.value, 100);
    run.Recover();
    EXPECT_EQ(run.lifeCurrent.value, 110);
    give({Heal, 30});
    EXPECT_EQ(run.lifeCurrent.value, 120);
}

TEST_F(DecisionsTest, OnlyOneCardOfThreeIsTakenAndPaid) {
    HordeManager& run = Enter(1, 3);
    HoldFire();
    DecisionManager& decisions = run.GetDecisions();
    decisions.UpdateGems(5000);
    while (decisions.phase != DecisionManager::Phase::Shown) PlayOn(0.1);
    const int gems = decisions.gemsAmount, price = decisions.deal.cards[0].finalCost;
    TakeAnyCard();
    PlayOn(0.5);
    EXPECT_EQ(run.decisionsTaken, 1);
    EXPECT_EQ(decisions.gemsAmount, gems - price);
    EXPECT_GT(price, 0);
}

TEST_F(DecisionsTest, NewCardsRunOutAndComeBackWithTheNextPick) {
    HordeManager& run = EnterEmptyField(1, 6);
    DecisionManager& decisions = run.GetDecisions();
    for (const int allowance : {2, 2, 0}) {
        decisions.originalAdsTimes = allowance;
        decisions.ShowDecisions(0);
        PlayOn(0.1);
        int refreshes = 0;
        for (; decisions.CanRefresh() && refreshes < 5; ++refreshes)
            WithoutVideos([&] { decisions.RefreshDecisions(); });
        EXPECT_EQ(refreshes, std::max(allowance, 1));
    }
}

}  // namespace
