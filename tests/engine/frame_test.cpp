#include "engine/frame.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/clock.h"
#include "engine/objects/body.h"
#include "engine/objects/collider.h"
#include "engine/objects/event.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"

namespace {

std::string trace;

void Note(const std::string& line) { trace += line + " "; }
std::string TakeTrace() { return std::exchange(trace, {}); }

struct Witness : Component {
    std::string name;
    explicit Witness(std::string name) : name(std::move(name)) {}

    void Wake() override { Note(name + ".wake"); }
    void Enabled() override { Note(name + ".enabled"); }
    void Start() override {
        Note(name + ".start");
        StartRoutine(Sequence());
        tween::Count(*this, 0, 1, 0.01f, [this](float) { Note(name + ".tween"); });
    }
    void PhysicsStep() override { Note(name + ".physics"); }
    void Update() override { Note(name + ".update"); }
    void Disabled() override { Note(name + ".disabled"); }
    void Destroyed() override { Note(name + ".destroyed"); }

    Routine Sequence() {
        Note(name + ".routine");
        co_await Frames(1);
        Note(name + ".next");
        co_await EndOfFrame();
        Note(name + ".end");
    }
};

class FrameTest : public testing::Test {
protected:
    void SetUp() override { TakeTrace(); }
    void TearDown() override { UnloadEverything(); }
};

TEST_F(FrameTest, EverythingHappensInOneOrder) {
    RegisterScene("One", [] { Create("a", nullptr, [](Object& object) { object.Add<Witness>("a"); }); });
    RegisterScene("Two", [] { Create("b", nullptr, [](Object& object) { object.Add<Witness>("b"); }); });
    LoadScene("One");
    LoadScene("Two");
    StepFrame(0.02f);
    EXPECT_EQ(TakeTrace(),
              "a.wake b.wake a.enabled b.enabled a.start a.routine b.start b.routine a.update b.update "
              "a.tween b.tween ");
    StepFrame(0.02f);
    EXPECT_EQ(TakeTrace(), "a.physics b.physics a.update b.update a.next b.next a.end b.end ");
    UnloadScene("One");
    StepFrame(0.02f);
    EXPECT_EQ(TakeTrace(), "a.disabled a.destroyed b.physics b.update ");
}

TEST_F(FrameTest, AnInactiveObjectWakesWhenItIsFirstSwitchedOn) {
    Object& object = Create("a", nullptr, [](Object& object) {
        object.SetActive(false);
        object.Add<Witness>("a");
    });
    StepFrame(0.02f);
    EXPECT_EQ(TakeTrace(), "");
    object.SetActive(true);
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(TakeTrace(), "a.wake a.enabled a.disabled a.enabled ");

    Object& other = Create("b", nullptr);
    other.SetActive(false);
    other.Add<Witness>("b");
    Create("c", nullptr, [&](Object&) { other.SetActive(true); });
    EXPECT_EQ(TakeTrace(), "b.wake b.enabled ") << "even if an object that is being built switches it on";
}

TEST_F(FrameTest, SingletonsAreFoundWhileActiveAndForgottenWhenDestroyed) {
    EXPECT_EQ(Singleton<Witness>::get(), nullptr);
    Object& object = Create("a", nullptr);
    object.SetActive(false);
    Witness& first = object.Add<Witness>("a");
    EXPECT_EQ(Singleton<Witness>::get(), nullptr);
    object.SetActive(true);
    EXPECT_EQ(Singleton<Witness>::get(), &first);
    Witness& second = Create("b", nullptr).Add<Witness>("b");
    Destroy(object);
    EXPECT_EQ(Singleton<Witness>::get(), &second);
}

// --- Routines

struct Player : Component {
    std::vector<std::string> log;
    bool ready = false;
    RoutineHandle handle;
    Pending<int> reply;

