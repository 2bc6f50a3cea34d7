#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "engine/clock.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "framework/variables_validation_manager.h"
#include "new_device.h"
#include "platform/application.h"
#include "platform/direct_server.h"
#include "platform/files.h"
#include "platform/preferences.h"
#include "platform/services/notifications.h"
#include "platform/wall_clock.h"
#include "play_on.h"
#include "player/feature_time_tracker.h"
#include "records/player/player.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/saving/player_persistency_manager.h"
#include "startup/saving/resource_persistency_manager.h"
#include "startup/saving/retrocompatibility_manager.h"
#include "startup/saving/save_storage.h"
#include "startup/saving/save_triggers.h"
#include "startup/scenes/app_pause_handler.h"
#include "startup/scenes/game_modes.h"
#include "startup/scenes/scene_helpers.h"
#include "startup/scenes/scenes_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/services/push_notifications_manager.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct StartTest : NewDeviceTest {
    void SetUp() override {
        LoadContent("content");
        NewDeviceTest::SetUp();
        ServeDirectly(serverUrl, [](const Request&) { return Reply{200, "1767571200000"}; });
    }
};

TEST_F(StartTest, SavesComeAtMostEveryEightSecondsUnlessForced) {
    int completed = 0;
    Object& managers = Create("managers", nullptr, [](Object& object) {
        object.Add<OptimizedPersistenceManager>();
        object.Add<PersistencyManager>();
        object.Add<ClientServerConnection>();
    });
    PersistencyManager& saves = *PersistencyManager::get();
    saves.OnSaveCompleted.Add(managers, [&] { ++completed; });
    const auto after = [&](double seconds, void (PersistencyManager::*save)()) {
        PlayOn(seconds);
        (saves.*save)();
        PlayOn(0.5);
        return completed;
    };

    EXPECT_EQ(after(0, &PersistencyManager::ForceSaveAll), 0);  // not allowed yet
    saves.allowSave = true;
    EXPECT_EQ(after(0, &PersistencyManager::SaveAll), 1);
    EXPECT_EQ(after(3, &PersistencyManager::SaveAll), 1);
    EXPECT_EQ(after(5, &PersistencyManager::SaveAll), 2);
    EXPECT_EQ(after(1, &PersistencyManager::ForceSaveAll), 3);
    EXPECT_EQ(after(6, &PersistencyManager::SaveAll), 3);  // the forced save restarted the wait

    TellServer({"answer", "late", "*"});
    PlayOn(2);
    EXPECT_EQ(after(0, &PersistencyManager::SaveAll), 3);
    EXPECT_FALSE(saves.GetKeyFromPersistence("GlobalKey").text.empty());  // safe before the server answers
    EXPECT_EQ(after(1, &PersistencyManager::ForceSaveAll), 3);            // a save is already running
    PlayOn(16);
    EXPECT_EQ(completed, 5);  // the forced save ran after it
}

TEST_F(StartTest, LeavingTheAppWhileTheServerIsSlowLosesNothing) {
    Object& object = Create("saves", nullptr, [](Object& object) {
        object.Add<ClientServerConnection>();
        object.Add<OptimizedPersistenceManager>();
        object.Add<PersistencyManager>().allowSave = true;
        object.Add<SaveOnLostFocus>();
    });
    Singleton<OptimizedPersistenceManager>::get()->SetDefaultDataInstances();
    TellServer({"answer", "late", "*"});
    PersistencyManager::get()->ForceSaveAll();
    PlayOn(1);
    ASSERT_TRUE(PersistencyManager::get()->IsSaving());
    GetPlayerProfile()->SetName("Later");
    LeaveApp();
    EXPECT_THAT(ReadFile(TheApplication().dataFolder + "/save.txt").text, HasSubstr("~Later~"));
    Destroy(object);
}

// If the server got the payment first, its save could come back to a device without the payment's mark, and
// the game would pay again.
TEST_F(StartTest, TheServerGetsAPaymentOnlyOnceItsMarkIsOnTheDevice) {
    Create("saves", nullptr, [](Object& object) {
        object.Add<ClientServerConnection>();
        object.Add<OptimizedPersistenceManager>();
        object.Add<PersistencyManager>().allowSave = true;
    });
    std::string uploads;
    ServeDirectly(serverUrl, [&](const Request& request) {
        if (!request.path.ends_with("/Validation")) return Reply{200, "1767571200000"};
        preferences::ForgetMarks();  // except those that are safely on the disk
        uploads += preferences::Has("Paid") ? "paid " : "early ";
        return Reply{200, saveStored};
    });
    preferences::SetWithSave("Paid", 1);
    ForceSaveAll();
    EXPECT_EQ(uploads, "");
    FinishWriting();
    PlayOn(1);
    EXPECT_EQ(uploads, "paid ");

    preferences::SetWithSave("Paid", 2);
    ForceSaveAll();
    PersistencyManager::get()->allowSave = false;  // as while the account is being deleted
    FinishWriting();
    PlayOn(1);
    EXPECT_EQ(uploads, "paid ");
}

