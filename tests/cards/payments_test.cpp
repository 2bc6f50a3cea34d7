// Tests what the features about cards pay.

#include <tuple>

#include "ads/ads_manager.h"
#include "cards/card_presses.h"
#include "cards/chests/chest_earnings.h"
#include "cards/chests/chest_manager.h"
#include "cards/chests/flying_chest_manager.h"
#include "cards/summons/shop_manager.h"
#include "device_in_memory.h"
#include "framework/game_speed.h"
#include "framework/server_session.h"
#include "main_mode.h"
#include "platform/preferences.h"
#include "platform/services/stand_in.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/cards/summons.h"
#include "records/player/resource_kinds.h"

namespace {

ShopSectionInstance& Gear() { return *FindShopSection("gear"); }

void CatchChest(FlyingChestType type) {
    auto& sky = *Singleton<FlyingChestManager>::get();
    if (!sky.ChestIsFlying()) sky.Spawn(type);
    sky.TakeForVideo();
}

// Everything that the rows below need is open. The fight is stopped, so that it pays no gold.
struct PaymentsTest : MainModeTest {
    void SetUp() override {
        GetServerSession().networkTime = *DateTime::From({2026, 3, 15});
        MainModeTest::SetUp();
        Singleton<TarselTimeStopper>::get()->StopGameMotion();
        Create("Videos", nullptr, [](Object& object) { object.Add<AdsManager>(); });
        preferences::SetInt("NoAds", 1);
        Reach(9, 1);
        Gear().isUnlocked = true;
        Gear().dailyAdTries = 1;
        for (const auto& card : GetPlayerCards(CardKind::Gear)) card->Level->currentAmount = 2;
        PlayOn(1.1);
    }
    void TearDown() override {
        MainModeTest::TearDown();
        GetServerSession() = {};
    }
};

TEST_F(PaymentsTest, RewardsForAVideoArePaidOnceAndOnlyAfterIt) {
    const ChestContents& bonus = Singleton<ChestManager>::get()->GetBonusContents();
    const FlyingChestSO& flying = *FindAsset<FlyingChestSO>("flying_chest");
    int bonusCards = 0;
    for (const auto& card : bonus.cards) bonusCards += card->Level->currentAmount;
    const struct {
        const char* what;
        void (*ask)();
        int gems, cards;
        double gold;
    } cases[] = {
        {"the bonus chest", [] { Singleton<ChestManager>::get()->TakeBonusForVideo(); }, 0, bonusCards,
         bonus.gold.ToDouble()},
        {"a flying chest of gems", [] { CatchChest(FlyingChestType::gem); }, flying.gemReward, 0, 0},
        {"a flying chest of gold", [] { CatchChest(FlyingChestType::gold); }, 0, 0,
         CalculateEarnings(flying.rewardInMinutes).ToWhole().ToDouble()},
        {"a free summon", [] { Singleton<ShopManager>::get()->SummonForVideo(Gear()); }, 0, 11, 0},
    };
    for (const auto& [what, ask, gems, cards, gold] : cases) {
        for (const auto& [hasVideo, times] : {std::pair(0, 0), {1, 1}, {1, 0}}) {
            TellService({"videos", hasVideo ? "works" : "fails"});
            preferences::SetInt("NoAds", hasVideo);
            GetWallet().ClearResources();
            const int copies = CountCopies();
            ask();
            PlayOn(0.1);
            EXPECT_EQ(std::tuple(Owned(kinds::gems), CountCopies() - copies, Owned(kinds::gold)),
                      std::tuple(gems * times, cards * times, gold * times))
                << what << (hasVideo ? "" : ", without a video");
        }
        Singleton<FlyingChestManager>::get()->MoveOut();
        PlayOn(1.5);
    }
}

TEST_F(PaymentsTest, ASummonForAVideoMayAlsoCostGems) {
    Gear().GetModel()->adSummonCost.specificationNumberInteger = 40;
    GetWallet().ClearResources();
    const int copies = CountCopies();
    for (const auto& [given, left, cards] : {std::tuple(39, 39, 0), {1, 0, 11}}) {
        AddResource({kinds::gems, given});
        Singleton<ShopManager>::get()->SummonForVideo(Gear());
        PlayOn(0.1);
        EXPECT_EQ(std::tuple(Owned(kinds::gems), CountCopies() - copies), std::tuple(left, cards));
    }
}

TEST_F(PaymentsTest, EachPaymentIsSavedTogetherWithWhatItBrings) {
    // Remove what counts watched videos: it would change the records after the payment was saved.
    Destroy(Singleton<AdsWatchedAwayFromLandingUpdaterAction>::get()->GetObject());
    DeviceInMemory device;
    PlayOn(0.1);
    const std::pair<const char*, void (*)()> cases[] = {
        {"one card", [] { PressUpgrade(GetPlayerCards(CardKind::Gear).front()); }},
        {"all cards", [] { PressUpgradeAll(GetPlayerCards(CardKind::Gear)); }},
        {"a summon",
         [] {
             AddResource(ResourceAmount(Gear().GetModel()->littleSummonCost));
             Singleton<ShopManager>::get()->Summon(Gear(), SummonKind::Little);
         }},
        {"the idle chest",
         [] {
             GetPlayerData()->currentChest->oldDate = TarselDateTimeParser::DateTimeUtcNow() - 3600;
             Singleton<ChestManager>::get()->OpenChest();
         }},
        {"the bonus chest", [] { Singleton<ChestManager>::get()->TakeBonusForVideo(); }},
        {"a flying chest", [] { CatchChest(FlyingChestType::gem); }},
    };
    for (const auto& [what, act] : cases) {
        device.Forget();
        act();
        for (int frame = 0; frame < 10 && !device.HoldsEverything(); ++frame) StepFrame(0.001f);
        EXPECT_TRUE(device.HoldsEverything()) << what;
    }
}

}  // namespace
