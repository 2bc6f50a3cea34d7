// Kills, damaged files, full disks and slow servers take nothing from the player.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <utility>

#include "engine/objects/scenes.h"
#include "new_device.h"
#include "platform/application.h"
#include "platform/direct_server.h"
#include "platform/files.h"
#include "platform/preferences.h"
#include "play_on.h"
#include "records/player/player.h"
#include "records/save_text.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/saving/save_triggers.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_error_manager.h"

namespace {

using testing::HasSubstr;
using testing::Not;

struct NothingIsLostTest : NewDeviceTest {
    std::string onServer;   // empty: the server does not know the player
    std::string cutAnswer;  // if not empty, the next request for the save gets this instead
    PersistencyManager* saves = nullptr;

    void SetUp() override {
        LoadContent("content");
        NewDeviceTest::SetUp();
        ServeDirectly(serverUrl, [this](const Request& request) {
            if (request.path.ends_with("/Validation")) {
                onServer = request.body;
                return Reply{200, saveStored};
            }
            if (!request.path.ends_with("/Get/PersistentData")) return Reply{200, "1767571200000"};
            if (!cutAnswer.empty()) return Reply{200, std::exchange(cutAnswer, "")};
            return onServer.empty() ? Reply{202, "5~"} : Reply{200, onServer};
        });
        Create("saves", nullptr, [&](Object& object) {
            object.Add<ClientServerConnection>();
            object.Add<OptimizedPersistenceManager>();
            object.Add<SaveOnLostFocus>();
            saves = &object.Add<PersistencyManager>();
        });
        PlayOn(0.1);
        Codec().SetDefaultDataInstances();
        saves->allowSave = true;
    }

