// The windows that end a level of grenade defense.
#include <fmt/format.h>

#include "cards/prize_window.h"
#include "modes/grenade/parabolic_defense_manager.h"
#include "modes/grenade/zombieland_manager.h"
#include "startup/scenes/game_modes.h"

namespace {

constexpr Vec2 panelSize = {860, 700};

Button& AddWaysOn(Frame& panel, const std::string& name, const std::string& caption) {
    Button& leave = AddActionButton(panel, "Leave", {Left(40, 280), Bottom(40, 124)}, theme::quiet, "Leave");
    leave.OnClick.Add(leave, ChangeGameModeToDefault);
    return AddActionButton(panel, name, {Right(40, 476), Bottom(40, 124)}, theme::buy, caption);
}

class WinPanel : public PrizeWindow {
    void Build() override {
        Frame& panel = MakePrizeWindow("Victory", panelSize).panel;
        AddImage(panel, {Middle(210), Top(80, 210)}, "icons/trophy");
        cleared = &AddLabel(panel, {Stretch(40, 40), Top(300, 60)}, "", {44, theme::text}, Align::Center);
        Frame& well = AddFrame(panel, {Middle(440), Top(384, 110)}, frames::pill, theme::well);
        rewardText = &AddLabel(well, Fill(14), "", {56, theme::number}, Align::Center);
        rewardText->GetObject().name = "Score";
        Button& next = AddWaysOn(panel, "Next", "");
        next.OnClick.Add(GetParabolicDefense(), &ParabolicDefenseManager::SetNextLevel);
        caption = next.GetObject().GetInChildren<Label>();
    }

    void Refresh() override {
        const int level = GetParabolicDefense().level;
        const bool isLast = level == std::ssize(AllAssets<ParabolicLevelSO>());
        cleared->text = isLast ? "All levels cleared!" : fmt::format("Level {} cleared!", level);
        caption->text = isLast ? "Start over" : "Next level";
        rewardText->text = "Score <sprite=icons/star> " + FormatParabolicReward(level);
    }

    Label *cleared = nullptr, *rewardText = nullptr, *caption = nullptr;
};

class LosePanel : public ISimplePanel {
    void Build() override {
        const WindowParts window = MakeWindowParts("Defeat", panelSize, "", theme::danger);
        window.close.GetObject().SetActive(false);
        AddImage(window.panel, {Middle(240), Top(90, 240)}, "icons/skull");
        AddParagraph(window.panel, {Stretch(60, 60), Top(350, 140)},
                     "Both soldiers have fallen. The zombies have taken it all back.");
        AddWaysOn(window.panel, "Start over", "Start over").OnClick.Add(*this, [] {
            GetParabolicDefense().SetLevel(1);
        });
    }
};

const RegisteredWindow<WinPanel> winPanel("Grenades won");
const RegisteredWindow<LosePanel> losePanel("Grenades lost");

}  // namespace
