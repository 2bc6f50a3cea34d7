#include "bench.h"
#include "engine/frame.h"
#include "framework/game_speed.h"
#include "running_game.h"
#include "widgets/simple_panel.h"

// Tests that a frame takes no longer for a player who has opened many screens than for a new one.

namespace {

constexpr int screenCount = 70, rowsOnAScreen = 40;

class Crowded : public ISimplePanel {
    void Build() override {
        Object& list = AddScrollList(MakeWindow("Crowded", {960, 1400}), Fill(40)).content;
        for (int i = 0; i < rowsOnAScreen; ++i) {
            Frame& row = AddFrame(list, {Stretch(), Top(0, 120)}, frames::panel, theme::card);
            AddTile(row, At(12, 12, 96, 96), theme::rare, "icons/gem");
            AddLabel(row, At(130, 20, 400, 80), "A row");
            AddPriceButton(row, "Buy", {Right(12, 240), Middle(100)}, "BUY", "icons/coin");
        }
    }
};

std::vector<Object*> screens;

// Plays the first frames after a lot was built or freed, so that they are not measured. They are slow,
// because caches are cold and pictures have to be drawn.
void LetSettle() {
    for (int i = 0; i < 20; ++i) PlayAndListFrame(0.05f);
}

void AddClosedScreens() {
    for (int i = 0; i < screenCount; ++i) {
        screens.push_back(
            &CreateCanvas("Crowded", canvas_order::window, [](Object& screen) { screen.Add<Crowded>(); }));
        screens.back()->Get<Crowded>()->Show();
    }
    StepFrame(0.02f);
    CloseAllScreens();
    LetSettle();
}

void RemoveScreens() {
    for (Object* screen : std::exchange(screens, {})) Destroy(*screen);
    LetSettle();
}

// Creates and destroys an object, as a fight does all the time.
void SparkAndListFrame() {
    Destroy(Create("Spark", nullptr, [](Object& spark) { spark.Add<Box>(); }));
    PlayAndListFrame();
}

const Benchmark hiddenScreens([] {
    const RunningGame game;
    Play("ready");
    Singleton<TarselTimeStopper>::get()->StopGameMotion();  // both measurements must see the same street
    Compare({.name = "a frame of the main screen with 70 hidden screens, against none",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 1.2,
             .ours = SparkAndListFrame,
             .baseline = SparkAndListFrame,
             .beforeOurs = AddClosedScreens,
             .beforeBaseline = RemoveScreens});
});

}  // namespace
