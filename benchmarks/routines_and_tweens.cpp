#include <vector>

#include "bench.h"
#include "engine/clock.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"

namespace {

constexpr int count = 10000;

struct Counter : Component {
    int count = 0;
    float value = 0;

    Routine CountSeconds(float seconds) {
        while (true) {
            co_await Seconds(seconds);
            ++count;
        }
    }
};

void PlayRoutines() {
    AdvanceClock(0.001f, 0.001f);
    ResumeRoutines();
}

// Compares ten thousand routines with as many plain functions. Each adds 1 to a counter at regular intervals.
void CompareRoutines(const char* name, float seconds) {
    Counter& counter = Create("Counter", nullptr).Add<Counter>();
    for (int i = 0; i < count; ++i) counter.StartRoutine(counter.CountSeconds(seconds));
    std::vector<std::function<void()>> functions;
    for (int i = 0; i < count; ++i) {
        functions.push_back([&counter, seconds, next = Now().gameTime]() mutable {
            if (Now().gameTime < next) return;
            next = Now().gameTime + seconds;
            ++counter.count;
        });
    }
    Compare({.name = name,
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 4,
             .ours = PlayRoutines,
             .baseline = [&] {
                 AdvanceClock(0.001f, 0.001f);
                 for (const auto& function : functions) function();
             }});
    UnloadEverything();
}

const Benchmark routines([] {
    CompareRoutines("10,000 waiting routines, against std::function calls", 1);
    CompareRoutines("10,000 routines that go on in every frame, against the same", 0);
});

const Benchmark tweens([] {
    std::vector<Counter*> counters;
    for (int i = 0; i < count; ++i) counters.push_back(&Create("Counter", nullptr).Add<Counter>());
    for (Counter* counter : counters) tween::To(*counter, &Counter::value, 1.0f, 1e6f);

    // The simplest possible tween.
    struct Plain {
        float* field;
        float from, to, elapsed, duration;
    };
    std::vector<Plain> plain;
    for (Counter* counter : counters) plain.push_back({&counter->value, 0, 1, 0, 1e6f});
    Compare({.name = "10,000 tweens, against a plain loop",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .ours =
                 [] {
                     AdvanceClock(0.001f, 0.001f);
                     UpdateTweens();
                 },
             .baseline =
                 [&] {
                     for (Plain& tween : plain) {
                         tween.elapsed += 0.001f;
                         const float rest = 1 - tween.elapsed / tween.duration;
                         *tween.field = tween.from + (tween.to - tween.from) * (1 - rest * rest);
                     }
                 }});
    UnloadEverything();
});

}  // namespace
