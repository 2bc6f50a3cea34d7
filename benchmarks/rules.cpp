#include "bench.h"
#include "running_game.h"

// The whole game of a well-off player without drawing: what play scripts and tests wait for.

namespace {

constexpr double playedSeconds = 600, timesFasterThanTheClock = 500;

void MeasureTenMinutes(const std::string& name, const std::string& line) {
    const double seconds = MeasureProcessorSeconds([&] { Play(line); });
    Report("game time against processor time, " + name, playedSeconds / seconds, "times", Limit::AtLeast,
           timesFasterThanTheClock);
}

const Benchmark person([] {
    const RunningGame game;
    Play("rich");
    MeasureTenMinutes("left alone", "run 10m");
    MeasureTenMinutes("played by touch", "play 10m");
});

const Benchmark party([] {
    const RunningGame game;
    BringFullParty();
    Play("run 5m");  // to enemies that stand a blow
    MeasureTenMinutes("with the fullest party", "run 10m");
});

}  // namespace
