#include <filesystem>
#include <map>
#include <utility>

#include "ads/ads_manager.h"
#include "ads/promo_resources_ad_cooldown_manager.h"
#include "cards/chests/chest_earnings.h"
#include "engine/interface/controls.h"
#include "framework/server_session.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "liveops/resets/reset_steps.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/offers.h"
#include "liveops/shop/promo_system_manager.h"
#include "liveops/shop/purchase_granting.h"
#include "liveops/shop/purchase_queue.h"
#include "liveops/vip/vip_system_manager.h"
#include "main_mode.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "platform/files.h"
#include "platform/preferences.h"
#include "platform/services/stand_in.h"
#include "platform/wall_clock.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/characters/characters.h"
#include "records/liveops/double_speed.h"
#include "records/liveops/vip.h"
#include "records/onboarding/lessons.h"
#include "records/player/player_tracking.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/upgrades/research.h"
#include "upgrades/blessings/blessings_system_manager.h"
#include "upgrades/mastery/mastery_tree_manager.h"
#include "visuals/pictured_gear.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"

namespace {

struct ShopTest : MainModeTest {
    void SetUp() override {
        const std::string folder = testing::TempDir() + "shop_test";
        std::filesystem::remove_all(folder);
        OpenServices(folder);
        GetServerSession().networkTime = *DateTime::From({2026, 3, 15, 12, 0, 0});
        Create("Store", nullptr, [](Object& object) {
            object.Add<PurchaseQueue>();
            object.Add<TimeAccelerationManager>();
        });
        MainModeTest::SetUp();
        PassAllLessons();
    }

