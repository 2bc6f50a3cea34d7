#include <algorithm>

#include "device_in_memory.h"
#include "engine/interface/controls.h"
#include "engine/random.h"
#include "framework/server_session.h"
#include "liveops/roulette/roulette_manager.h"
#include "main_mode.h"
#include "records/player/resource_kinds.h"
#include "rewards/reward.h"
#include "widgets/simple_panel.h"

namespace {

struct RouletteTest : MainModeTest {
    void SetUp() override {
        MainModeTest::SetUp();
        GetServerSession() = {"me", *DateTime::From({2026, 3, 15, 12, 0, 0})};
    }
};

TEST(Wheels, TheOddsHold) {
    constexpr int spins = 200000;
    const std::pair<Roulette, std::array<double, prizeSlots>> wheels[] = {
        {Roulette::Daily, {25, 25, 5, 20, 5, 1.5, 8.5, 10}},
        {Roulette::Vip, {12.5, 12.5, 12.5, 12.5, 12.5, 12.5, 12.5, 12.5}}};
    SeedRandom(7);
    for (const auto& [wheel, percentages] : wheels) {
        std::array<int, prizeSlots> wins = {};
        for (int i = 0; i < spins; ++i)
            ++wins.at(RouletteManager::ChoosePrizeSlot(wheel, RandomFloat(0, 100)) - 1);
        for (int i = 0; i < prizeSlots; ++i)
            EXPECT_NEAR(100.0 * wins[i] / spins, percentages[i], 0.3) << i + 1;
    }
}

TEST_F(RouletteTest, TheWheelStopsOnWhatItPays) {
    auto& manager = *Singleton<RouletteManager>::get();
    GetPlayerData()->totalRouletteVip = 12;
    SeedRandom(3);
    for (int spin = 0; spin < 12; ++spin) {
        OpenScreen("Wheel");
        GetWallet().ClearResources();
        manager.RequestSpin(Roulette::Vip);
        manager.RequestSpin(Roulette::Vip);
        PlayOn(3.4, 0.05f);

        // The prize that is highest on the screen is under the pointer, so it must be the one that was paid.
        const auto& slots = FindShown("Disc/Prizes")->GetChildren();
        const auto top = std::ranges::min_element(
            slots, {}, [](Object* slot) { return slot->GetChildren()[0]->GetWorldPosition().y; });
        const Specification& prize = FindAsset<RouletteSO>("vip_wheel")->slotPrices[top - slots.begin()];
        EXPECT_EQ(Owned(prize.specificationResource), prize.specificationNumberInteger);
        EXPECT_EQ((*top)->GetChildren()[1]->Get<Label>()->text, Describe(ResourceAmount(prize), "x").amount);
        EXPECT_TRUE(IsScreenOpen("Rewards obtained"));
        CloseScreen("Rewards obtained");
    }
    EXPECT_EQ(GetPlayerData()->totalRouletteVip, 0);
    GetPlayerData()->totalRouletteDaily = 4;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Video) << "the other wheel has not turned";
    manager.RequestSpin(Roulette::Vip);
    EXPECT_FALSE(manager.GetSpinning());
}

TEST_F(RouletteTest, TheDailyWheelRestsAndSavesItsPrizeAsItStarts) {
    DeviceInMemory device;
    auto& manager = *Singleton<RouletteManager>::get();
    int payments = 0;
    GetWallet().OnResourceAdded.Add(
        manager, [&](ResourceConfigurationSO* kind, IdleNumber, int) { payments += kind != kinds::gold; });
    manager.RequestSpin(Roulette::Daily);
    EXPECT_EQ(payments, 1);
    EXPECT_TRUE(device.HoldsEverything());
    PlayOn(4, 0.05f);
    manager.RequestSpin(Roulette::Daily);
    EXPECT_EQ(payments, 1);
    EXPECT_EQ(manager.CountSpinsLeft(Roulette::Daily), 4);

    GetServerSession().networkTime.seconds += 299;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Resting);
    GetServerSession().networkTime.seconds += 1;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Video);

    GetServerSession().networkTime.seconds -= 30 * DateTime::secondsPerDay;  // the clock had been far ahead
    PlayOn(1.1, 0.05f);
    GetServerSession().networkTime.seconds += 300;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Video);
}

}  // namespace
