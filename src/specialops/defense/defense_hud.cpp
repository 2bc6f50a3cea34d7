// The display over a defense: the wave, the zombies that are left of it, and the life of the base.

#include "specialops/defense/defense_hud.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/clock.h"
#include "engine/interface/screens.h"
#include "specialops/defense/horde_defense_enemy_manager.h"
#include "specialops/defense/horde_defense_manager.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_hud.h"
#include "specialops/special_ops_pieces.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float warningEasing = 12;  // speed of the fade, as a multiple of the remaining change

class DefenseHud : public HordeHud {
public:
    explicit DefenseHud(HordeDefenseManager& run) : HordeHud(run, {"The base has fallen", "Wave", false}) {}

    void Update() override {
        HordeHud::Update();
        const int wave = std::min(run.GetWave(), wavesOfLevel);
        ShowCount(*wavesText, fmt::format("Wave {}/{}", wave, wavesOfLevel));
        ShowCount(*enemiesRemaining,
                  std::to_string(run.GetObject().Get<HordeDefenseEnemyManager>()->enemiesWaveToKill));
        road->value = static_cast<float>(wave - 1) / (wavesOfLevel - 1);
        for (int i = 0; i < wavesOfLevel - 1; ++i) {
            marks[i]->color = i + 1 < wave ? theme::number : i + 1 == wave ? theme::text : theme::quiet;
        }
        const bool isIdle = run.AreTimersRunning() && !run.startingCharacter->canShot;
        warning->alpha +=
            ((isIdle ? 1.0f : 0.0f) - warning->alpha) * std::min(warningEasing * Now().frameSeconds, 1.0f);
    }

private:
    void BuildPanel(Frame& panel) override {
        wavesText = &AddLabel(panel, At(28, 18, 256, 66), "", {52, theme::text});
        wavesText->GetObject().name = "Wave";
        road = &AddSlider(panel, {Stretch(316, 296), Top(42, 20)}, theme::number);
        road->rim = 0;
        for (int i = 0; i < wavesOfLevel; ++i) {
            const bool isBoss = i == wavesOfLevel - 1;
            const float part = static_cast<float>(i) / (wavesOfLevel - 1), size = isBoss ? 64 : 38;
            marks.push_back(&AddWaveMark(*road, {{part, -size / 2, part, size / 2}, Middle(size)},
                                         theme::danger, isBoss ? "icons/boss" : ""));
        }
        enemiesRemaining = &AddCount(panel, {Right(24, 190), Top(20, 64)}, "icons/skull", "Zombies left");
        AddImage(panel, At(18, 106, 84, 84), "icons/defense");
        AddLife(panel, {Stretch(104, 280), Top(116, 68)}, {Right(22, 240), Top(108, 80)});

        warning = &AddBox(*this, {Stretch(30, 30), Top(262, 56)}, "Warning");
        warning->alpha = 0;
        AddLabel(*warning, Fill(), "Leave the ring to shoot!", {44, theme::number}, Align::Center);
    }

    Label *wavesText = nullptr, *enemiesRemaining = nullptr;
    Slider* road = nullptr;
    Box* warning = nullptr;
    std::vector<Frame*> marks;
};

}  // namespace

void BuildDefenseHud(HordeDefenseManager& run) {
    CreateCanvas("Run", canvas_order::mainScreen, [&run](Object& canvas) { canvas.Add<DefenseHud>(run); });
}
