#include <algorithm>
#include <vector>

#include "bench.h"
#include "devtools/play/script/conditions.h"
#include "running_game.h"

// A well-off player looks at every window and goes into every mode, again and again. All drawings are made.

namespace {

constexpr int tours = 10;
constexpr double mostMegabytes = 250;
constexpr double slack = 1.02;  // because the atlas pages are not always equally full

const std::vector<const char*> trips[] = {
    {"survey"},
    {"dungeontrips 3"},
    {"gianttrips 1"},
    {"press Tabs/Camp", "run 1", "press Camp/Grenades", "run 1", "press Grenades/Play", "run 8"},
    {"ops IM1_Z1_L1", "steer 20"},  // survival
    {"ops IM1_Z2_L6", "steer 20"},  // defense
};

double TakeTour() {
    for (const auto& trip : trips) {
        for (const char* line : trip) Play(line, PlayAndListFrame);
        Play("expect playable", PlayAndListFrame);
    }
    PlayAndDrawFrame();
    return std::get<double>(*ReadGame({"memory"}));
}

const Benchmark memory([] {
    const RunningGame game;
    Play("rich");
    const double first = TakeTour();
    Report("memory after every window and mode", first, "MB", Limit::AtMost, mostMegabytes);
    double last = 0;
    for (int i = 1; i < tours; ++i) last = TakeTour();
    Report("memory after ten times as much", last, "MB", Limit::AtMost,
           std::min(first * slack, mostMegabytes));
});

}  // namespace
