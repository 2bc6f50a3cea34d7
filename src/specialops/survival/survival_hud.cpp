// The display over a survival run: life, stars, the clock, the bar of waves, the time to the next card, and
// counts.

#include "specialops/survival/survival_hud.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/clock.h"
#include "engine/interface/screens.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/run/horde_hud.h"
#include "specialops/special_ops_pieces.h"
#include "specialops/special_ops_settings.h"
#include "specialops/survival/horde_survival_enemy_manager.h"
#include "specialops/survival/horde_survival_manager.h"
#include "specialops/survival/horde_survival_time_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float emptyingSeconds = 0.15f, countFadeSeconds = 0.2f;
constexpr float countsTop = 250, countHeight = 64;

class SurvivalHud : public HordeHud {
public:
    explicit SurvivalHud(HordeSurvivalManager& run)
        : HordeHud(run, {"You are down", "Minute", true}), survival(run) {}

    void Update() override {
        HordeHud::Update();
        ShowTime(survival.GetTimeManager());
        ShowCounts();
    }

private:
    float GetHeightBelowPanel() const override { return countHeight; }

    void BuildPanel(Frame& panel) override {
        AddImage(panel, At(18, 20, 72, 72), "icons/heart");
        AddLife(panel, {Stretch(94, 512), Top(24, 62)}, {Right(306, 198), Top(20, 66)});
        AddImage(panel, {Right(232, 54), Top(28, 54)}, "icons/clock");
        clock = &AddLabel(panel, {Right(24, 200), Top(22, 66)}, "", {56, theme::text});
        clock->GetObject().name = "Clock";
        BuildRoad(panel);

        nextCard = &AddLabel(panel, At(36, 164, 330, 40), "", theme::small);
        nextCard->GetObject().name = "Next card";
        cardBar = &AddSlider(panel, {Stretch(390, 50), Top(168, 32)}, theme::rare);
        cardIcon = &AddImage(panel, {Right(24, 54), Top(154, 54)}, "icons/cards").GetObject();

        counts = &AddBox(*this, {Middle(660, -48), Top(countsTop, countHeight)}, "Counts");
        counts->GetObject().SetSiblingIndex(1);
        gems = &AddCount(*counts, At(0, 0, 200, countHeight), "icons/run_gem", "Gems");
        kills = &AddCount(*counts, At(230, 0, 200, countHeight), "icons/skull", "Kills");
        cards = &AddCount(*counts, At(460, 0, 200, countHeight), "icons/cards", "Cards taken");
    }

    void BuildRoad(Frame& panel) {
        road = &AddSlider(panel, {Stretch(36, 50), Top(114, 32)}, theme::action);
        road->maximum = static_cast<float>(GetChosenZone().GetTotalTime(GetChosenLevel()));
        for (const int time : GetChosenZone().GetWaveTimes(GetChosenLevel())) {
            const bool isBoss = time == 0, isElite = marks.size() % 2 == 1;
            const float part = 1 - static_cast<float>(time) / road->maximum, size = isBoss ? 66 : 50;
            marks.push_back(&AddWaveMark(*road, {{part, -size / 2, part, size / 2}, Middle(size)},
                                         isBoss    ? theme::danger
                                         : isElite ? theme::special
                                                   : theme::quiet,
                                         isBoss    ? "icons/crown"
                                         : isElite ? "icons/boss"
                                                   : "icons/skull"));
        }
    }

    void ShowTime(const HordeSurvivalTimeManager& time) {
        clock->text = fmt::format("{:02}:{:02}", time.currentPlaytime / 60, time.currentPlaytime % 60);
        clock->color = time.timeEnded ? theme::danger : theme::text;
        nextCard->text = time.timeEnded
                             ? "<color=#FF7C8C>Boss Fight!"
                             : fmt::format("Next card in <color=#FFD23C>{}s", time.timeTillNextDecision);
        cardIcon->SetActive(!time.timeEnded);

        const auto period = static_cast<float>(time.decisionPeriod);
        Glide(*cardBar, time.timeEnded ? 1 : 1 - static_cast<float>(time.timeTillNextDecision) / period,
              1 / period);
        Glide(*road, road->maximum - static_cast<float>(time.currentPlaytime), 1);
        for (int i = 0; i < std::min(survival.wavesCompleted, wavesOfLevel - 1); ++i) {
            marks[i]->GetObject().Get<Box>()->alpha = 0.45f;
        }
    }

    void ShowCounts() {
        ShowCount(*gems, std::to_string(run.GetDecisions().gemsAmount));
        ShowCount(*kills, std::to_string(run.GetObject().Get<HordeSurvivalEnemyManager>()->enemiesKilled));
        ShowCount(*cards, std::to_string(run.decisionsTaken));
        // Hides the counts while cards are offered: on short screens, the cards' heading needs their place.
        const float step = Now().frameSeconds / countFadeSeconds;
        const bool isChoosing = run.GetState() == HordeManager::State::Choosing;
        counts->alpha = std::clamp(counts->alpha + (isChoosing ? -step : step), 0.0f, 1.0f);
        Singleton<UnlockInformationDisplay>::get()->shownTop =
            isChoosing ? countsTop : countsTop + countHeight + 26;
    }

    // Moves a bar smoothly, although the clock counts in whole seconds.
    static void Glide(Slider& bar, float goal, float eachSecond) {
        const float seconds = Now().frameSeconds;
        bar.value = goal > bar.value ? std::min(bar.value + eachSecond * seconds, goal)
                                     : std::max(bar.value - seconds / emptyingSeconds, goal);
    }

    HordeSurvivalManager& survival;
    Label *clock = nullptr, *nextCard = nullptr, *gems = nullptr, *kills = nullptr, *cards = nullptr;
    Slider *road = nullptr, *cardBar = nullptr;
    Object* cardIcon = nullptr;
    Box* counts = nullptr;
    std::vector<Frame*> marks;
};

}  // namespace

void BuildSurvivalHud(HordeSurvivalManager& run) {
    CreateCanvas("Run", canvas_order::mainScreen, [&run](Object& canvas) { canvas.Add<SurvivalHud>(run); });
}