    Routine Inner() {
        log.push_back("inner");
        co_await Seconds(0);
        log.push_back("inner done");
    }
    Routine Outer() {
        co_await Inner();
        log.push_back("outer");
        co_await Until([this] { return ready; });
        log.push_back("ready");
        log.push_back(std::to_string(co_await reply));
        co_await Seconds(0.1f);
        log.push_back("late");
    }
    Routine StopsItself() {
        co_await Frames(1);
        handle.Stop();
        log.push_back("runs on to its next wait");
        co_await Frames(1);
        log.push_back("never");
    }
    Routine DestroysItself() {
        co_await Frames(1);
        Destroy(GetObject());
        log.push_back("still here");
        co_await Frames(1);
        log.push_back("never");
    }
};

TEST_F(FrameTest, RoutinesWaitForFramesTimeConditionsRepliesAndEachOther) {
    Player& player = Create("player", nullptr).Add<Player>();
    const RoutineHandle handle = player.StartRoutine(player.Outer());
    EXPECT_EQ(player.log, (std::vector<std::string>{"inner"}));
    StepFrame(0.04f);
    StepFrame(0.04f);
    EXPECT_EQ(player.log.back(), "outer");
    player.ready = true;
    StepFrame(0.04f);
    EXPECT_EQ(player.log.back(), "ready");
    player.reply.Finish(42);
    StepFrame(0.04f);
    EXPECT_EQ(player.log.back(), "42");
    StepFrame(0.04f);
    StepFrame(0.04f);
    EXPECT_EQ(player.log.back(), "42");
    StepFrame(0.04f);
    EXPECT_EQ(player.log.back(), "late");
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_TRUE(handle.IsSet());
}

TEST_F(FrameTest, RoutinesEndWithTheirObjectButGoOnInADisabledComponent) {
    Player& player = Create("player", nullptr).Add<Player>();
    player.handle = player.StartRoutine(player.StopsItself());
    RoutineHandle other = player.StartRoutine(player.Outer());
    player.SetEnabled(false);
    for (int i = 0; i < 3; ++i) StepFrame(0.02f);
    EXPECT_EQ(player.log,
              (std::vector<std::string>{"inner", "runs on to its next wait", "inner done", "outer"}));
    player.GetObject().SetActive(false);
    EXPECT_FALSE(other.IsRunning());
    EXPECT_FALSE(player.StartRoutine(player.Outer()).IsSet());

    player.GetObject().SetActive(true);
    player.log.clear();
    player.StartRoutine(player.DestroysItself());
    const Ref<Player> reference = player;
    StepFrame(0.02f);
    EXPECT_FALSE(reference);
    StepFrame(0.02f);
}

// --- Tweens

struct Lamp : Component {
    float brightness = 0;
    Color color = {0, 0, 0, 255};
};

TEST_F(FrameTest, TweensEndExactlyAndNeverCompleteWhenKilled) {
    Lamp& lamp = Create("lamp", nullptr).Add<Lamp>();
    int completed = 0;
    tween::To(lamp, &Lamp::brightness, 10.0f, 0.1f).SetEase(Ease::Linear).OnComplete([&] { ++completed; });
    tween::To(lamp, &Lamp::color, Color{255, 0, 0, 255}, 0.1f);
    lamp.GetObject().SetActive(false);
    StepFrame(0.05f);
    EXPECT_FLOAT_EQ(lamp.brightness, 5);
    StepFrame(0.06f);
    EXPECT_EQ(lamp.brightness, 10);
    EXPECT_EQ(lamp.color.r, 255);
    EXPECT_EQ(completed, 1);

    tween::To(lamp, &Lamp::brightness, 0.0f, 0.1f).OnComplete([&] { ++completed; });
    tween::Move(lamp.GetObject(), {5, 0, 0}, 0.1f).SetEase(Ease::Linear);
    tween::Kill(lamp);
    StepFrame(0.05f);
    EXPECT_EQ(lamp.brightness, 10);
    EXPECT_FLOAT_EQ(lamp.GetObject().position.x, 2.5f);
    EXPECT_EQ(completed, 1);

    tween::To(lamp, &Lamp::brightness, 3.0f, 0);
    EXPECT_EQ(lamp.brightness, 3);
    tween::Count(lamp, 0, 1, 0, [&](float) { tween::To(lamp, &Lamp::brightness, 5.0f, 1); }).OnComplete([&] {
        ++completed;
    });
    StepFrame(0.05f);
    EXPECT_EQ(completed, 2) << "the end of this tween, not of the one that it started";

    tween::To(lamp, &Lamp::brightness, 0.0f, 0.01f).OnComplete([&] { ++completed; });
    Destroy(lamp.GetObject());
    StepFrame(0.05f);
    EXPECT_EQ(completed, 2);
}

// --- Contacts

struct Target : Component {
    int touches = 0;
    void Touched(Component&) override { ++touches; }
};

TEST_F(FrameTest, AContactIsReportedOnceToBothSides) {
    Object& bullet = Create("bullet", nullptr);
    bullet.Add<Collider>().seeks = true;
    Target& shooter = bullet.Add<Target>();
    Object& zombie = Create("zombie", nullptr);
    zombie.position.x = 3;
    zombie.Add<Collider>();
    Target& target = zombie.Add<Target>();
    StepFrame(0.1f);
    EXPECT_EQ(target.touches, 0);
    bullet.position.x = 2.5f;
    StepFrame(0.1f);
    EXPECT_EQ(target.touches, 1);
    EXPECT_EQ(shooter.touches, 1);
}

TEST_F(FrameTest, ATurnedBoxIsFoundByItsShapeAndLayer) {
    Collider& wall = Create("wall", nullptr).Add<Collider>();
    wall.size = {10, 2};
    wall.layer = 1 << 2;
    wall.GetObject().angle = 90;
    EXPECT_NEAR((wall.ClosestPoint({4, 3}) - Vec2{1, 3}).Length(), 0, 1e-4);
    EXPECT_EQ(OverlapCircle({0, 5.5f}, 1, wall.layer).size(), 1u);
    EXPECT_EQ(OverlapCircle({0, 0}, 0, wall.layer).size(), 1u);
    EXPECT_TRUE(OverlapCircle({4, 0}, 1, wall.layer).empty());
    EXPECT_TRUE(OverlapCircle({0, 0}, 1, 1 << 1).empty());
    EXPECT_TRUE(OverlapCircle({0, 0}, -0.5f).empty());
}

TEST_F(FrameTest, ABodyFliesAsPredictedAtEveryFrameRate) {
    for (const int frames : {1, 30, 144}) {
        Body& body = Create("grenade", nullptr).Add<Body>();
        body.mass = 2;
        body.gravityScale = 3;
        const Vec2 predicted = body.PredictFlight({20, 40}, 1);
        EXPECT_NEAR((predicted - Vec2{10, 20 - 3 * 9.81f / 2}).Length(), 0, 1e-3);
        body.AddImpulse({20, 40});
        for (int i = 0; i < frames; ++i) StepFrame(1.0f / static_cast<float>(frames));
        EXPECT_NEAR((body.GetObject().position.Flat() - predicted).Length(), 0, 1e-3);
    }
}

TEST_F(FrameTest, AFastBodyStopsAtAThinWall) {
    struct Sticky : Body {
        void Touched(Component&) override { isKinematic = true; }
    };
    Object& wall = Create("wall", nullptr);
    wall.position.x = 7;
    wall.Add<Collider>().size = {0.01f, 50};
    Object& dart = Create("dart", nullptr);
    dart.Add<Collider>().seeks = true;
    dart.Add<Sticky>().AddImpulse({400, 0});
    StepFrame(0.05f);
    EXPECT_NEAR(dart.position.x, 6.5, 0.15);
}

TEST_F(FrameTest, SearchesKeepTheOrderOfCreationWhenSomeAreDestroyed) {
    struct Special : Target {};
    Target& first = Create("first", nullptr).Add<Target>();
    Target* second = &Create("second", nullptr).Add<Special>();
    Target* third = &Create("third", nullptr).Add<Target>();
    Target* fourth = &Create("fourth", nullptr).Add<Target>();
    Destroy(first.GetObject());
    StepFrame(0);
    EXPECT_EQ(FindAll<Target>(), (std::vector{second, third, fourth}));
}

// --- Destroying anywhere

// Whenever the engine calls one of these components, it may destroy a random one of them, even itself.
struct Vandal : Component {
    static inline std::vector<Ref<Vandal>> all;
    static inline Event<> shout;
    static inline std::uint32_t seed = 1;

