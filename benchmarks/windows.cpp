#include <SDL2/SDL_ttf.h>
#include <fmt/core.h>

#include <algorithm>
#include <numeric>
#include <vector>

#include "bench.h"
#include "devtools/play/person.h"
#include "devtools/play/script/survey.h"
#include "engine/drawing/rasteriser.h"
#include "running_game.h"
#include "widgets/simple_panel.h"

// Measures every window and page of a well-off player in processor time. One thread draws all pixels.
//
// When a window opens for the first time, the outlines of its drawings and letters are filled. So this is
// compared with the font library, which does the same for letters.

namespace {

constexpr int framesToOpen = 100;  // the slowest window, the map of Special Ops, takes 90
constexpr int framesToCompare = 3, rounds = 5;
constexpr std::size_t namedWindows = 5;
constexpr double dearestOpening = 5;  // times as long as `MeasureLetters`
constexpr double dearestFrame = 2;    // times as long as a frame of the main fight

struct Cost {
    std::string window;
    double figure;
};

// Reports the worst few windows, all others that miss the goal, and the median.
void ReportWorst(const std::string& name, std::vector<Cost> costs, const std::string& unit, double wanted) {
    std::ranges::sort(costs, std::greater(), &Cost::figure);
    for (std::size_t i = 0; i < costs.size() && (i < namedWindows || costs[i].figure > wanted); ++i)
        Report(name + costs[i].window, costs[i].figure, unit, Limit::AtMost, wanted);
    Report(name + "the median of " + std::to_string(costs.size()), costs[costs.size() / 2].figure, unit,
           Limit::AtMost, wanted);
}

// Keeps the font in memory: otherwise, reading its file would take most of the time.
TTF_Font* OpenFont() {
    std::size_t length = 0;
    const void* const file = SDL_LoadFile("/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", &length);
    return TTF_OpenFontRW(SDL_RWFromConstMem(file, static_cast<int>(length)), 1, 100);
}

double MeasureLetters() {
    static TTF_Font* const font = OpenFont();
    return MeasureProcessorSeconds([] {
        for (int size = 75; size < 125; ++size) {
            TTF_SetFontSize(font, size);  // each size is drawn anew
            SDL_FreeSurface(TTF_RenderUTF8_Blended(font, "ABCDEFGHIJKLMNOPQRSTUVWXYZ", {255, 255, 255, 255}));
        }
    });
}

void LetSettle() {
    for (int i = 0; i < framesToOpen; ++i) PlayAndListFrame();
}

double MeasureFrame() {
    double best = 1e9;
    for (int i = 0; i < framesToCompare; ++i)
        best = std::min(best, MeasureProcessorSeconds(PlayAndDrawFrame));
    return best;
}

// Returns the median of some rounds, which are seconds apart. A single one may come while other programs are
// busy, or while a boss' banner hides the street, which halves the time of a frame.
double MeasureInRounds(const std::function<double()>& measure) {
    std::vector<double> figures(rounds);
    std::ranges::generate(figures, measure);
    std::ranges::sort(figures);
    return figures[rounds / 2];
}

double MeasureSettledFrame() {
    LetSettle();
    return MeasureFrame();
}

// Measures the main fight and the window in turn, so that a busy machine slows both.
double CompareFrame(const Sight& sight) {
    return MeasureInRounds([&] {
        const double fight = MeasureSettledFrame();
        sight.open();
        const double window = MeasureSettledFrame();
        CloseAllScreens();
        return window / fight;
    });
}

// While a window opens, its drawings are made one after another. So this returns how much longer these frames
// take than as many later ones, plus the time of one whole frame.
double MeasureOpening(const Sight& sight) {
    const double first = MeasureProcessorSeconds([&] {
        sight.open();
        LetSettle();
    });
    return first - MeasureProcessorSeconds(LetSettle) + MeasureProcessorSeconds(PlayAndDrawFrame);
}

// Windows that only a side mode opens, and the lines of a play script that lead there.
struct Trip {
    std::string window;
    std::vector<const char*> lines;
};
const Trip trips[] = {
    {"King's ransom", {"enter zombie_king", "until screen \"King's ransom\" max 60"}},
    {"Party", {"giant"}},  // the window "World Boss" only leads here
    {"Boss result",
     {"giant", "press Party/Autofill", "press Party/Fight", "until screen \"Boss result\" max 300"}},
    {"Grenades won",
     {"press Tabs/Camp", "run 1", "press Camp/Grenades", "run 1", "press Grenades/Play",
      "until grenades phase holding max 20", "lobs"}},
    {"Grenades lost",
     {"press Tabs/Camp", "run 1", "press Camp/Grenades", "run 1", "press Grenades/Play",
      "until grenades phase holding max 20", "range 12", "press Controls/Down",
      "every 2 drag 390 1290 600 1290", "until grenades phase lost max 15m", "stop"}},
};

// Measures how long a side mode's window takes to open, from the frame in which the mode opens it. Drawings
// that the mode itself needs in these frames count as well.
double MeasureOpening(const Trip& trip) {
    std::vector<double> frames;
    const auto playFrame = [&](float step) {
        const double seconds = MeasureProcessorSeconds([&] { PlayAndListFrame(step); });
        if (!frames.empty() || Sees(trip.window)) frames.push_back(seconds);
    };
    for (const char* line : trip.lines) Play(line, playFrame);
    Play(fmt::format("expect seen \"{}\"", trip.window));
    while (frames.size() < 2 * framesToOpen) playFrame(1 / 60.0f);
    const auto sum = [&](int first) {
        return std::accumulate(&frames[first], &frames[first] + framesToOpen, 0.0);
    };
    return sum(0) - sum(framesToOpen) + MeasureProcessorSeconds(PlayAndDrawFrame);
}

const Benchmark windows([] {
    const RunningGame game;
    Play("rich");
    SetDrawingThreads(1);
    LetSettle();
    fmt::print("{:<62} {:9.1f} ms\n", "a frame of the main fight, drawn by one thread",
               1000 * MeasureInRounds(MeasureSettledFrame));
    std::vector<Cost> openings, frames;
    for (const Sight& sight : ListSights()) {
        Play("motion off", PlayAndListFrame);  // keeps the fight's own new drawings out of the result
        LetSettle();
        openings.push_back({sight.name, MeasureOpening(sight) / MeasureLetters()});
        Play("motion on", PlayAndListFrame);
        CloseAllScreens();
        frames.push_back({sight.name, CompareFrame(sight)});
    }
    ReportWorst("first opening against letters: ", openings, "times", dearestOpening);
    ReportWorst("a frame against the main fight: ", frames, "times", dearestFrame);
});

const Benchmark windowsOfSideModes([] {
    const RunningGame game;
    Play("rich");
    SetDrawingThreads(1);
    for (const Trip& trip : trips) {
        Report("first opening against letters: " + trip.window, MeasureOpening(trip) / MeasureLetters(),
               "times", Limit::AtMost, dearestOpening);
        const double window = MeasureInRounds(MeasureSettledFrame);
        Play(fmt::format("expect seen \"{}\"", trip.window));
        Play("expect playable", PlayAndListFrame);
        Report("a frame against the main fight: " + trip.window,
               window / MeasureInRounds(MeasureSettledFrame), "times", Limit::AtMost, dearestFrame);
    }
});

}  // namespace
