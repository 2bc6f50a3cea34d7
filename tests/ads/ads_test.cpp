#include <gmock/gmock.h>

#include <algorithm>

#include "ads/ads_manager.h"
#include "ads/promo_resources_ad_cooldown_manager.h"
#include "main_mode.h"
#include "platform/preferences.h"
#include "platform/services/analytics.h"
#include "platform/services/stand_in.h"
#include "records/liveops/shop.h"
#include "records/player/player_tracking.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"

namespace {

struct AdsTest : MainModeTest {
    void SetUp() override {
        MainModeTest::SetUp();
        TellService({"videos", "works"});
        Create("Videos", nullptr, BuildVideos);
        PlayOn(2);
    }

    void Ask(const Tracked& owner, const std::string& name) {
        WatchVideo(
            owner, {"Test_Ad", "ADS:TEST"}, [this, name] { heard += name + " paid;"; },
            [this, name](NoReward why) {
                heard += name + (why == NoReward::Closed ? " closed;" : " not loaded;");
            });
    }

    Tracked asker;
    std::string heard;
};

TEST_F(AdsTest, EachEndOfAVideoIsReportedOnce) {
    const std::pair<const char*, const char*> cases[] = {{"works", "a paid;"},
                                                         {"cancels", "a closed;"},
                                                         {"late", "a closed;a paid;"},
                                                         {"fails", "a not loaded;"}};
    for (const auto& [mood, expected] : cases) {
        heard.clear();
        LoadVideo();
        PlayOn(1);
        TellService({"videos", mood});
        Ask(asker, "a");
        PlayOn(10);
        EXPECT_EQ(heard, expected) << mood;
    }
}

TEST_F(AdsTest, OnlyTheLastRequestIsPaidAndOnlyWhileItsOwnerLives) {
    for (const int noAds : {0, 1}) {
        preferences::SetInt("NoAds", noAds);
        heard.clear();
        Ask(asker, "a");
        Ask(asker, "b");
        PlayOn(10);
        Ask(Tracked(), "gone");
        PlayOn(10);
        EXPECT_EQ(heard, "a closed;b paid;") << noAds;
    }
}

TEST_F(AdsTest, OnlyARealVideoIsReportedToTheServices) {
    const auto countNotes = [](std::string_view words) {
        return std::ranges::count_if(GetServiceNotes(), [&](const std::string& note) {
            return note.find(words) != std::string::npos;
        });
    };
    StartAnalytics();
    const auto requests = countNotes("ADS:TEST"), revenues = countNotes("placement=Test_Ad");
    for (const int noAds : {0, 1, 1}) {
        preferences::SetInt("NoAds", noAds);
        Ask(asker, "a");
        PlayOn(10);
    }
    EXPECT_EQ(countNotes("ADS:TEST"), requests + 1);
    EXPECT_EQ(countNotes("placement=Test_Ad"), revenues + 1);
    const auto& tracked = Shared<PlayerTrackingDataInstance>();
    EXPECT_EQ(std::tie(tracked.videosAds, tracked.videosAdsViewed, tracked.videosAdsSkipped),
              std::tuple(3, 1, 2));
}

TEST_F(AdsTest, ALateRewardIsPaidEvenAfterTheNextRequest) {
    struct Case {
        const char* mood;
        bool closesSecond;
        const char* expected;
    };
    for (const auto& [mood, closesSecond, expected] : {Case{"works", false, "a closed;a paid;b paid;"},
                                                       {"works", true, "a closed;b closed;a paid;"},
                                                       {"cancels", false, "a closed;a paid;b closed;"},
                                                       {"late", false, "a closed;a paid;b closed;b paid;"},
                                                       {"fails", false, "a closed;b not loaded;a paid;"}}) {
        heard.clear();
        TellService({"videos", "late"});
        LoadVideo();
        PlayOn(1);
        Ask(asker, "a");
        LoadVideo();
        PlayOn(videoSeconds + 0.5);
        TellService({"videos", mood});
        Ask(asker, "b");
        if (closesSecond) CloseVideoEarly();
        PlayOn(10);
        EXPECT_EQ(heard, expected) << mood;
    }
}

TEST_F(AdsTest, VideosOfOtherModesAreCountedWhenTheMainScreenIsBack) {
    int counted = 0;
    AdsManager::OnVideoCounted().Add(asker, [&] { ++counted; });
    preferences::SetInt("NoAds", 1);
    Destroy(Singleton<AdsWatchedAwayFromLandingUpdaterAction>::get()->GetObject());
    for (int video = 0; video < 3; ++video) {
        Ask(asker, "a");
        PlayOn(0.1);
    }
    EXPECT_EQ(counted, 0);
    for (int start = 0; start < 2; ++start) {
        BuildVideoOffers();
        PlayOn(0.1);
        EXPECT_EQ(counted, 3);
    }
}

TEST_F(AdsTest, AnOfferRestsAfterEachVideoAndEndsWithItsTries) {
    auto& offers = *Singleton<PromoResourcesAdCooldownManager>::get();
    Shared<PromoResourcesAdSO>().gemsAdBaseCooldown = 10;
    PromoResourcesAdCooldownManager::ResetNotEnoughResourcesAdTries();
    offers.RefreshTimers();
    PlayOn(1.1);
    EXPECT_FALSE(offers.IsAdAvailable(kinds::gold));

    int ended = 0;
    offers.OnTimerEnded.Add(asker, [&] { ++ended; });
    for (const bool isTryLeft : {true, false}) {
        EXPECT_TRUE(offers.IsAdAvailable(kinds::gems));
        offers.UseTry(kinds::gems);
        offers.RefreshTimers();
        PlayOn(9.5);
        EXPECT_FALSE(offers.IsAdAvailable(kinds::gems));
        EXPECT_TRUE(offers.IsAdAvailable(kinds::pickaxes));
        PlayOn(1);
        EXPECT_EQ(offers.IsAdAvailable(kinds::gems), isTryLeft);
    }
    EXPECT_EQ(ended, 2);
}

TEST_F(AdsTest, EachResourceHasItsOwnTriesAndRest) {
    SetRemoteValues(R"({"GemsNER_Ads": 1, "PickaxesNER_Ads": 2, "ExpShardsNER_Ads": 3, "EnergyNER_Ads": 4})");
    PromoResourcesAdCooldownManager::ResetNotEnoughResourcesAdTries();
    auto& record = Shared<PromoResourcesAdSO>();
    record.gemsAdBaseCooldown = 10;
    record.pickaxesAdBaseCooldown = 20;
    record.experienceShardsAdBaseCooldown = 30;
    record.energyAdBaseCooldown = 40;
    for (const kinds::Kind* kind : {&kinds::gems, &kinds::pickaxes, &kinds::shards, &kinds::energy})
        Singleton<PromoResourcesAdCooldownManager>::get()->UseTry(*kind);
    EXPECT_THAT((std::vector{record.gemsAdTries, record.pickaxesAdTries, record.experienceShardsAdTries,
                             record.energyAdTries}),
                testing::ElementsAre(0, 1, 2, 3));
    const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    EXPECT_THAT((std::vector{record.gemsAdDateTime - now, record.pickaxesAdDateTime - now,
                             record.experienceAdDateTime - now, record.energyAdDateTime - now}),
                testing::ElementsAre(10, 20, 30, 40));
}

}  // namespace