TEST_F(StartTest, TimeInTheBackgroundIsNoTimePlayed) {
    auto& times = Create("times", nullptr).Add<TarselFeatureTimeTrackerManager>();
    times.StartTrackingFeature("GLOBAL");
    PlayOn(18);
    LeaveApp();
    GetServerSession().networkTime = GetServerSession().networkTime + 3600;
    ReturnToApp();
    PlayOn(18);
    EXPECT_NEAR(times.TakeHoursPlayed(), 0.01, 0.0001);
    EXPECT_EQ(times.TakeHoursPlayed(), 0);
    PlayOn(18);
    EXPECT_NEAR(times.TakeHoursPlayed(), 0.005, 0.0001) << "counting goes on after a save";
}

TEST_F(StartTest, OnlyTimeAsleepMakesAnAbsence) {
    double asleep = 0;
    UseWallClock([&] { return static_cast<std::int64_t>((Now().realTime + asleep) * 1000); });
    RegisterScene("Loading", [] {});
    Create("absence", nullptr).Add<AppPauseHandler>();
    const auto isStartedAnew = [&](double secondsPlayed, double secondsAsleep) {
        LeaveApp();
        PlayOn(secondsPlayed);
        asleep += secondsAsleep;
        ReturnToApp();
        return IsSceneLoaded("Loading");
    };
    EXPECT_FALSE(isStartedAnew(1000, 0));  // the game went on behind another window
    ReturnToApp();                         // as after a change of the window's size
    EXPECT_FALSE(isStartedAnew(0, 899));
    EXPECT_TRUE(isStartedAnew(0, 901));

    UnloadEverything();
    Create("absence", nullptr).Add<AppPauseHandler>();
    for (const double nap : {600, 600, 901}) {  // the laptop's lid is closed; the game is not notified
        EXPECT_FALSE(IsSceneLoaded("Loading"));
        asleep += nap;
        PlayOn(1);
    }
    EXPECT_TRUE(IsSceneLoaded("Loading"));
    UseWallClock({});
}

TEST_F(StartTest, OnlyVeryOldVersionsLoseTheirSave) {
    struct Case {
        const char *last, *now, *previousAfter, *lastAfter;
        bool isWiped;
    };
    const Case cases[] = {{"", "7", "7", "7", true},
                          {"6", "7", "7", "7", true},
                          {"7", "7", "7", "7", false},
                          {"7", "12", "7", "12", false},
                          {"12", "7", "7", "12", false}};  // starting an older app changes nothing
    for (const Case& expected : cases) {
        SCOPED_TRACE(std::string(expected.last) + " to " + expected.now);
        preferences::DeleteAll();
        if (*expected.last) preferences::SetText("CurrentVersion", expected.last);
        TheApplication().version = expected.now;
        bool isWiped = false;
        Object& object = Create("versions", nullptr, [&](Object& object) {
            auto& versions = object.Add<RetrocompatibilityManager>();
            versions.OnTotallyUnretrocompatible.Add(object, [&] { isWiped = true; });
        });
        EXPECT_EQ(isWiped, expected.isWiped);
        EXPECT_EQ(preferences::GetText("CurrentVersion"), expected.lastAfter);
        EXPECT_EQ(preferences::GetText("RetrocompatibilityVersion"), expected.previousAfter);
        Destroy(object);
        StepFrame(0.05f);
    }
    TheApplication().version = "7";
}

TEST_F(StartTest, TemporalScenesLeadBackToWhereThePlayerWas) {
    for (const char* name : {"MainGameplay", "Landing", "BattlefieldGameplay"}) RegisterScene(name, [] {});
    Object& object = Create("scenes", nullptr, [](Object& object) { object.Add<ScenesManager>(); });
    KeepAcrossScenes(object);
    auto* main = FindAsset<GameSceneSO>("MainGameplay");
    auto* comic = FindAsset<GameSceneSO>("Landing");
    FindAsset<GameSceneEventSO>("loadScene")->RaiseEvent(main);
    PlayOn(1);
    for (int visit = 0; visit < 2; ++visit) {
        FindAsset<GameSceneEventSO>("loadSceneTemporal")->RaiseEvent(comic);
        PlayOn(1);
        EXPECT_TRUE(ScenesManager::IsSceneActive(comic));
        EXPECT_TRUE(ScenesManager::IsSceneLoaded(main));
        FindAsset<GameSceneEventSO>("unloadSceneTemporal")->RaiseEvent(comic);
        PlayOn(1);
        EXPECT_TRUE(ScenesManager::IsSceneActive(main));
        EXPECT_FALSE(ScenesManager::IsSceneLoaded(comic));
    }
}