    static std::uint32_t Roll(std::uint32_t sides) {
        seed = seed * 1664525 + 1013904223;
        return (seed >> 8) % sides;
    }
    static void Strike() {
        if (const Ref<Vandal> victim = all[Roll(static_cast<std::uint32_t>(all.size()))])
            Destroy(victim->GetObject());
    }

    void Wake() override { shout.Add(*this, &Vandal::Hear); }
    void Start() override { StartRoutine(Sequence()); }
    void Update() override {
        if (Roll(8) == 0) Strike();
    }
    void Disabled() override {
        if (Roll(8) == 0) Strike();
    }
    void Hear() {
        if (Roll(8) == 0) Strike();
    }
    Routine Wait() {
        co_await Frames(1);
        if (Roll(4) == 0) Strike();
    }
    Routine Sequence() {
        for (;;) {
            co_await Wait();
            tween::Move(GetObject(), {1, 1, 0}, 0.03f).OnComplete([this] { Hear(); });
            tween::Count(*this, 0, 1, 0.03f, [](float) {
                if (Roll(16) == 0) Strike();
            });
        }
    }
};

TEST_F(FrameTest, AnythingMayDestroyAnythingAtAnyTime) {
    // For a longer run by hand, set DESTROYS to the number of objects to destroy.
    const char* wish = std::getenv("DESTROYS");
    const int wanted = wish ? std::atoi(wish) : 20000;
    Vandal::all.assign(64, nullptr);
    int destroyed = 0;
    while (destroyed < wanted) {
        for (Ref<Vandal>& vandal : Vandal::all) {
            if (vandal) continue;
            ++destroyed;
            Object* parent = nullptr;
            if (const Ref<Vandal> other = Vandal::all[Vandal::Roll(64)]; other && Vandal::Roll(3) == 0) {
                parent = &other->GetObject();
            }
            vandal = Create("vandal", parent).Add<Vandal>();
        }
        Vandal::shout.Raise();
        StepFrame(0.02f);
    }
    const auto alive = std::ranges::count_if(Vandal::all, [](const auto& vandal) { return vandal.Get(); });
    EXPECT_EQ(FindAll<Vandal>().size(), static_cast<std::size_t>(alive));
}

}  // namespace