    static void PassAllLessons() {
        for (const auto& lesson : Player().funelInstancesList) lesson->funelPassed = true;
        GetLessonState().funnelState = false;
    }
    static const InAppPurchaseSO& Offer(const char* id) { return *FindAsset<InAppPurchaseSO>(id); }
    static bool Buy(const InAppPurchaseSO& offer) {
        const bool hasBegun = GetShop().Buy(offer);
        PayForProductOnScreen();
        PlayOn(0.2);
        CloseAllScreens();
        return hasBegun;
    }
};

TEST_F(ShopTest, EveryOfferGivesWhatItsContentSaysUpToItsLimit) {
    std::vector<InAppPurchaseSO*> all = AllAssets<InAppPurchaseSO>();
    std::ranges::reverse(all);  // buys the year without videos before their permanent removal
    double dollars = 0;
    for (const InAppPurchaseSO* offer : all) {
        SCOPED_TRACE(offer->ID);
        GetWallet().ClearResources();
        const int copies = CountCopies(), times = offer->buyLimit < 0 ? 3 : offer->buyLimit;
        for (int i = 0; i < times; ++i) EXPECT_TRUE(Buy(*offer));
        if (offer->buyLimit > 0) EXPECT_FALSE(Buy(*offer));
        EXPECT_EQ(GetOffer(*offer).totalTimesBuyed, times);

        std::map<ResourceConfigurationSO*, double> wanted;
        for (const Specification& line : offer->resourcesToGive)
            wanted[line.specificationResource] =
                line.specificationNumberInteger + line.specificationNumberIdleNumber.ToDouble();
        for (const RoleSO* role : AllAssets<RoleSO>())
            wanted[role->promotionResource] = offer->manualsOfEachRole;
        for (ResourceConfigurationSO* kind : AllAssets<ResourceConfigurationSO>()) {
            if (kind != kinds::gold.Get()) EXPECT_NEAR(Owned(kind), wanted[kind] * times, 0.01) << kind->ID;
        }
        if (offer->idleGoldMinutes > 0) {
            EXPECT_GT(Owned(kinds::gold), offer->idleGoldMinutes);
            const double idleGold = CalculateEarnings(static_cast<float>(offer->idleGoldMinutes)).ToDouble();
            EXPECT_NEAR(Owned(kinds::gold) / idleGold, times, 0.05);  // the fight drops some gold as well
        }
        EXPECT_EQ(CountCopies() - copies, (offer->cardsToSummon + offer->skillCopies) * times);
        for (const auto& hero : Player().charactersList) {
            if (hero->GetModel() == offer->characterToGive) EXPECT_TRUE(hero->IsUnlocked);
        }
        EXPECT_NE(std::exchange(Shared<FirstInAppPurchaseSO>().areRequisitesCompleted, false),
                  offer->IsFree());
        dollars += offer->priceInDollars * times;
        EXPECT_NEAR(GetVipExperience(), dollars * 50, 13);
    }
    EXPECT_TRUE(HasNoAds());
    EXPECT_TRUE(GetSeasonPass().playerHasPremium);
    EXPECT_TRUE(Shared<TimeAccelerationInstance>().permanentAcceleration);
    EXPECT_TRUE(BlessingsSystemManager::ListMenuBlessings().front()->autoBlessingActive);

    DailyReset();
    for (const InAppPurchaseSO* offer : all) {
        const bool staysSoldOut = offer->buyLimit > 0 && offer->purchaseType != IAPRenewalType::Daily;
        EXPECT_EQ(IsSoldOut(*offer), staysSoldOut) << offer->ID;
    }
}

TEST_F(ShopTest, APackPaysTheSameGoldEachTime) {
    Player().globalLevelProgression.currentRound = 2;  // from here on, the size of a wave is random
    const InAppPurchaseSO& pack = Offer("starter_pack");
    const double gold = CalculateEarnings(static_cast<float>(pack.idleGoldMinutes), 5).ToDouble();
    for (int time = 0; time < 8; ++time) {
        GetWallet().ClearResources();
        GiveOffer(pack);
        EXPECT_DOUBLE_EQ(Owned(kinds::gold), gold);
    }
}

TEST_F(ShopTest, AWeekRenewsItsOffersAndLeavesTheVipPoints) {
    const InAppPurchaseSO& offer = Offer("weekly_dungeon");
    for (int i = 0; i < offer.buyLimit; ++i) ASSERT_TRUE(Buy(offer));
    const int experience = GetVipExperience();
    EXPECT_GT(experience, 0);
    WeelkyReset();
    VIPSystemManager::CalculateVIP();
    EXPECT_EQ(GetVipExperience(), experience);
    for (int i = 0; i < offer.buyLimit; ++i) EXPECT_TRUE(Buy(offer));
    EXPECT_FALSE(Buy(offer));
}

TEST_F(ShopTest, APurchaseIsOwedAgainExactlyWhenItsSaveWasLost) {
    const InAppPurchaseSO& pack = Offer("gems_1");
    for (int i = 0; i < 3; ++i) Buy(pack);
    const int gems = pack.resourcesToGive.front().specificationNumberInteger;
    for (const int savedPurchases : {3, 2, 0}) {
        // The ledger has all three purchases, but the player's state may be from an earlier save.
        GetOffer(pack).timesBuyed = GetOffer(pack).totalTimesBuyed = savedPurchases;
        GetWallet().ClearResources();
        AddResource({kinds::gems, gems * savedPurchases});
        DeliverAllPurchasesAgain();
        DeliverAllPurchasesAgain();
        EXPECT_EQ(Owned(kinds::gems), gems * 3) << savedPurchases;
    }
}

TEST_F(ShopTest, GoodsWaitUntilTheirLineOfTheLedgerIsOnTheDisk) {
    preferences::Open(testing::TempDir() + "shop_test/preferences.json");
    GetWallet().ClearResources();
    GetShop().Buy(Offer("gems_1"));
    PayForProductOnScreen();
    FailFileStep(1);
    PlayOn(0.2);
    EXPECT_EQ(Owned(kinds::gems), 0);
    EXPECT_FALSE(GetShop().Buy(Offer("gems_2")));
    PlayOn(11);
    EXPECT_EQ(Owned(kinds::gems), Offer("gems_1").resourcesToGive.front().specificationNumberInteger);
    preferences::Open("");
}

TEST_F(ShopTest, APassThatArrivesAfterItsSeasonIsKeptUntilOneRuns) {
    const InAppPurchaseSO& pass = Offer("season_pass");
    const std::string july = "07/01/2125 00:00:00", august = "08/01/2125 00:00:00";
    SetRemoteValues(R"({"SeasonPass_LimitDate": ")" + august + R"("})");
    std::string& end = GetSeasonPass().seasonPassLimitDate;
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"the next one begins", [] { GetPassManager().CheckForReset(); }},
        {"the clock goes back", [&] { end = july; }},
    };
    for (const auto& [what, bringSeason] : cases) {
        end = july;
        GetSeasonPass().playerHasPremium = false;
        GetOffer(pass).Reset();
        GetShop().Buy(pass);
        PayForProductOnScreen();
        end = TarselDateTimeParser::DateTimeUtcNow().WriteText();
        PlayOn(0.2);
        EXPECT_FALSE(GetSeasonPass().playerHasPremium) << what;
        EXPECT_FALSE(Buy(pass)) << what;
        EXPECT_TRUE(Buy(Offer("gems_1"))) << what;

        bringSeason();
        EXPECT_FALSE(GetShop().Buy(pass)) << what;
        EXPECT_TRUE(GetSeasonPass().playerHasPremium) << what;
    }
}

