#include "records/cards/summons.h"

#include <cmath>
#include <map>
#include <set>

#include "cards/summons/results_window.h"
#include "cards/summons/reward_summons.h"
#include "cards/summons/shop_manager.h"
#include "engine/interface/controls.h"
#include "engine/random.h"
#include "main_mode.h"
#include "player/resources_manager.h"
#include "records/cards/card_operations.h"
#include "records/player/resource_kinds.h"
#include "savecodec/optimized_persistence_manager.h"
#include "widgets/card_view.h"

namespace {

struct SummonsTest : MainModeTest {
    static ShopSectionInstance& Gear() { return *FindShopSection("gear"); }
    static void SendOdds(const char* rows) { OptimizedPersistenceManager::ImportSummonProbabilities(rows); }
    static std::map<int, int> CountTiers(const Cards& cards) {
        std::map<int, int> counts;
        for (const auto& card : cards) ++counts[card->Tier()];
        return counts;
    }
};

TEST_F(SummonsTest, ManyDrawsHoldToTheOddsThatAreShown) {
    SendOdds("1~100~0~0~0~0~0~0~|2~43.02~25.47~15.08~8.92~5.28~2.23~0~|*");
    Gear().levelAttributeInstance->currentLevel = 7;  // beyond the table, so its last row counts
    SeedRandom(5);
    constexpr int draws = 40000;
    std::map<int, int> counts = CountTiers(Gear().GenerateTargetSummonCards(draws));

    const double table[] = {43.02, 25.47, 15.08, 8.92, 5.28, 2.23, 0};
    const RarityOdds shown = Gear().GetModel()->GetChances(7);
    for (int i = 0; i < 7; ++i) {
        const double share = table[i] / 100, deviation = std::sqrt(draws * share * (1 - share));
        EXPECT_NEAR(counts[i + 1], draws * share, 4 * deviation) << "tier " << i + 1;
        EXPECT_NEAR(shown[i].targetRarityPercentage, table[i], 1e-4);
    }
}

TEST_F(SummonsTest, BadOddsStillGiveCardsAndAreShownAsTheyAreDrawn) {
    const std::pair<const char*, int> cases[] = {
        {"", RaritySO::Common},                        // no odds at all
        {"1~0~0~0~0~0~0~0~|*", RaritySO::Common},      // all odds are 0
        {"1~0.005~0~30~0~0~0~-4~|*", RaritySO::Rare},  // a tiny share, a negative one, and not 100 % in all
        {"1~0~0~0~0~0~0~100~|*", RaritySO::Mythic},    // a rarity without cards
        {"4~0~100~0~0~0~0~0~|*", RaritySO::Common},    // no row for the level
    };
    for (const auto& [rows, tier] : cases) {
        SendOdds(rows);
        EXPECT_EQ(CountTiers(Gear().GenerateTargetSummonCards(200)), (std::map<int, int>{{tier, 200}}))
            << rows;
        EXPECT_EQ(Gear().GetModel()->GetChances(1)[tier - 1].targetRarityPercentage, 100) << rows;
    }
}

TEST_F(SummonsTest, EverySectionCanGiveEveryCardThatItPromises) {
    for (const auto& section : GetShopSections()) {
        const ShopSectionSO& model = *section->GetModel();
        const CardModels models = model.summonObjects.GetModels();
        for (const RaritySO* rarity : AllAssets<RaritySO>()) {
            if (rarity->tierRarity == RaritySO::Unique) continue;
            const CardModels candidates = GetCandidates(models, rarity);
            EXPECT_GE(candidates.size(), 3u) << model.ID << " " << rarity->ID;
            std::set<ICardModel*> drawn;
            for (int i = 0; i < 300; ++i) drawn.insert(GetRandomObjectOfType(models, rarity)->Model());
            EXPECT_EQ(drawn.size(), candidates.size());
            for (ICardModel* card : drawn) {
                EXPECT_EQ(card->rarity, rarity);
                EXPECT_EQ(FindShopSection(*card), section.get());
            }
        }
    }
}

TEST_F(SummonsTest, PointsOfAllSummonsBuyTheGuaranteedCard) {
    ShopSectionInstance& gear = Gear();
    gear.pityAccumulated = 988;
    gear.Summon(SummonKind::Little);
    EXPECT_TRUE(gear.Summon(SummonKind::Pity).empty());
    EXPECT_EQ(gear.pityAccumulated, 999);

    gear.levelAttributeInstance->currentLevel = 6;
    gear.Summon(SummonKind::Big);
    EXPECT_EQ(CountTiers(gear.Summon(SummonKind::Pity)), (std::map<int, int>{{RaritySO::Epic, 1}}));
    EXPECT_EQ(gear.pityAccumulated, 34);
    EXPECT_EQ(gear.levelAttributeInstance->currentAmount, 46);  // the guaranteed card does not count
}

TEST_F(SummonsTest, VideosBringMoreCardsEachTimeAndTheLastOfADayNeedsNoRest) {
    ShopSectionInstance& gear = Gear();
    gear.adSummonTarget = 34;
    gear.dailyAdTries = 2;
    EXPECT_EQ(gear.Summon(SummonKind::Ad).size(), 34u);
    EXPECT_TRUE(gear.isOnCooldown);
    // As if the clock had been ahead.
    gear.disabledTimeLimit = gear.disabledTimeLimit + DateTime::secondsPerDay;
    PlayOn(2, 0.05f);
    EXPECT_EQ(gear.disabledTimeLimit - TarselDateTimeParser::DateTimeUtcNow(), 600);
    EXPECT_EQ(gear.Summon(SummonKind::Ad).size(), 35u);
    EXPECT_FALSE(gear.isOnCooldown);
    EXPECT_EQ(gear.adSummonTarget, 35);
    EXPECT_EQ(gear.dailyAdTries, 0);

    SetRemoteValues(R"({"ShopTags_Ads": 3, "ShopGearSkillCompanion_Ads": 5})");
    EXPECT_EQ(gear.GetModel()->GetDailyAdTries(), 5);
    EXPECT_EQ(FindShopSection("tags")->GetModel()->GetDailyAdTries(), 3);
}

TEST_F(SummonsTest, NothingIsTakenForASummonThatDoesNotHappen) {
    ShopManager& shop = *Singleton<ShopManager>::get();
    GetWallet().ClearResources();
    const ResourceAmount price(Gear().GetModel()->littleSummonCost);
    AddResource(price);
    Gear().isUnlocked = false;
    EXPECT_FALSE(shop.Summon(Gear(), SummonKind::Little)) << "locked";
    Gear().isUnlocked = true;
    EXPECT_FALSE(shop.Summon(Gear(), SummonKind::Big));
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, price.amountInteger);
    EXPECT_EQ(Gear().pityAccumulated, 0);
    EXPECT_TRUE(shop.Summon(Gear(), SummonKind::Little));
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, 0);
}

