#include <fmt/format.h>

#include <string>
#include <string_view>
#include <vector>

#include "bench.h"
#include "running_game.h"

// Plays the whole game of a well-off player without drawing, as play scripts and tests do. Compares it with a
// plain program, so that the goal is the same on every machine.

namespace {

constexpr int plainFrames = 10'000, searchesInAFrame = 20;
constexpr double dearestTenMinutes = 4;  // times as long as `PlayPlainGame`

// The least that a game does: in every frame, all objects move a little, and some are searched for by name.
struct PlainObject {
    std::string name;
    float place = 0;
    std::vector<PlainObject> children = {};

    void Move(float way) {
        place += way;
        for (PlainObject& child : children) child.Move(way);
    }
    bool Has(std::string_view wanted) const {
        if (name == wanted) return true;
        for (const PlainObject& child : children) {
            if (child.Has(wanted)) return true;
        }
        return false;
    }
};

PlainObject MakePlainGame(int floors) {
    PlainObject object = {fmt::format("An object on floor {}", floors)};
    for (int i = 0; i < 10 && floors > 0; ++i) object.children.push_back(MakePlainGame(floors - 1));
    return object;
}

void PlayPlainGame() {
    static PlainObject game = MakePlainGame(4);
    for (int frame = 0; frame < plainFrames; ++frame) {
        game.Move(0.01f);
        for (int search = 0; search < searchesInAFrame; ++search) {
            if (game.Has("No such object")) return;
        }
    }
}

void CompareTenMinutes(const std::string& name, const std::string& line) {
    const double seconds = MeasureProcessorSeconds([&] { Play(line); });
    Report("ten minutes against a plain game, " + name, seconds / MeasureProcessorSeconds(PlayPlainGame),
           "times", Limit::AtMost, dearestTenMinutes);
}

const Benchmark person([] {
    const RunningGame game;
    Play("rich");
    CompareTenMinutes("left alone", "run 10m");
    CompareTenMinutes("played by touch", "play 10m");
});

const Benchmark party([] {
    const RunningGame game;
    BringFullParty();
    Play("run 5m");  // until the enemies are strong enough to survive a hit
    CompareTenMinutes("with the fullest party", "run 10m");
});

}  // namespace