TEST_F(ShopTest, ThePassPaysCardsInPlaceOfAHeroWhomThePlayerHas) {
    auto& pass = *Singleton<SeasonPassManager>::get();
    AddResource({kinds::seasonTokens, SeasonPassManager::tokensPerLevel});
    const SeasonPassRewardSO& prize = *pass.FindReward(PassTrack::Premium, 1)->GetModel();
    for (const int cards : {0, prize.summonQuantity}) {
        const int copies = CountCopies();
        pass.FindReward(PassTrack::Premium, 1)->ResetReward();
        pass.ActivatePremiumPass();
        pass.ClaimReward(PassTrack::Premium, 1);
        EXPECT_EQ(CountCopies() - copies, cards);
    }
}

TEST_F(ShopTest, PurchasesThatTheGameDoesNotKnowStayUnconfirmed) {
    Buy(Offer("gems_1"));
    FindAsset<InAppPurchaseSO>("gems_1")->idPurchase = "renamed";
    const std::string confirmation = GetServiceNotes().back();
    const auto confirmations = std::ranges::count(GetServiceNotes(), confirmation);
    DeliverAllPurchasesAgain();
    PlayOn(0.2);
    EXPECT_EQ(std::ranges::count(GetServiceNotes(), confirmation), confirmations);
    EXPECT_TRUE(Buy(Offer("gems_2")));
}

TEST_F(ShopTest, LostPreferencesDoNotLengthenTheYearWithoutVideos) {
    Buy(Offer("yearly_no_ads"));
    DateTime& end = Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime;
    const DateTime soon = end = TarselDateTimeParser::DateTimeUtcNow() + 1000;
    preferences::DeleteAll();
    CheckEntitlements();
    EXPECT_TRUE(HasNoAds());
    EXPECT_EQ(end, soon);

    Buy(Offer("no_ads"));
    end = soon - 2000;
    CheckEntitlements();
    EXPECT_TRUE(HasNoAds()) << "the player has removed videos for good";
}

TEST_F(ShopTest, TheYearWithoutVideosIsNotSoldAfterTheirPermanentRemoval) {
    Buy(Offer("no_ads"));
    EXPECT_FALSE(Buy(Offer("yearly_no_ads")));
}

TEST_F(ShopTest, AYearThatIsOverCanBeBoughtAgain) {
    Buy(Offer("yearly_no_ads"));
    GetServerSession().networkTime.seconds += 367 * DateTime::secondsPerDay;
    CheckEntitlements();
    EXPECT_FALSE(HasNoAds());
    EXPECT_TRUE(Buy(Offer("yearly_no_ads")));
    EXPECT_TRUE(HasNoAds());
}

// Only the products' kinds are checked: unlike a real store, the test store sells everything again.
TEST_F(ShopTest, TheStoreIsToldWhatItMaySellAgain) {
    using Kind = StoreProduct::Kind;
    std::map<std::string, Kind> kindOf;
    for (const StoreProduct& product : ListProducts()) kindOf[product.id] = product.kind;
    EXPECT_EQ(kindOf.at("gems_1"), Kind::Consumable);
    EXPECT_EQ(kindOf.at("no_ads"), Kind::NonConsumable);
    EXPECT_EQ(kindOf.at("yearly_no_ads"), Kind::Subscription);
    EXPECT_EQ(kindOf.at("season_pass"), Kind::Subscription);
}