    static OptimizedPersistenceManager& Codec() { return *Singleton<OptimizedPersistenceManager>::get(); }
    static std::string MakeSave(const std::string& name) {
        GetPlayerProfile()->SetName(name);
        return Codec().GeneratePersistanceSaveDataString();
    }
    std::string OnDisk(const std::string& file) const { return ReadFile(folder + "/" + file).text; }
    static void WaitForDisk() {
        for (int step = 0; step < 3; ++step) {
            PlayOn(0.01);
            FinishWriting();
        }
    }
    std::string LoadName() {
        GetPlayerProfile()->SetName("Nobody");
        saves->LoadAll();
        PlayOn(2);
        return GetPlayerProfile()->GetName();
    }
};

TEST_F(NothingIsLostTest, AMarkReachesTheDiskOnlyWithItsPayment) {
    saves->allowSave = false;
    GetPlayerProfile()->SetName("Paid");
    preferences::SetWithSave("Gift", 1);
    preferences::SetInt("Music", 0);
    EXPECT_EQ(preferences::GetInt("Gift"), 1);
    WaitForDisk();
    EXPECT_THAT(OnDisk("preferences.json"), AllOf(HasSubstr("Music"), Not(HasSubstr("Gift"))));

    std::filesystem::create_directory(folder + "/save.txt.new");  // makes every save fail
    saves->allowSave = true;
    WaitForDisk();
    EXPECT_THAT(OnDisk("preferences.json"), Not(HasSubstr("\n \"Gift\"")));

    std::filesystem::remove(folder + "/save.txt.new");
    LeaveApp();
    EXPECT_THAT(OnDisk("save.txt"), HasSubstr("~Paid~"));
    EXPECT_THAT(OnDisk("preferences.json"), HasSubstr("Gift"));
}

TEST_F(NothingIsLostTest, AMarkWhosePaymentWasNeverSavedIsForgotten) {
    saves->ForceSaveAll();
    PlayOn(1);
    onServer = OnDisk("save.txt");
    saves->allowSave = false;
    preferences::SetWithSave("Gift", 1);
    LoadName();
    EXPECT_FALSE(preferences::Has("Gift"));
}

TEST_F(NothingIsLostTest, AfterAKillAmidASaveTheMarkHoldsExactlyIfThePaymentDoes) {
    for (const bool isSaveWritten : {false, true}) {
        const std::string gift = isSaveWritten ? "Late" : "Early";
        saves->ForceSaveAll();
        WaitForDisk();
        PlayOn(1);
        const std::string unpaid = OnDisk("save.txt");
        GetPlayerProfile()->SetName(gift);
        preferences::SetWithSave(gift, 1);
        saves->ForceSaveAll();
        // The preferences on the disk, before the game is notified that the save was written.
        const std::string aheadOfSave = OnDisk("preferences.json");
        WaitForDisk();
        PlayOn(1);

        WriteFile(folder + "/preferences.json", aheadOfSave);
        if (!isSaveWritten) WriteFile(folder + "/save.txt", unpaid);
        onServer = OnDisk("save.txt");
        preferences::Open(folder + "/preferences.json");
        EXPECT_EQ(LoadName() == gift, isSaveWritten);
        EXPECT_EQ(preferences::Has(gift), isSaveWritten);
    }
}

TEST_F(NothingIsLostTest, WhatOnlyTheServerCouldSaveIsNotPaidAgain) {
    saves->ForceSaveAll();
    WaitForDisk();
    PlayOn(1);
    std::filesystem::create_directory(folder + "/save.txt.new");  // the disk is too full for a save
    GetPlayerProfile()->SetName("Paid");
    preferences::SetWithSave("Gift", 1);
    saves->ForceSaveAll();
    WaitForDisk();
    PlayOn(1);
    // The upload may arrive only after the next start.
    const std::string late = Codec().oldData;
    for (const std::string& answer : {OnDisk("save.txt"), late}) {
        onServer = answer;
        preferences::Open(folder + "/preferences.json");
        EXPECT_EQ(LoadName() == "Paid", answer == late);
        EXPECT_EQ(preferences::Has("Gift"), answer == late);
        PlayOn(0.1);
    }
}

TEST_F(NothingIsLostTest, ASaveForcedDuringAnUploadIsStoredAtOnceAndSentAfterIt) {
    saves->ForceSaveAll();
    GetPlayerProfile()->SetName("Later");
    saves->ForceSaveAll();
    EXPECT_THAT(OnDisk("save.txt"), HasSubstr("~Later~"));
    EXPECT_THAT(onServer, Not(HasSubstr("~Later~")));
    PlayOn(1);
    EXPECT_THAT(onServer, HasSubstr("~Later~"));
}

TEST_F(NothingIsLostTest, WaitingForASaveOutlastsAFailedUpload) {
    TellServer({"down"});
    const RoutineHandle waiting = saves->StartRoutine(ForceSaveAndWait());
    WaitForDisk();
    PlayOn(9);
    EXPECT_TRUE(waiting.IsRunning());
    TellServer({"up"});
    saves->SaveAll();
    WaitForDisk();
    PlayOn(1);
    EXPECT_FALSE(waiting.IsRunning());
}

TEST_F(NothingIsLostTest, WithoutAServerTheGameIsSavedOnTheDeviceAlone) {
    auto& errors = saves->GetObject().Add<ServerErrorManager>();
    errors.SetError("500");
    GetPlayerProfile()->SetName("Behind the panel");
    saves->ForceSaveAll();
    PlayOn(1);
    EXPECT_THAT(OnDisk("save.txt"), HasSubstr("~Behind the panel~"));
    EXPECT_EQ(onServer, "");
    EXPECT_FALSE(MaySpend());
}

TEST_F(NothingIsLostTest, WhatIsOwedIsPaidBeforeASaveAnUnloadAndAPause) {
    int payouts = 0;
    OnPayoutsDue().Add(*saves, [&] { GetPlayerProfile()->SetName("Paid" + std::to_string(++payouts)); });
    saves->ForceSaveAll();
    EXPECT_THAT(OnDisk("save.txt"), HasSubstr("~Paid1~"));
    saves->allowSave = false;
    RegisterScene("Wheel", [] {});
    LoadScene("Wheel");
    PlayOn(0.1);
    EXPECT_EQ(payouts, 1);
    UnloadScene("Wheel");
    PlayOn(0.1);
    EXPECT_EQ(payouts, 2);
    LeaveApp();
    EXPECT_EQ(payouts, 3);
}

TEST_F(NothingIsLostTest, ADamagedSaveGivesWayToTheOneBeforeAndIsKept) {
    const std::string whole = MakeSave("Ana");
    for (const std::string& damaged : {std::string(whole.size(), '\0'), whole.substr(0, 40),
                                       std::string(whole).replace(100, 8, 8, '\0')}) {
        ASSERT_TRUE(WriteFile(folder + "/save.txt", whole) && WriteFile(folder + "/save.txt", damaged));
        EXPECT_EQ(LoadName(), "Ana");
        EXPECT_EQ(OnDisk("save.txt.damaged"), damaged);
    }
}

TEST_F(NothingIsLostTest, OfTwoSavesTheLaterIsPlayedOnAndTheOtherIsKept) {
    const std::string earlier = MakeSave("Earlier");
    GetPlayerProfile()->SetName("Here");
    saves->ForceSaveAll();
    PlayOn(1);
    const std::string here = OnDisk("save.txt"), later = MakeSave("Later");
    onServer = earlier;
    EXPECT_EQ(LoadName(), "Here");
    EXPECT_EQ(OnDisk("save.txt.of-server"), earlier);
    onServer = later + "\r\n";  // text after the last group is ignored
    EXPECT_EQ(LoadName(), "Later");
    EXPECT_EQ(OnDisk("save.txt.of-device"), here);
}

TEST_F(NothingIsLostTest, ASaveThatLacksGroupsReplacesNoWholeOne) {
    saves->ForceSaveAll();
    PlayOn(1);
    const std::string whole = OnDisk("save.txt"), later = MakeSave("Later");
    const std::string& loaded = ClientServerConnection::get()->playerPrefs;
    for (std::size_t end = later.find('*'); end + 1 < later.size(); end = later.find('*', end + 1)) {
        onServer = later.substr(0, end + 1);
        LoadName();
        EXPECT_EQ(loaded, whole) << "the server's ends at " << end;
    }

    // A power loss has damaged both the save and the copy of the one before.
    std::string damaged = whole;
    damaged.replace(damaged.find("gold"), 4, 4, '\0');
    ASSERT_TRUE(WriteFile(folder + "/save.txt", damaged) && WriteFile(folder + "/save.txt", damaged));
    onServer = whole;
    LoadName();
    EXPECT_EQ(loaded, whole);
}

// The player has played on with another device, and the network cuts an answer right after a group.
TEST_F(NothingIsLostTest, OneCutAnswerHidesNoLaterSave) {
    saves->ForceSaveAll();
    PlayOn(1);
    saves->allowSave = false;
    const std::string later = MakeSave("Later");
    onServer = later;
    for (const std::size_t end : {later.rfind('*', later.size() - 2), later.find('*')}) {
        cutAnswer = later.substr(0, end + 1);
        EXPECT_EQ(LoadName(), "Later") << "cut at " << end;
    }
}

}  // namespace
