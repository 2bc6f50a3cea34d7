#include <filesystem>

#include "bench.h"
#include "devtools/play/script/play_script.h"
#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "engine/screen.h"
#include "framework/game_speed.h"
#include "scenes/app.h"
#include "scenes/server_choice.h"
#include "widgets/simple_panel.h"

// A player who has been everywhere pays no more for a frame than one who has just come.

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

void AddClosedScreens() {
    for (int i = 0; i < screenCount; ++i) {
        screens.push_back(
            &CreateCanvas("Crowded", canvas_order::window, [](Object& screen) { screen.Add<Crowded>(); }));
        screens.back()->Get<Crowded>()->Show();
    }
    StepFrame(0.02f);
    CloseAllScreens();
    for (int i = 0; i < 20; ++i) StepFrame(0.05f);
}

void RemoveScreens() {
    for (Object* screen : std::exchange(screens, {})) Destroy(*screen);
    StepFrame(0);
}

// Something comes and goes in every frame of a fight.
void PlayAndDrawFrame() {
    static DrawList list;
    Destroy(Create("Spark", nullptr, [](Object& spark) { spark.Add<Box>(); }));
    StepFrame(1 / 60.0f);
    list.Clear(GetScreenSize());
    DrawScreen(list);
}

const Benchmark hiddenScreens([] {
    LoadContent("content");
    const std::string folder = (std::filesystem::temp_directory_path() / "bench_hidden_screens").string();
    OpenPlayersFolder({.headless = true, .data = folder});
    ChooseServer(folder + "/server");
    LoadScene("Loading");
    PlayLine("ready", {.playFrame = [](float seconds) { StepFrame(seconds); }});
    Singleton<TarselTimeStopper>::get()->StopGameMotion();  // so that both see the same street
    Compare({.name = "a frame of the main screen with 70 hidden screens, against none",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 1.2,
             .ours = PlayAndDrawFrame,
             .baseline = PlayAndDrawFrame,
             .beforeOurs = AddClosedScreens,
             .beforeBaseline = RemoveScreens});
    UnloadEverything();
    std::filesystem::remove_all(folder);
});

}  // namespace