TEST_F(ShopTest, RestoringWhatThePlayerHasIsNotCountedAsMoneySpent) {
    Buy(Offer("permanent_speed"));
    RestorePurchases();
    PlayOn(0.2);
    EXPECT_EQ(GetVipExperience(), 500);
}

TEST_F(ShopTest, APurchaseThatFillsAStockEndsItsRecharge) {
    auto& recharge = Create("Pickaxes", nullptr).Add<RechargePickaxesManager>();
    GetWallet().ClearResources();
    recharge.StartRecharging();
    ASSERT_TRUE(recharge.IsRecharging());
    Buy(Offer("weekly_mine"));
    EXPECT_FALSE(recharge.IsRecharging());
}

TEST_F(ShopTest, ThePassIsRestoredOnlyWithinItsSeason) {
    const InAppPurchaseSO& pass = Offer("season_pass");
    const auto july = *DateTime::From({2125, 7, 20}), august = *DateTime::From({2125, 8, 3});
    const DateTime unknown;
    GetServerSession().networkTime = july;
    GetSeasonPass().seasonPassLimitDate = "08/01/2125 00:00:00";
    GetShop().Buy(pass);
    UseWallClock([&] { return july.ToUnixMilliseconds(); });
    PayForProductOnScreen();
    UseWallClock({});
    PlayOn(0.2);
    const struct {
        DateTime began, now;
        const char* end;
        bool isRestored;
    } cases[] = {{july - 1, july, "08/01/2125 00:00:00", true},
                 {july - 1, august, "12/01/2125 00:00:00", true},  // the season was prolonged
                 {august - 1, august, "08/15/2125 00:00:00", false},
                 {august - 1, july, "08/29/2125 00:00:00", false},  // the clock was set back
                 {august - 1, july, "08/01/2125 00:00:00", true},   // the clock had been ahead
                 // Without knowing when the season began, the game can only guess.
                 {unknown, july, "12/01/2125 00:00:00", true},
                 {unknown, august, "09/25/2125 00:00:00", true},
                 {unknown, august, "09/26/2125 00:00:00", false}};
    for (const auto& [began, now, end, isRestored] : cases) {
        GetServerSession().networkTime = now;
        GetSeasonPass().began = began;
        GetSeasonPass().seasonPassLimitDate = end;
        GetSeasonPass().playerHasPremium = false;
        GetOffer(pass).Reset();
        RestorePurchases();
        PlayOn(0.2);
        EXPECT_EQ(GetSeasonPass().playerHasPremium, isRestored)
            << "begun " << began.WriteText() << ", now " << now.WriteText() << ", until " << end;
    }
}

TEST_F(ShopTest, ResearchDaysAndLocksChangeWhatIsOffered) {
    EXPECT_FALSE(IsOnOffer(Offer("pack_orion")) || IsOnOffer(Offer("daily_world_boss")));
    EXPECT_FALSE(IsOnOffer(Offer("weekly_dungeon"))) << "the dungeons for these keys are still locked";
    Player().maxGlobalLevelProgression.currentRound = 10;
    EXPECT_TRUE(IsOnOffer(Offer("pack_orion")) && IsOnOffer(Offer("daily_world_boss")));
    EXPECT_TRUE(IsOnOffer(Offer("weekly_dungeon")));
    SetRemoteValues(R"({"CharacterPack": false})");
    EXPECT_FALSE(IsOnOffer(Offer("pack_orion")));

    const InAppPurchaseSO& crate = Offer("weekly_mine");
    EXPECT_NEAR(ListResources(crate).front().amountIdleNumber.ToDouble(),
                crate.resourcesToGive.front().specificationNumberIdleNumber.ToDouble(), 1);
    for (const auto& research : Player().researchInstances)
        research->levelResearch = research->GetModel()->maxResearchLevel;
    EXPECT_NEAR(ListResources(crate).front().amountIdleNumber.ToDouble(),
                crate.enlargedResource.specificationNumberIdleNumber.ToDouble(), 1);

    for (const int days : {6, 7}) {
        Shared<PlayerTrackingDataInstance>().totalDaysEntered = days;
        EXPECT_EQ(IsOnOffer(Offer("starter_pack")), days < 7);
    }
}

