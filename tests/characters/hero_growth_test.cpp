/*
 * Checks how shards and promotions raise a hero, what the player is charged, told or offered on
 * the way, and when the helmet slot opens. Each test writes the hero's progress straight into the
 * shared player state, fills the wallet, calls PlayerCharacterGearManager and reads both back. The
 * fixture first empties the wallet and fixes the experience rules, so results can be worked out by
 * hand.
 */
#include "ads/promo_resources_ad_cooldown_manager.h"
#include "characters/player_character_gear_manager.h"
#include "device_in_memory.h"
#include "main_mode.h"
#include "player/resources_manager.h"
#include "records/characters/level_ruling.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "records/upgrades/perks.h"

namespace {

using Manager = PlayerCharacterGearManager;

struct Progress {
    int level, experience, target, promotions;
    bool operator==(const Progress&) const = default;
    friend void PrintTo(const Progress& it, std::ostream* out) {
        *out << "level " << it.level << ", " << it.experience << "/" << it.target << ", promotions "
             << it.promotions;
    }
};

struct HeroGrowth : MainModeTest {
    void SetUp() override {
        MainModeTest::SetUp();
        LevelRulingSO& ruling = Shared<LevelRulingSO>();
        ruling.expByShardUpgrade = 50;
        ruling.expByLevelAugment = ruling.startingExpPromotion = 4;
        // The entry used is the number of promotions less one: targets rise by 10 after the first
        // and by 15 after the second.
        ruling.expByLevelAugmentPromos = {10, 15, 20, 25, 30};
        GetWallet().ClearResources();
    }
    static LevelAttributeInstance& Level() { return *GetCurrentCharacter().levelAttributeInstance; }
    static void Set(Progress progress) {
        Level().currentLevel = progress.level;
        Level().currentAmount = progress.experience;
        Level().targetAmount = progress.target;
        Level().promotionsApplied = progress.promotions;
    }
    static Progress Get() {
        return {Level().currentLevel, Level().currentAmount, Level().targetAmount, Level().promotionsApplied};
    }
};

// A shard's 50 experience is spent level by level, each target being 4 above the last: from level
// 1 it goes as 2 + 6 + 10 + 14 + 18, which ends at level 6 with 22 to reach. A cap only stops a
// shard from being started, so one used at 119 carries the hero to 121.
TEST_F(HeroGrowth, AShardRaisesTheHeroUntilAPromotionIsDue) {
    // At level 99, 390 + 50 pays the 400 and leaves 40; targets restart at 4 there, and 4 + 8 + 12
    // + 16 leads to 104. Levels give mastery points before the first promotion and promotion
    // points after it. In the last case -48 + 50 leaves 2, the level still costs 1, and the next
    // target is 0 + 4.
    const struct {
        const char* what;
        Progress before, after;
        int masteryPoints, promotionPoints, shardsLeft;
    } cases[] = {
        {"five levels at once", {1, 0, 2, 0}, {6, 0, 22, 0}, 5, 0, 0},
        {"one short of the target", {30, 49, 100, 0}, {30, 99, 100, 0}, 0, 0, 0},
        {"exactly the target", {30, 50, 100, 0}, {31, 0, 104, 0}, 1, 0, 0},
        {"past the end of the normal levels", {99, 390, 400, 0}, {104, 0, 20, 0}, 5, 0, 0},
        {"waits for the first promotion", {100, 0, 4, 0}, {100, 0, 4, 0}, 0, 0, 1},
        {"waits for the second", {120, 0, 4, 1}, {120, 0, 4, 1}, 0, 0, 1},
        {"past a cap", {119, 0, 20, 1}, {121, 0, 40, 1}, 0, 2, 0},
        {"the second promotion's rise", {120, 0, 50, 2}, {121, 0, 65, 2}, 0, 1, 0},
        {"the last level", {200, 0, 4, 5}, {200, 0, 4, 5}, 0, 0, 1},
        {"a target of 0 from a bad save", {1, -48, 0, 0}, {2, 1, 4, 0}, 1, 0, 0},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(it.what);
        GetWallet().ClearResources();
        AddResource({kinds::shards, 1});
        Set(it.before);
        EXPECT_EQ(Manager::UpgradeCharacter(), it.shardsLeft == 0);
        EXPECT_EQ(Get(), it.after);
        EXPECT_EQ(Owned(kinds::masteryPoints), it.masteryPoints);
        EXPECT_EQ(Owned(kinds::promotionPoints), it.promotionPoints);
        EXPECT_EQ(Owned(kinds::shards), it.shardsLeft);
    }
}

// The bonus is a percentage of a shard's 50: 12 adds 6 and 1000 adds 500. Dividing in whole
// numbers would lose the 12 altogether.
TEST_F(HeroGrowth, TheExperienceBonusCountsWhole) {
    PerkInstance& perk = *Player().perkInstances.front();
    perk.levelPerk = 1;
    PerkStatistic& bonus = perk.GetModel()->perkStatistic;
    bonus = {FindAsset<StatisticSO>("experience"), Big(12)};
    EXPECT_EQ(Manager::CalculateShardExperience(), 56);
    bonus.percentageToMultiplierPerLevel = Big(1000);
    EXPECT_EQ(Manager::CalculateShardExperience(), 550);
}

// The wallet stays empty, so each upgrade fails; the campaign's progress and the lesson decide
// whether the failure raises OnResourceMissing and whether a video is available.
TEST_F(HeroGrowth, ShardsAreOfferedOnlyOnceTheMineIsOpen) {
    int offers = 0;
    GetWallet().OnResourceMissing.Add(GetWallet(), [&](ResourceConfigurationSO*) { ++offers; });
    PromoResourcesAdCooldownManager::ResetNotEnoughResourcesAdTries();
    Singleton<PromoResourcesAdCooldownManager>::get()->RefreshTimers();
    PlayOn(1.1);
    EXPECT_FALSE(Manager::UpgradeCharacter());
    EXPECT_EQ(offers, 0);
    EXPECT_FALSE(Manager::IsShardVideoAvailable());
    Player().maxGlobalLevelProgression.currentRound = 5;
    EXPECT_FALSE(Manager::UpgradeCharacter());
    EXPECT_EQ(offers, 1);
    EXPECT_TRUE(Manager::IsShardVideoAvailable());
    Forget("UpgradeCharacter");  // the lesson that explains shards
    EXPECT_FALSE(Manager::UpgradeCharacter());
    EXPECT_EQ(offers, 1);
    EXPECT_FALSE(Manager::IsShardVideoAvailable());
}

TEST_F(HeroGrowth, APromotionTakesBothPricesOrNeitherAndOnlyOnce) {
    PlayerInstance& hero = GetCurrentCharacter();
    Set({100, 0, 4, 0});
    const Manager::Promotion promotion = *Manager::FindNextPromotion(hero);
    ResourceConfigurationSO* manuals = promotion.manuals.GetModel();
    EXPECT_EQ(manuals->ID, "assault_manuals");
    AddResource(promotion.gold);
    // One manual short while the gold suffices: a call that took the gold before checking both
    // would fail below.
    AddResource({manuals, promotion.manuals.amountInteger - 1});
    EXPECT_FALSE(Manager::Promote(hero));
    EXPECT_TRUE(PlayerCanAfford(promotion.gold));

    AddResource({manuals, 1});
    const double attack = GetAttack();
    EXPECT_TRUE(Manager::Promote(hero));
    EXPECT_EQ(hero.GetPromotionCap(), 120);
    EXPECT_EQ(Owned(manuals), 0);
    EXPECT_EQ(GetOwned(kinds::gold).amountIdleNumber.ToDouble(), 0);
    EXPECT_GT(GetAttack(), attack);

    // With plenty of both, only the level can refuse: 100 is below the new cap of 120.
    AddResource({kinds::gold, Big(1e15)});
    AddResource({manuals, 1000});
    EXPECT_FALSE(Manager::Promote(hero)) << "the hero has not reached the next cap";
    Set({200, 0, 4, 5});
    EXPECT_FALSE(Manager::Promote(hero)) << "there is no sixth promotion";
}

// With done = 2 the hero stands at the cap of 140 and pays the third entry of both lists: 60 - 30
// leaves 30 gold and 6 - 3 leaves 3 manuals.
TEST_F(HeroGrowth, EachPromotionHasItsOwnPriceAndIsSavedWithIt) {
    DeviceInMemory device;
    PlayOn(0.1);
    LevelRulingSO& ruling = Shared<LevelRulingSO>();
    ruling.goldCostByPromos = {Big(10), Big(20), Big(30), Big(40), Big(50)};
    ruling.currencyCostByPromos = {1, 2, 3, 4, 5};
    ResourceConfigurationSO* manuals = GetCurrentCharacter().GetModel()->roleCharacter->promotionResource;
    for (int done = 0; done < 5; ++done) {
        GetWallet().ClearResources();
        AddResource({kinds::gold, Big(60)});
        AddResource({manuals, 6});
        Set({100 + 20 * done, 0, 4, done});
        // Dropping what was stored makes the later check depend on a save by the promotion itself.
        device.Forget();
        EXPECT_TRUE(Manager::Promote(GetCurrentCharacter()));
        EXPECT_TRUE(device.HoldsEverything());
        EXPECT_EQ(std::pair(Owned(kinds::gold), Owned(manuals)), std::pair(50.0 - 10 * done, 5.0 - done));
    }
}

// Level 104 is past the cap of 100, while 120 is exactly the cap after one promotion. Both
// promotions succeed, yet only one sum is told.
TEST_F(HeroGrowth, APromotionAnnouncesTheSumOfItsBonusesUnlessTheCapWasOvershot) {
    std::vector<std::string> told;
    OnOwnedEffectUnlocked().Add(GetWallet(), [&](const OwnedEffectCharacter*, IdleNumber percentage) {
        told.push_back(percentage.ToString());
    });
    AddResource({kinds::gold, Big(1e15)});
    AddResource({GetCurrentCharacter().GetModel()->roleCharacter->promotionResource, 1000});
    for (const Progress& progress : {Progress{104, 0, 4, 0}, {120, 0, 4, 1}}) {
        Set(progress);
        EXPECT_TRUE(Manager::Promote(GetCurrentCharacter()));
    }
    EXPECT_EQ(told, std::vector<std::string>{"36"});
}

TEST_F(HeroGrowth, TheHelmetSlotOpensWithTheMissionThatFillsIt) {
    const auto& slots = Player().gearPlayerConfiguration.slots;
    const auto listOpen = [&] {
        return std::vector{slots[0]->IsUnlocked, slots[1]->IsUnlocked, slots[2]->IsUnlocked};
    };
    Forget("SummonGears");
    slots[1]->IsUnlocked = false;
    PlayOn(0.5f);
    // The extra parentheses keep the macro from taking the commas in the braces for its own.
    EXPECT_EQ(listOpen(), (std::vector{true, false, false}));
    Player().questConfiguration.instances.front()->IsClaimed = true;
    PlayOn(0.5f);
    EXPECT_EQ(listOpen(), (std::vector{true, true, false}));
}

}  // namespace