TEST_F(SummonsTest, ASectionOpensWithItsLock) {
    const ShopSectionInstance& tags = *FindShopSection("tags");
    EXPECT_FALSE(tags.isUnlocked);
    Reach(9, 1);
    PlayOn(1.1);
    EXPECT_TRUE(tags.isUnlocked);
}

TEST_F(SummonsTest, TheGuaranteedCardCountsAsABigSummon) {
    ShopManager& shop = *Singleton<ShopManager>::get();
    int bigSummons = 0;
    OnSummonBig().Add(shop, [&](ShopSectionInstance&) { ++bigSummons; });
    Gear().isUnlocked = true;
    Gear().pityAccumulated = 1000;
    EXPECT_TRUE(shop.Summon(Gear(), SummonKind::Pity));
    EXPECT_FALSE(shop.Summon(Gear(), SummonKind::Pity));
    EXPECT_EQ(bigSummons, 1);
}

TEST_F(SummonsTest, CardsAreDealtQuicklyAndOnlyANewEpicOrBetterHoldsThemUp) {
    const CardModels models = Gear().GetModel()->summonObjects.GetModels();
    const auto draw = [&](const char* rarity, int index) {
        return GetCandidates(models, FindAsset<RaritySO>(rarity))[index]->GetNewCard();
    };
    Gear().isUnlocked = true;
    const Cards commons(33, draw("common", 0));
    const struct {
        const char* story;
        Cards lastTwo;
        double seconds;
        double frames = 100;  // a second
    } cases[] = {{"new, but no Epic", {draw("rare", 0), draw("rare", 1)}, 0.85},
                 {"on a phone", {draw("rare", 0), draw("rare", 1)}, 0.85, 30},
                 {"on a fast display", {draw("rare", 0), draw("rare", 1)}, 0.85, 240},
                 {"two new ones", {draw("epic", 0), draw("legendary", 0)}, 2.05},
                 {"known since the last time", {draw("epic", 0), draw("legendary", 0)}, 0.85},
                 {"twice the same", {draw("epic", 1), draw("epic", 1)}, 0.85}};
    for (const auto& [story, lastTwo, seconds, frames] : cases) {
        Cards cards = commons;
        cards.insert(cards.end(), lastTwo.begin(), lastTwo.end());
        Player().AddCard(cards);
        ShowSummonResults(cards, Gear());
        double waited = 0;
        for (; waited < 5 && FindObstacle("Results/Summon little") != ""; waited += 1 / frames) {
            StepFrame(static_cast<float>(1 / frames));
            for (const CardView* card : FindAll<CardView>())
                EXPECT_LT(card->GetObject().scale.x, 1.5f) << "the card covers its neighbours";
        }
        EXPECT_NEAR(waited, seconds, 0.05) << story;
    }
}

TEST_F(SummonsTest, RewardsComeFromTheSectionsNamedAndLeaveThemAsTheyWere) {
    SeedRandom(3);
    ShopSectionSO *skills = FindShopSection("skills")->GetModel(), *gear = Gear().GetModel();
    const Cards cards = DrawRandomCards(3000, {skills, gear, skills});
    EXPECT_NEAR(std::ranges::count(cards, CardKind::Skill, &ICard::Kind), 2000, 100);
    EXPECT_EQ(std::ranges::count(cards, CardKind::Companion, &ICard::Kind), 0);
    EXPECT_EQ(Gear().pityAccumulated, 0);

    int manuals = 0;
    for (const ResourceAmount& paid : SummonRandomPromotionCurrency(40))
        manuals += GetOwned(paid.GetModel()).amountInteger;
    EXPECT_EQ(manuals, 40);
}

}  // namespace
