#include <gtest/gtest.h>
#include <sys/stat.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <future>

#include "platform/direct_server.h"
#include "platform/files.h"
#include "platform/finished_work.h"
#include "platform/services/consent.h"
#include "platform/services/push_messages.h"
#include "platform/services/remote_configuration.h"
#include "platform/services/stand_in.h"
#include "platform/services/store.h"
#include "platform/services/videos.h"

namespace {

struct ServicesTest : testing::Test {
    double now = 0;
    std::string trace;

    void SetUp() override {
        const std::string folder = testing::TempDir() + "services_test";
        FinishWriting();  // the files of the previous test
        std::filesystem::remove_all(folder);
        OpenServices(folder);
        FinishWork(now);
    }
    void TearDown() override {
        for (const char* service : {"videos", "store", "remote_configuration"})
            TellService({service, "works"});
        ServeDirectly("", {});
    }
    void Pass(double seconds) {
        for (double end = now + seconds; now < end;) FinishWork(now += 0.1);
    }
    std::string TakeTrace() { return std::exchange(trace, {}); }
};

TEST_F(ServicesTest, AVideoPaysOnlyIfItIsWatchedToTheEnd) {
    SetVideoListener({
        .started = [&] { trace += "started "; },
        .opened = [&] { trace += "opened "; },
        .available = [&] { trace += "available "; },
        .unavailable = [&] { trace += "unavailable "; },
        .showFailed = [&](const std::string&) { trace += "failed "; },
        .rewarded = [&](const std::string& placement, int) { trace += "rewarded:" + placement + " "; },
        .closed = [&](const VideoRevenue&) { trace += "closed "; },
    });
    StartVideos({});
    LoadVideo();
    Pass(1);
    ShowVideo("Roulette_Ad");
    EXPECT_EQ(GetVideoOnScreen(), "Roulette_Ad");
    Pass(videoSeconds + 1);
    EXPECT_EQ(TakeTrace(), "started available opened rewarded:Roulette_Ad closed ");

    LoadVideo();
    Pass(1);
    TellService({"videos", "cancels"});
    ShowVideo("Roulette_Ad");
    Pass(videoSeconds + 1);
    EXPECT_EQ(TakeTrace(), "available opened closed ");

    TellService({"videos", "fails"});
    LoadVideo();
    Pass(1);
    EXPECT_FALSE(IsVideoAvailable());
    ShowVideo("Roulette_Ad");
    Pass(1);
    EXPECT_EQ(TakeTrace(), "unavailable failed ");
    SetVideoListener({});
}

TEST_F(ServicesTest, TheStoreReportsAPurchaseUntilItIsConfirmed) {
    std::string transaction;
    const std::vector<StoreProduct> products = {{"gems", StoreProduct::Kind::Consumable, 4.99},
                                                {"no_ads", StoreProduct::Kind::NonConsumable, 9.99}};
    const StoreListener listener = {
        .started = [&] { trace += "started "; },
        .startFailed = [&](const std::string&) { trace += "no-store "; },
        .purchased =
            [&](const StorePurchase& purchase) {
                trace += purchase.productId + " ";
                transaction = purchase.transactionId;
            },
        .purchaseFailed = [&](const std::string&, const std::string& reason) { trace += reason + " "; },
    };
    TellService({"store", "fails"});
    StartStore(products, listener);
    Pass(1);
    TellService({"store", "works"});
    StartStore(products, listener);
    Pass(1);
    EXPECT_EQ(GetStorePrice("gems"), "$4.99");
    BuyProduct("no_ads");
    PayForProductOnScreen();
    Pass(1);
    TellService({"store", "cancels"});
    BuyProduct("gems");
    PayForProductOnScreen();
    Pass(1);
    EXPECT_EQ(TakeTrace(), "no-store started no_ads UserCancelled ");

    TellService({"store", "works"});
    StartStore(products, listener);
    Pass(1);
    ConfirmPurchase(transaction);
    StartStore(products, listener);
    Pass(1);
    EXPECT_EQ(TakeTrace(), "started no_ads started ");
    RestorePurchases();
    Pass(1);
    EXPECT_EQ(TakeTrace(), "no_ads ");

    ASSERT_TRUE(WriteFile(testing::TempDir() + "services_test/store.json", R"([{"product": 5}, "gems"])"));
    StartStore(products, listener);
    Pass(1);
    EXPECT_EQ(TakeTrace(), "started ") << "the store starts even if its records are damaged";
}

TEST_F(ServicesTest, RemoteValuesOutliveASilentServer) {
    OpenRemoteConfiguration("http://game.local", "settings/remote_configuration.json");
    ServeDirectly("http://game.local", [](const Request&) {
        return Reply{200, R"({"Mine": false, "GemsNER_Ads": 3.9, "Game_Version": "12",
                          "Server_Url": "http://other.local/"})"};
    });
    const auto fetch = [&] {
        bool succeeded = false;
        FetchRemoteConfiguration([&](bool fetched) {
            succeeded = fetched;
            if (fetched) ActivateRemoteConfiguration([] {});
        });
        Pass(3);
        return succeeded;
    };
    TellServer({"down"});
    EXPECT_TRUE(fetch());
    EXPECT_TRUE(GetRemoteValue("Mine").AsBool());
    EXPECT_EQ(GetRemoteValue("Server_Url").text, "http://game.local");