TEST_F(ShopTest, TheOfferOfThePassLeadsToTheRecommendation) {
    std::string heard;
    Tracked listener;
    GetPromotions().ShowPromoSeasonPassClosed.Add(listener, [&] { heard += "pass "; });
    GetPromotions().ShowPromoRecomendationClosed.Add(listener, [&] { heard += "packs "; });
    Singleton<SeasonPassManager>::get()->ShowSeasonPassPromo();
    GetPromotions().CloseView();
    EXPECT_TRUE(PromoSystemManager::ShowingPromo());
    GetPromotions().CloseView();
    EXPECT_EQ(heard, "pass packs ");

    GetLessonState().funnelState = true;
    GetWallet().OnResourceMissing.Raise(kinds::gems);
    EXPECT_FALSE(PromoSystemManager::ShowingPromo());
}

TEST_F(ShopTest, TheRecommendationGoesOnToTheNextHeroBelowTheThanks) {
    Player().maxGlobalLevelProgression.currentRound = 10;
    GetPromotions().ShowPromoRecomendation();
    PlayOn(0.5);
    EXPECT_EQ(PressControl("Promotion/pack_orion/Buy"), "");
    PlayOn(0.1);
    PayForProductOnScreen();
    PlayOn(0.5);
    EXPECT_TRUE(FindShown("Promotion/pack_grim"));
    EXPECT_EQ(ListOpenWindows().back(), GetWindow("Rewards obtained"));
}

TEST_F(ShopTest, WithEveryHeroOwnedThereIsNothingLeftToChoose) {
    Player().maxGlobalLevelProgression.currentRound = 10;
    Buy(Offer("pack_grim"));
    OpenScreen("Shop", "Special");
    PlayOn(0.5);
    EXPECT_TRUE(FindShown("pack_orion/Choose"));
    GetShop().Buy(Offer("pack_orion"));
    PayForProductOnScreen();
    PlayOn(0.5);
    EXPECT_TRUE(FindShown("pack_orion/Sold out"));
    EXPECT_FALSE(FindShown("pack_orion/Choose"));
}

TEST_F(ShopTest, HeroesOnOfferComeWithoutWeapons) {
    OpenScreen("Shop", "Special");
    OpenScreen("Hero packs");
    PlayOn(0.1);
    const std::vector<PicturedGear*> heroes = FindAll<PicturedGear>();
    EXPECT_GT(heroes.size(), 2u);
    for (const PicturedGear* hero : heroes) EXPECT_EQ(hero->weapon, nullptr);
}

TEST_F(ShopTest, FilmMarksShowWhereAVideoWouldHelp) {
    DailyReset();
    PlayOn(1.5);
    const auto& summons = *FindAsset<ShopSectionSO>("gear");
    const int big = summons.bigSummonCost.specificationNumberInteger;
    const int little = summons.littleSummonCost.specificationNumberInteger;
    const int reset = FindAsset<MasteryTreeSO>("Mastery")->resetPerksCost;
    const std::pair<int, std::string> cases[] = {
        {big, ""}, {big - 1, "B"}, {little - 1, "BL"}, {reset - 1, "BLM"}};
    const auto listMarks = [] {
        PlayOn(0.3);
        return std::string(IsBadgeOn("Gems video/Big summon") ? "B" : "") +
               (IsBadgeOn("Gems video/Little summon") ? "L" : "") +
               (IsBadgeOn("Gems video/Mastery") ? "M" : "") + (IsBadgeOn("Gems video/Research") ? "R" : "");
    };
    for (const auto& [gems, marks] : cases) {
        GetWallet().ClearResources();
        AddResource({kinds::gems, gems});
        EXPECT_EQ(listMarks(), marks) << gems;
    }
    Singleton<PromoResourcesAdCooldownManager>::get()->UseTry(kinds::gems);
    EXPECT_EQ(listMarks(), "");
}

}  // namespace
