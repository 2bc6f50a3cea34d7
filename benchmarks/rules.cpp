#include "bench.h"
#include "running_game.h"

// Plays the whole game of a well-off player without drawing, as play scripts and tests do.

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
    Play("run 5m");  // until the enemies are strong enough to survive a hit
    MeasureTenMinutes("with the fullest party", "run 10m");
});

}  // namespace
