#include <cmath>
#include <filesystem>

#include "bench.h"
#include "cards/card_list.h"
#include "cards/summons/card_dealer.h"
#include "cards/summons/reward_summons.h"
#include "devtools/play/script/play_script.h"
#include "engine/content/content.h"
#include "engine/drawing/rasteriser.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "engine/screen.h"
#include "scenes/app.h"
#include "scenes/server_choice.h"
#include "widgets/simple_panel.h"

// The screens with the most cards on them, played and drawn down to the pixels, against the main screen.

namespace {

constexpr int mostRewardCards = 105;

void Play(const char* line) {
    PlayLine(line, {.playFrame = [](float seconds) { StepFrame(seconds); }});
}

void PlayAndDrawFrame() {
    static DrawList list;
    static Bitmap bitmap(1080, 1920);
    StepFrame(1 / 60.0f);
    list.Clear(GetScreenSize());
    DrawScreen(list);
    Rasterize(list, bitmap);
}

void ScrollAndDrawFrame() {
    static float turn = 0;
    Find<CardList>()->GetObject().Get<ScrollView>()->SetNormalizedPosition(0.5f +
                                                                           0.5f * std::sin(turn += 0.1f));
    PlayAndDrawFrame();
}

void ShowMainScreen() {
    CloseAllScreens();
    Play("run 0.5");
}

void DealCards() {
    ShowCardsObtained(DrawRandomCards(mostRewardCards));
    while (Find<CardDealer>()->IsDealing()) Play("run 0.5");
}

void OpenInventory() {
    OpenScreen("Hero", "Allies");
    Play("run 0.5");
}

const Benchmark cards([] {
    LoadContent("content");
    const std::string folder = (std::filesystem::temp_directory_path() / "bench_cards").string();
    OpenPlayersFolder({.headless = true, .data = folder});
    ChooseServer(folder + "/server");
    LoadScene("Loading");
    // At the last level one card in six shines.
    for (const char* line : {"rich", "motion off", "section gear 20 0 0", "section skills 20 0 0",
                             "section companions 20 0 0", "section tags 20 0 0"})
        Play(line);
    SetDrawingThreads(1);
    Compare({.name = "a frame of the results with 105 cards, against the main screen",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 2,
             .ours = PlayAndDrawFrame,
             .baseline = PlayAndDrawFrame,
             .beforeOurs = DealCards,
             .beforeBaseline = ShowMainScreen});
    Compare({.name = "a frame of a full inventory that scrolls, against the main screen",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 2,
             .ours = ScrollAndDrawFrame,
             .baseline = PlayAndDrawFrame,
             .beforeOurs = OpenInventory,
             .beforeBaseline = ShowMainScreen});
    UnloadEverything();
    std::filesystem::remove_all(folder);
});

}  // namespace