TEST_F(StartTest, TheGameCanRestartWhileASceneLoads) {
    for (const char* name : {"MainGameplay", "Loading"}) RegisterScene(name, [] {});
    Object& object = Create("scenes", nullptr);
    KeepAcrossScenes(object);
    bool hasEnded = false;
    object.Add<ScenesManager>().LoadScene(FindAsset<GameSceneSO>("MainGameplay"), [&] { hasEnded = true; });
    LoadSceneAlone("Loading");
    PlayOn(1);
    EXPECT_TRUE(IsSceneLoaded("Loading"));
    EXPECT_TRUE(hasEnded);  // the screen would stay dark without this call
}

TEST_F(StartTest, APreparedSceneComesWhenItIsWanted) {
    for (const char* name : {"MainGameplay", "Landing"}) RegisterScene(name, [] {});
    LoadScene("MainGameplay");
    PlayOn(0.1);
    bool isPrepared = false;
    auto& loader = Create("loader", nullptr).Add<LoadAdditiveSceneUtility>();
    loader.LoadSceneNotActivate(FindAsset<GameSceneSO>("Landing"), [&] { isPrepared = true; });
    PlayOn(1);
    EXPECT_TRUE(isPrepared);
    EXPECT_EQ(GetLoadedScenes().size(), 1);
    loader.ActivateScene();
    PlayOn(0.1);
    EXPECT_EQ(GetLoadedScenes().size(), 2);
    loader.SetAsMainScene();
    loader.UnloadScene(nullptr, {});
    PlayOn(0.1);
    EXPECT_TRUE(loader.IsActiveScene()) << "the scene that the player is in stays";
}

TEST_F(StartTest, ATemporalSceneHidesWhatLiesBelow) {
    auto* opens = FindAsset<GameSceneEventSO>("loadSceneTemporal");
    auto* closes = FindAsset<GameSceneEventSO>("unloadSceneTemporal");
    Object& object = Create("fight", nullptr, [&](Object& object) {
        auto& helper = object.Add<ActivationSceneHelper>();
        helper.objectsToActivate = {object};
        helper.onLoadTemporal = opens;
        helper.onUnlodTemporal = closes;
    });
    for (int visit = 0; visit < 2; ++visit) {
        opens->RaiseEvent(nullptr);
        EXPECT_FALSE(object.IsActive());
        closes->RaiseEvent(nullptr);
        EXPECT_TRUE(object.IsActive());
    }
}

TEST_F(StartTest, TheDictionaryFormatKeepsThePlayerAndHisWallet) {
    Create("saves", nullptr, [](Object& object) {
        object.Add<OptimizedPersistenceManager>();
        auto& saves = object.Add<PersistencyManager>();
        saves.optimizedSave = false;
        saves.persistentManagers = {object.Add<PlayerPersistencyManager>(),
                                    object.Add<ResourcePersistencyManager>()};
    });
    PersistencyManager& saves = *PersistencyManager::get();
    const auto* gems = FindAsset<ResourceConfigurationSO>("gems");
    const auto& wallet = Shared<ResourceInstanceListSO>();
    const auto state = [&] {
        return GetPlayerProfile()->GetName() + " " + std::to_string(wallet.Find(gems)->amountInteger);
    };
    saves.LoadAll();
    const std::string atFirst = state();
    GetPlayerProfile()->SetName("Ana");
    wallet.Find(gems)->amountInteger = 70;
    saves.allowSave = true;
    saves.ForceSaveAll();
    FinishWriting();
    GetPlayerProfile()->SetName("Nobody");
    wallet.Find(gems)->amountInteger = 0;
    saves.LoadAll();
    EXPECT_EQ(state(), "Ana 70");
    saves.DeleteAll();
    saves.LoadAll();
    EXPECT_EQ(state(), atFirst);
}

TEST_F(StartTest, WhatACutSaveLosesIsKeptBesideIt) {
    const std::string file = TheApplication().dataFolder + "/save.txt", cut = "5~|*";
    ASSERT_TRUE(WriteFile(file, cut));
    Object& object = Create("saves", nullptr, [](Object& object) {
        object.Add<OptimizedPersistenceManager>();
        object.Add<PersistencyManager>().databaseSave = false;
    });
    PersistencyManager::get()->LoadAll();
    EXPECT_TRUE(Singleton<OptimizedPersistenceManager>::get()->firstTimeDataLoaded);
    EXPECT_EQ(ReadFile(file + ".cut").text, cut);
    Destroy(object);
}

