#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "framework/event_channels.h"
#include "framework/game_speed.h"
#include "framework/independent_manager.h"
#include "framework/remote_config_manager.h"
#include "framework/single_copy.h"
#include "framework/state_machine.h"
#include "platform/files.h"
#include "platform/services/stand_in.h"
#include "play_on.h"

namespace {

class ManagersTest : public testing::Test {
protected:
    void TearDown() override { UnloadEverything(); }
};

struct Lamp : IDependentController {
    IIndependentManager* TargetManager() const override;
};
struct Lamps : IndependentManager<Lamp> {
    std::string log;
    void OnAdd(Lamp& lamp) override { log += "+" + lamp.GetObject().name; }
    void OnRemove(Lamp& lamp) override { log += "-" + lamp.GetObject().name; }
};
IIndependentManager* Lamp::TargetManager() const { return Singleton<Lamps>::get(); }

TEST_F(ManagersTest, ControllersJoinWhileTheyAreEnabledAndWaitForTheirManager) {
    Object& early = Create("early", nullptr);
    early.Add<Lamp>();
    Object& fickle = Create("fickle", nullptr);
    fickle.Add<Lamp>().SetEnabled(false);
    StepFrame(0.02f);

    Lamps& lamps = Create("lamps", nullptr).Add<Lamps>();
    EXPECT_EQ(lamps.GetRandomDependentController(), nullptr);
    StepFrame(0.02f);
    EXPECT_EQ(lamps.log, "+early");
    Object& late = Create("late", nullptr);
    Lamp& lamp = late.Add<Lamp>();
    early.SetActive(false);
    Destroy(late);
    early.SetActive(true);
    EXPECT_EQ(lamps.log, "+early+late-early-late+early");
    EXPECT_THAT(lamps.GetDependentControllers(), testing::ElementsAre(early.Get<Lamp>()));
    EXPECT_FALSE(lamp.IsAlive());
}

struct Keeper : SingleCopy<Keeper> {};

TEST_F(ManagersTest, OnlyTheFirstCopyStays) {
    EXPECT_EQ(Keeper::get(), nullptr);
    Object& first = Create("first", nullptr);
    Keeper& keeper = first.Add<Keeper>();
    Object& second = Create("second", nullptr);
    second.Add<Keeper>();
    EXPECT_EQ(Keeper::get(), &keeper);
    EXPECT_FALSE(second.IsAlive());
    Destroy(first);
    EXPECT_EQ(Keeper::get(), nullptr);
}

TEST(StateMachine, HasOneActiveState) {
    StateMachine machine;
    Tracked listener;
    std::string heard;
    machine.OnStateActivated.Add(listener, [&](const State& state) { heard += state.name + " "; });
    EXPECT_FALSE(machine.IsActiveState("Executing"));
    machine.SetStateActive("Executing");
    machine.SetStateActive("Cooldown");
    machine.SetStateActive("Cooldown");
    EXPECT_FALSE(machine.IsActiveState("Executing"));
    EXPECT_TRUE(machine.IsActiveState("Cooldown"));
    EXPECT_EQ(heard, "Executing Cooldown Cooldown ");
}

TEST_F(ManagersTest, GameSpeedAndMotionAreTheGamesOwn) {
    EXPECT_EQ(GetTarselTimeScale(), 1);
    Object& managers = Create("managers", nullptr);
    managers.Add<TarselTimeScaleManager>().SetTarselTimeScale(2);
    EXPECT_EQ(GetTarselTimeScale(), 2);

    TarselTimeStopper& stopper = managers.Add<TarselTimeStopper>();
    std::string heard;
    stopper.OnTimeStop.Add(stopper, [&] { heard += stopper.IsGameRunning() ? "?" : "stop "; });
    stopper.OnTimeResume.Add(stopper, [&] { heard += stopper.IsGameRunning() ? "resume " : "?"; });
    stopper.StopGameMotion();
    stopper.StopGameMotion();
    stopper.ResumeGameMotion();
    EXPECT_EQ(heard, "stop stop resume ");
}

TEST_F(ManagersTest, RemoteValuesAreFetchedUntilTheyCome) {
    OpenRemoteConfiguration("", "settings/remote_configuration.json");
    RemoteConfigManager& manager = Create("manager", nullptr).Add<RemoteConfigManager>();
    TellService({"remote_configuration", "fails"});
    manager.InitializeRemoteConfig();
    PlayOn(10, 0.1f);
    EXPECT_FALSE(manager.RemoteConfigLoaded());
    TellService({"remote_configuration", "works"});
    PlayOn(10, 0.1f);
    EXPECT_TRUE(manager.RemoteConfigLoaded());
    EXPECT_TRUE(RemoteConfigManager::GetValue("Mine").AsBool());
    EXPECT_FALSE(RemoteConfigManager::GetValue("no such key").AsBool());
}

TEST_F(ManagersTest, RemoteCountsFitIntoASave) {
    const std::string file = testing::TempDir() + "remote_counts.json";
    ASSERT_TRUE(
        WriteFile(file, R"({"less": -3, "part": 3.9, "much": 1e12, "endless": "1e999", "word": "three"})"));
    OpenRemoteConfiguration("", file);
    Create("manager", nullptr).Add<RemoteConfigManager>().InitializeRemoteConfig();
    PlayOn(10, 0.1f);
    for (const auto& [key, count] : std::map<std::string, int>{
             {"less", 0}, {"part", 3}, {"much", 1'000'000'000}, {"endless", 0}, {"word", 0}, {"none", 0}})
        EXPECT_EQ(RemoteConfigManager::GetCount(key), count) << key;
}

}  // namespace
