#include <cmath>

#include "bench.h"
#include "cards/card_list.h"
#include "cards/summons/claim_shop_list_items.h"
#include "cards/summons/reward_summons.h"
#include "engine/drawing/rasteriser.h"
#include "running_game.h"
#include "widgets/simple_panel.h"

// Compares the screens that have the most cards with the main screen. All frames are played and drawn.

namespace {

constexpr int mostRewardCards = 105;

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
    ShowSimpleClaim(DrawRandomCards(mostRewardCards));
    while (Find<ClaimShopListItems>()->IsDealing()) Play("run 0.5");
}

void OpenInventory() {
    OpenScreen("Hero", "Companions");
    Play("run 0.5");
}

const Benchmark cards([] {
    const RunningGame game;
    // At the last level of the summons, one card in six has rays of light around it.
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
});

}  // namespace