TEST_F(StartTest, EachStartBringsOtherLuck) {
    ASSERT_TRUE(WriteFile(TheApplication().dataFolder + "/save.txt", "5~|*"));
    Create("saves", nullptr, [](Object& object) {
        object.Add<VariablesValidationManager>();
        object.Add<OptimizedPersistenceManager>();
        object.Add<PersistencyManager>().databaseSave = false;
    });
    std::set<int> draws;
    for (int start = 0; start < 10; ++start) {
        PersistencyManager::get()->LoadAll();
        draws.insert(GetRandomIntValue(0, 99));
    }
    EXPECT_GT(draws.size(), 5u);
}

TEST_F(StartTest, AnEmptySaveGivesWayToTheOneBefore) {
    const std::string file = TheApplication().dataFolder + "/save.txt";
    const auto* storage = FindAsset<IPersistencyImplementationSO>("save_storage");
    EXPECT_EQ(storage->GetKeyFromPersistence("").text, "");
    for (const char* text : {"5~|*", "6~|*", ""}) ASSERT_TRUE(WriteFile(file, text));
    EXPECT_EQ(storage->GetKeyFromPersistence("").text, "6~|*");
}

TEST_F(StartTest, AModeChangesEvenWhileSavingIsOff) {
    std::vector<std::string> built;
    for (const char* name : {"MainGameplay", "Landing", "BattlefieldGameplay", "Dungeon"}) {
        RegisterScene(name, [&built, name] { built.push_back(name); });
    }
    GameSceneSO dungeonScene;
    dungeonScene.sceneName = "Dungeon";
    GameModeSO dungeon;
    dungeon.gameSceneList = {&dungeonScene};
    Object& object = Create("modes", nullptr, [](Object& object) {
        object.Add<OptimizedPersistenceManager>();
        object.Add<PersistencyManager>();
        object.Add<GlobalGameModeManager>();
    });
    KeepAcrossScenes(object);
    auto& modes = *Singleton<GlobalGameModeManager>::get();
    modes.LoadGameMode();
    PlayOn(1);
    EXPECT_THAT(built, ElementsAre("MainGameplay", "Landing", "BattlefieldGameplay"));
    built.clear();
    modes.LoadGameMode(&dungeon);
    PlayOn(1);
    EXPECT_THAT(built, ElementsAre("Dungeon"));
    EXPECT_FALSE(IsSceneLoaded("MainGameplay"));
}

TEST_F(StartTest, ARestartDuringAChangeOfModeLeavesNoOtherScene) {
    for (const char* name : {"Loading", "Dungeon"}) RegisterScene(name, [] {});
    GameSceneSO dungeonScene;
    dungeonScene.sceneName = "Dungeon";
    GameModeSO dungeon;
    dungeon.gameSceneList = {&dungeonScene};
    for (int hundredths = 0; hundredths < 50; ++hundredths) {
        Object& object = Create("modes", nullptr);
        KeepAcrossScenes(object);
        object.Add<GlobalGameModeManager>().LoadGameMode(&dungeon);
        PlayOn(hundredths / 100.0);
        LoadSceneAlone("Loading");
        PlayOn(1);
        EXPECT_FALSE(IsSceneLoaded("Dungeon")) << hundredths;
        UnloadEverything();
    }
}

TEST_F(StartTest, RemindersFireWhenTheirKindSays) {
    UseWallClock([] { return 1709629200000; });  // 5 March 2024, 9:00
    UseTimeZone("UTC0");
    auto& manager = Create("reminders", nullptr).Add<PushNotificationsManager>();
    CancelAllNotifications();
    PushNotificationSO model;
    const auto schedule = [&](PushNotificationType type, DecomposedDateTime time) {
        model.type = type;
        model.time = time;
        const auto before = GetScheduledNotifications();
        manager.SchedulePushNotification(*model.GetNewInstance());
        for (const auto& [id, notification] : GetScheduledNotifications()) {
            if (!before.contains(id)) {
                return TarselDateTimeParser::CreateStringFromDateTime(
                    DateTime::FromUnixMilliseconds(notification.fireTime));
            }
        }
        return std::string("never");
    };
    EXPECT_EQ(schedule(PushNotificationType::Daily, {.hour = 18}), "03/06/2024 18:00:00");
    EXPECT_EQ(schedule(PushNotificationType::Specific, {2024, 4, 1, 7, 30, 0}), "04/01/2024 07:30:00");
    EXPECT_EQ(schedule(PushNotificationType::Test, {.second = 30}), "03/05/2024 09:00:00");
    EXPECT_EQ(schedule(PushNotificationType::Specific, {}), "never");

    UseTimeZone("PST8PDT,M3.2.0,M11.1.0");  // summer time begins on the 10th
    EXPECT_EQ(schedule(PushNotificationType::Specific, {2024, 3, 9, 20, 0, 0}), "03/09/2024 12:00:00");
    EXPECT_EQ(schedule(PushNotificationType::Specific, {2024, 3, 11, 20, 0, 0}), "03/11/2024 13:00:00");
    UseTimeZone("UTC0");
    UseWallClock({});
}

}  // namespace
