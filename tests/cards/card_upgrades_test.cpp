#include "cards/card_upgrades.h"

#include <gmock/gmock.h>

#include "cards/card_loadout.h"
#include "cards/card_presses.h"
#include "engine/interface/controls.h"
#include "main_mode.h"
#include "records/cards/card_operations.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/unused/grenade_cards.h"
#include "widgets/simple_panel.h"

namespace {

using testing::ElementsAre;

TEST(CardLevels, CopiesBuyAsManyLevelsAsTheyPayFor) {
    struct Case {
        int level, copies, levelAfter, copiesAfter, targetAfter;
    };
    // The levels cost 2, 3, 4, 6, 7, 9, 11 and 13 copies, and from level 9 on 15 each.
    const Case cases[] = {{1, 0, 1, 0, 2},        {1, 1, 1, 1, 2},       {1, 2, 2, 0, 3},
                          {1, 7, 3, 2, 4},        {8, 27, 9, 14, 15},    {8, 28, 10, 0, 15},
                          {99, 100, 100, 85, 15}, {100, 40, 100, 40, 15}};
    LevelAttributeSO model;
    const CardFormulaSO formula;
    for (const Case& row : cases) {
        const auto level = model.GetNewInstance();
        level->currentLevel = row.level;
        level->currentAmount = row.copies;
        level->targetAmount = formula.CheckNextLevelCards(row.level);
        formula.UpgradeCard(*level);
        EXPECT_THAT((std::vector{level->currentLevel, level->currentAmount, level->targetAmount}),
                    ElementsAre(row.levelAfter, row.copiesAfter, row.targetAfter))
            << "level " << row.level << " with " << row.copies;
    }
}

TEST(CardLevels, ATableThatAsksForNothingGivesNoLevel) {
    LevelAttributeSO model;
    CardFormulaSO formula;
    formula.formulaUnits = {{5, 7}};
    const auto level = model.GetNewInstance();
    level->currentAmount = 50;
    formula.UpgradeCard(*level);
    EXPECT_EQ(level->currentLevel, 1);
}

TEST(GrenadeCards, GrowWithTheirLevelLikeGear) {
    ItemLevelMultiplierListSO growth;
    growth.itemLevelMultiplier = {1, 2, 2.5f};
    GrenadeSO model;
    model.itemLevelMultiplierListSO = &growth;
    model.percentageEquippedStatsMultiplier = Big(4);
    const auto grenade = model.GetNewInstance();
    grenade->Level->currentLevel = 3;
    EXPECT_EQ(grenade->GetEquippedEffectAmount().ToDouble(), 10);
}

struct CardsTest : MainModeTest {
    static std::shared_ptr<ICard> Find(CardKind kind, int tier, int grade, int gearType = 0) {
        for (const auto& card : GetPlayerCards(kind)) {
            if (card->Tier() == tier && card->Grade() == grade && card->GearTypeValue() == gearType)
                return card;
        }
        return nullptr;
    }
    static std::shared_ptr<ICard> Helmet(int tier, int grade) {
        return Find(CardKind::Gear, tier, grade, armourTypeValue);
    }
    static void Set(ICard& card, int level, int copies) {
        card.Level->currentLevel = level;
        card.Level->currentAmount = copies;
        card.Level->targetAmount = card.CardFormula()->CheckNextLevelCards(level);
    }
};

TEST_F(CardsTest, ACardAtItsLastLevelAsksForTheCopiesOfAFuse) {
    const auto full = Helmet(RaritySO::Common, 1), best = Helmet(RaritySO::Mythic, 4);
    Set(*full, 99, 7);
    EXPECT_EQ(GetCopiesNeeded(*full), 150);
    Set(*full, 100, 7);
    EXPECT_EQ(GetCopiesNeeded(*full), 5);
    Set(*best, 100, 7);
    EXPECT_EQ(GetCopiesNeeded(*best), 0);
}

TEST_F(CardsTest, AFullCardFusesIntoTheNextOfItsFamily) {
    struct Case {
        int tier, grade, level, copies;
        int left, nextTier, nextGrade, gained;
    };
    const Case cases[] = {
        {1, 1, 100, 12, 2, 1, 2, 2},    // fuses into the next grade
        {1, 3, 150, 5, 0, 1, 4, 1},     // is above the last level, which was lowered
        {2, 4, 100, 5, 0, 3, 1, 1},     // fuses into the first grade of the next tier
        {3, 2, 100, 4, 4, 3, 3, 0},     // has one copy too few
        {4, 1, 99, 500, 500, 4, 2, 0},  // is one level too low
        {6, 4, 100, 50, 50, 6, 3, 0},   // is the best card, so it cannot fuse
    };
    for (const Case& row : cases) {
        const auto card = Helmet(row.tier, row.grade);
        Set(*card, row.level, row.copies);
        EXPECT_EQ(FuseCards({card}).cardsToFuse.size(), row.gained > 0 ? 1u : 0u);
        EXPECT_EQ(card->Level->currentAmount, row.left) << card->CardName();
        EXPECT_EQ(Helmet(row.nextTier, row.nextGrade)->Level->currentAmount, row.gained) << card->CardName();
    }
}

TEST_F(CardsTest, NothingFusesOutOfOrIntoAForbiddenRarity) {
    FindAsset<RaritySO>("rare")->isFuseForbidden = true;
    const Cards full = {Helmet(RaritySO::Uncommon, 4), Helmet(RaritySO::Rare, 1)};
    for (const auto& card : full) Set(*card, 100, 200);
    EXPECT_FALSE(IsAnyUpgradeable(full));
    EXPECT_TRUE(FuseCards(full).cardsToFuse.empty());
}

TEST_F(CardsTest, UpgradeAllFusesFirstAndShowsOneWindowAfterTheOther) {
    const Cards family = {Helmet(1, 1), Helmet(1, 2), Helmet(1, 3), Helmet(1, 4)};
    Set(*family[0], 100, 10);
    Set(*family[2], 99, 160);
    PressUpgradeAll(family);
    EXPECT_EQ(family[1]->Level->currentLevel, 2);    // upgraded with the two copies from the fusion
    EXPECT_EQ(family[2]->Level->currentAmount, 10);  // these copies fuse the next time
    EXPECT_TRUE(family[3]->IsLocked());

    PlayOn(1);
    EXPECT_FALSE(IsScreenOpen("Upgraded"));
    EXPECT_EQ(PressControl("Fused/OK"), "");
    PlayOn(1);
    EXPECT_TRUE(IsScreenOpen("Upgraded"));
    EXPECT_FALSE(IsScreenOpen("Fused"));
}

TEST_F(CardsTest, RewardsAreSortedByTierThenKindThenGrade) {
    const Cards sorted = {Find(CardKind::Gear, 1, 1, weaponTypeValue),
                          Find(CardKind::Gear, 1, 3, weaponTypeValue),
                          Find(CardKind::Gear, 1, 2, tagTypeValue),
                          Helmet(1, 1),
                          Find(CardKind::Companion, 1, 1),
                          Find(CardKind::Gear, 4, 1, tagTypeValue),
                          Find(CardKind::Skill, 4, 2)};
    EXPECT_EQ(CardOperations::SortByRarity({sorted.rbegin(), sorted.rend()}), sorted);
}

TEST_F(CardsTest, ACardWaitsWhileAllSlotsAreTaken) {
    CardLoadout& loadout = *CardLoadout::Of(CardKind::Skill);
    const Cards skills = GetPlayerCards(CardKind::Skill);
    GetPlayerData()->skillPlayerConfiguration.slots[0]->IsUnlocked = true;
    loadout.TryEquip(skills[0]);
    EXPECT_FALSE(skills[0]->isEquiped) << "the player never had a copy";

    for (const auto& card : skills) Set(*card, 1, 1);
    loadout.TryEquip(skills[0]);
    loadout.TryEquip(skills[1]);
    loadout.SwitchInto(1);  // locked
    EXPECT_EQ(loadout.GetWaitingCard(), skills[1]);
    EXPECT_EQ(loadout.GetSlots()[0].card, skills[0]);

    loadout.SwitchInto(0);
    EXPECT_EQ(loadout.GetSlots()[0].card, skills[1]);
    EXPECT_FALSE(skills[0]->isEquiped);
    EXPECT_EQ(loadout.GetWaitingCard(), nullptr);
}

}  // namespace