    TellServer({"up"});
    EXPECT_TRUE(fetch());
    TellServer({"answer", "page", "*"});
    EXPECT_TRUE(fetch());
    EXPECT_FALSE(GetRemoteValue("Mine").AsBool());
    EXPECT_EQ(GetRemoteValue("GemsNER_Ads").AsNumber(), 3.9);
    EXPECT_EQ(GetRemoteValue("Game_Version").AsInteger(), 12);
    EXPECT_EQ(GetRemoteValue("Server_Url").text, "http://other.local");
    EXPECT_EQ(GetRemoteValue("never set").text, "");
    TellServer({"up"});

    TellService({"remote_configuration", "fails"});
    EXPECT_FALSE(fetch());
}

TEST_F(ServicesTest, MessagesReachAListenerUntilItIsRemoved) {
    int listener = 0;
    listener = AddPushListener({.messageReceived =
                                    [&](const PushMessage& message) {
                                        trace += message.title;
                                        RemovePushListener(listener);
                                    },
                                .tokenReceived = {}});
    DeliverPushMessage({.title = "New event"});
    DeliverPushMessage({.title = "Another one"});
    EXPECT_EQ(trace, "New event");
}

TEST_F(ServicesTest, ADeclinedConsentStaysDeclined) {
    SetConsent("ads", true);
    SetConsent("ads", false);
    SetTermsAccepted(true);
    // Reads the file again, as the next start does.
    FinishWriting();
    const std::string folder = testing::TempDir() + "services_test";
    std::filesystem::create_directory(folder + "/copy");
    std::filesystem::copy(folder + "/consent.json", folder + "/copy");
    OpenServices(folder + "/copy");
    EXPECT_FALSE(HasConsent("ads"));
    EXPECT_TRUE(AreTermsAccepted());
}

TEST_F(ServicesTest, ASecondConsentDoesNotWaitForTheDisk) {
    const std::string file = testing::TempDir() + "services_test/consent.json.new";
    std::filesystem::create_directories(testing::TempDir() + "services_test");
    ASSERT_EQ(mkfifo(file.c_str(), 0600), 0);  // blocks the writer until somebody reads from it
    SetTermsAccepted(true);
    const auto second = std::async(std::launch::async, [] { SetConsent("ads", true); });
    EXPECT_EQ(second.wait_for(std::chrono::minutes(1)), std::future_status::ready);
    const std::ifstream listener(file);
    second.wait();
    FinishWriting();
}

}  // namespace
