// The windows that explain the world boss's prizes before the fight and show its result afterwards.

#include <fmt/format.h>

#include "cards/prize_window.h"
#include "modes/value_tiles.h"
#include "modes/worldboss/world_boss_manager.h"
#include "modes/worldboss/world_boss_prizes.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"

namespace {

constexpr float rowHeight = 170, tileSeconds = 0.5f, secondsBetweenTiles = 0.15f;

class PrizesWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Prizes", {960, 850}, "icons/trophy");
        darkness = Darkness::Strong;
        AddRule(panel, "icons/gift", "A prize for every try", "It is yours when the last hero has fallen.");
        AddRule(panel, "icons/trophy", "Score",
                fmt::format("One point for each try, and one more for every {} times you empty his life bar.",
                            WorldBossManager::refillsPerTrophy));
        AddRule(panel, "icons/boom", "Leaderboards",
                "The rankings for score and best damage start over every week.");
        AddRule(panel, "icons/role_assault", "The right hero",
                fmt::format("Heroes attack {}% harder on the stand for their role. Their levels count too.",
                            GetWorldBoss().percentBonusRoleBoost));
    }

    void AddRule(Frame& panel, const std::string& icon, const std::string& title, const std::string& text) {
        Frame& row = AddFrame(panel, {Stretch(32, 32), Top(top, rowHeight)}, frames::panel, theme::card);
        top += rowHeight + theme::gap;
        AddImage(row, {Left(28, 116), Middle(116)}, icon);
        AddLabel(row, {Stretch(170, 24), Top(20, 50)}, title, {40, theme::number});
        AddParagraph(row, {Stretch(170, 24), Stretch(70, 18)}, text, {30, theme::softText}).align =
            Align::Left;
    }

    float top = 96;
};

class ResultWindow : public PrizeWindow {
    void Build() override {
        Frame& panel = MakePrizeWindow("Well fought!", {960, 620}, 40).panel;
        darkness = Darkness::Full;
        AddImage(panel, {Middle(220), Top(-260, 220)}, "icons/trophy");
        const WorldBossEnemy& boss = *Manager().boss;
        const std::optional<ResourceAmount>& prize = Manager().prize;
        AddTile(panel, "Beaten", WithIcon("icons/boss", fmt::format("x{}", boss.timesDefeated)));
        AddTile(panel, "Damage", WithIcon("icons/boom", boss.totalDamageTaken.ToString()));
        AddTile(panel, "Score",
                WithIcon("icons/trophy",
                         fmt::format("+{}", WorldBossManager::CountTrophies(boss.timesDefeated))));
        AddTile(panel, "Prize",
                prize ? WithIcon(prize->GetModel()->resourceIcon, prize->ToString())
                      : std::string("<size=32><color=#98A2D8>") +
                            (IsWorldBossPrizeOwed() ? "You'll get it later" : "None this time"));

        CloseOn(AddOkButton(panel, {Middle(554), Bottom(-62, 148)}));
        confetti = &AddConfetti(*this);
    }

    // Places two tiles in each row.
    void AddTile(Frame& panel, const std::string& name, const std::string& value) {
        const Place place = {tiles % 2 ? Right(32, 440) : Left(32, 440), Top(tiles < 2 ? 90 : 306, 200)};
        Label& label = AddValueTile(panel, place, name);
        label.text = value;
        PopIn(label.GetObject(), tileSeconds, secondsBetweenTiles * static_cast<float>(++tiles));
    }

    void Opened() override {
        PrizeWindow::Opened();
        PlayRewardAudio();
        confetti->Throw();
    }
    void Closed() override { Manager().Exit(); }

    static WorldBossManager& Manager() { return *Singleton<WorldBossManager>::get(); }

    int tiles = 0;
    Confetti* confetti = nullptr;
};

const RegisteredWindow<PrizesWindow> prizesWindow("Boss prizes");
const RegisteredWindow<ResultWindow> resultWindow("Boss result");

}  // namespace
