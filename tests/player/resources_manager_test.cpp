#include "player/resources_manager.h"

#include <gtest/gtest.h>

#include "engine/objects/scenes.h"
#include "platform/log.h"
#include "records/shared.h"

namespace {

struct WalletTest : testing::Test {
    ResourceConfigurationSO *gold = nullptr, *gems = nullptr;
    ResourcesManager* wallet = nullptr;
    std::string heard;

    void SetUp() override {
        LoadContent({{"resources.json", R"({"ResourceConfigurationSO": {
            "gold": {"resourceName": "Gold", "resourceIcon": "coin", "resourceType": "isIdleNumber"},
            "gems": {"resourceName": "Gems", "resourceIcon": "gem"}}})"}});
        gold = FindAsset<ResourceConfigurationSO>("gold");
        gems = FindAsset<ResourceConfigurationSO>("gems");
        Create("Wallet", nullptr, [&](Object& object) { wallet = &object.Add<ResourcesManager>(); });
        wallet->OnResourceAdded.Add(*wallet, [&](ResourceConfigurationSO* kind, IdleNumber big, int amount) {
            heard += "+" + (kind == gold ? big.ToString() : std::to_string(amount)) + " ";
        });
        wallet->OnResourceSubstracted.Add(*wallet, [&](ResourceConfigurationSO*, IdleNumber, int amount) {
            heard += "-" + std::to_string(amount) + " ";
        });
        wallet->OnResourcesUpdate.Add(*wallet, [&] { heard += "update "; });
    }
    void TearDown() override { UnloadEverything(); }
};

TEST_F(WalletTest, IntegersStopAtTheirMaximum) {
    const struct {
        int held, added, left;
    } cases[] = {
        {999999990, 5, 999999995},     {999999990, 9, 999999999},   {999999990, 100, 999999999},
        {999999999, 0, 999999999},     {999999999, -10, 999999989}, {5, 2147483647, 999999999},
        {0, -2147483647, -2147483647},
    };
    for (const auto& [held, added, left] : cases) {
        ResourcesManager::Wallet().Find(gems)->amountInteger = held;
        heard.clear();
        wallet->AddResource(gems, added);
        EXPECT_EQ(wallet->GetResourceAmount<int>(gems), left) << held << " + " << added;
        EXPECT_EQ(heard, "+" + std::to_string(added) + " update ");
    }
}

TEST_F(WalletTest, SpendsWithoutAFloorAndKnowsWhatCanBePaid) {
    wallet->AddResource(gems, 50);
    EXPECT_TRUE(wallet->PlayerCanAfford(gems, 50));
    EXPECT_FALSE(wallet->PlayerCanAfford(gems, 51));
    heard.clear();
    wallet->SubstractResources(gems, 70);
    EXPECT_EQ(wallet->GetResourceAmount<int>(gems), -20);
    EXPECT_EQ(heard, "-70 update ");
    ResourcesManager::Wallet().Find(gems)->amountInteger = 2000000000;  // above the maximum
    wallet->SubstractResources(gems, 5);
    EXPECT_EQ(wallet->GetResourceAmount<int>(gems), 1999999995);

    wallet->AddResource(gold, IdleNumber{1, 1});
    EXPECT_TRUE(wallet->PlayerCanAfford(gold, IdleNumber{999.5f, 0}));
    EXPECT_TRUE(wallet->PlayerCanAfford(gold, IdleNumber{1, 1}));
    EXPECT_FALSE(wallet->PlayerCanAfford(gold, IdleNumber{1.01f, 1}));
    wallet->ClearResources();
    EXPECT_EQ(wallet->GetResourceAmount<IdleNumber>(gold).value, 0);
}

TEST_F(WalletTest, APlayerWhoCannotPayPaysNothingAndIsToldWhatIsMissing) {
    const ResourceConfigurationSO* missing = nullptr;
    wallet->OnResourceMissing.Add(*wallet, [&](ResourceConfigurationSO* kind) { missing = kind; });
    wallet->AddResource(gems, 50);
    EXPECT_FALSE(TryPay({gems, 51}));
    EXPECT_EQ(missing, gems);
    EXPECT_TRUE(TryPay({gems, 50}));
    EXPECT_EQ(wallet->GetResourceAmount<int>(gems), 0);
}

TEST_F(WalletTest, AnUnknownKindIsAnErrorButStillRaisesTheEvents) {
    ResourceConfigurationSO stranger;
    const int errors = CountLoggedErrors();
    heard.clear();
    wallet->AddResource(&stranger, 3);
    EXPECT_EQ(GetLastLoggedError(), "NO RESOURCE FOUND!");
    EXPECT_EQ(CountLoggedErrors(), errors + 1);
    EXPECT_EQ(heard, "+3 update ");
    EXPECT_FALSE(wallet->PlayerCanAfford(&stranger, 1));
}

}  // namespace
