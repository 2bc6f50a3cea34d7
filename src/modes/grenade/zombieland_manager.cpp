#include "modes/grenade/zombieland_manager.h"

#include "engine/content/named_asset.h"
#include "framework/idle_number.h"
#include "platform/preferences.h"
#include "startup/scenes/game_modes.h"
#include "widgets/simple_panel.h"

namespace {

constexpr char levelKey[] = "ParabolicLevel";

const NamedAsset<GameModeSO> parabolicMode("GrenadeMode");

// The window from which the player enters grenade defense.
class ZombielandManager : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Grenades", {880, 940}, "icons/grenade");
        Frame& banner = AddFrame(panel, {Stretch(36, 36), Top(84, 350)}, frames::panel, theme::selected);
        AddImage(banner, {Stretch(7, 7), Bottom(7, 280)}, "camp_skyline/skyline").stretched = true;
        AddImage(banner, Fill(14), "camp/grenades");
        AddParagraph(panel, {Stretch(50, 50), Top(450, 110)},
                     "Pull back, let go, and let barrels, weights and wires do the rest.", theme::detail);
        const auto addFigure = [&](Span across, const std::string& name, const std::string& text) {
            Frame& well = AddFrame(panel, {across, Top(576, 156)}, frames::panel, theme::well);
            AddLabel(well, {Stretch(), Top(16, 44)}, name, theme::small, Align::Center);
            AddLabel(well, {Stretch(), Top(62, 74)}, text, {56, theme::number}, Align::Center)
                .GetObject()
                .name = name;
        };
        const int levelParabolic = GetStoredParabolicLevel();
        addFigure(Left(36, 396), "Level", std::to_string(levelParabolic));
        addFigure(Right(36, 396), "Score for a win",
                  "<sprite=icons/star> " + FormatParabolicReward(levelParabolic));
        AddActionButton(panel, "Play", {Middle(480), Bottom(40, 130)}, theme::buy, "Play")
            .OnClick.Add(*this, [] { ChangeGameMode(parabolicMode); });
    }
};

const RegisteredWindow<ZombielandManager> zombielandUI("Grenades");

}  // namespace

int GetStoredParabolicLevel() {
    if (!preferences::Has(levelKey)) preferences::SetInt(levelKey, 1);
    return preferences::GetInt(levelKey);
}

std::string FormatParabolicReward(int level) { return Big(100 + 5 * level).ToString(); }
