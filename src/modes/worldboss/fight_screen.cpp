// The screen during the fight: the giant's life, how often he was beaten, and the air strike.

#include <fmt/format.h>

#include <cmath>

#include "cards/prize_window.h"
#include "engine/clock.h"
#include "engine/interface/screens.h"
#include "modes/boss_plate.h"
#include "modes/worldboss/world_boss_manager.h"
#include "modes/worldboss/world_boss_screens.h"
#include "widgets/canvas_order.h"
#include "widgets/sign_buttons.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float damageTop = 220, damageHeight = 66;
constexpr float fadeSeconds = 0.35f;
constexpr float readyPulse = 0.03f, pulseSpeed = 7;

class FightScreen : public LiveView {
public:
    explicit FightScreen(WorldBossManager& manager) : manager(manager) {}

    void Update() override {
        if (manager.GetStage() != WorldBossManager::Stage::Fighting) return;
        damageText->text = "Damage <color=#FFD23C>" + manager.boss->totalDamageTaken.ToString();
        const bool isReady = manager.airAttack->IsReady();
        charge->value = manager.airAttack->charge;
        chargeText->text = isReady ? "READY" : "";
        airAttackButton->GetObject().Get<Frame>()->color = isReady ? theme::special : theme::disabled;
        airAttackButton->interactable = isReady;
        const float size =
            1 + (isReady ? readyPulse * static_cast<float>(std::sin(Now().gameTime * pulseSpeed)) : 0);
        airAttackButton->GetObject().scale = {size, size};
    }

private:
    void Build() override {
        displays = &AddBox(*this, Fill(), "Displays");
        BuildPlate();
        BuildAirAttack();
        Button& exit = AddCrossButton(*displays, "Back", {Right(18, 88), Top(22, 88)});
        // During the fight, leaving costs the ticket and the prize.
        exit.OnClick.Add(*this, [this] {
            if (manager.GetStage() != WorldBossManager::Stage::Fighting ||
                leaving.IsMade("Tap again to leave without a prize!"))
                manager.Exit();
        });
        displays->GetObject().SetActive(false);
        manager.OnStageChanged.Add(*this, &FightScreen::ShowStage);
    }

    void BuildPlate() {
        const WorldBossSO& settings = GetWorldBoss();
        plate = &AddBossPlate(*displays, {Stretch(20, 120), Top(20, BossPlate::height)},
                              *settings.worldBossEnemy, settings.bossName);
        AddLabel(*plate, {Right(234, 160), Top(24, 60)}, "Beaten", theme::small, Align::Right);
        Frame& count = AddFrame(*plate, {Right(24, 196), Top(18, 68)}, frames::pill, theme::deepWell, 0.75f);
        bossKillCounter = &AddLabel(count, Fill(6), "", {52, theme::number}, Align::Center);

        Frame& pill =
            AddFrame(*displays, At(20, damageTop, 430, damageHeight), frames::pill, theme::well, 0.72f);
        AddImage(pill, {Left(4, 62), Middle(62)}, "icons/boom");
        damageText = &AddLabel(pill, {Stretch(76, 20), Stretch()}, "", {34, theme::softText});
    }

    void BuildAirAttack() {
        Frame& panel = AddFrame(*displays, {Right(22, 320), Bottom(22, 316)}, frames::panel, theme::card);
        airAttackUI = panel.GetObject().Get<Box>();
        airAttackButton = &AddButton(panel, "Air strike", {Stretch(20, 20), Top(20, 204)}, theme::disabled);
        AddImage(*airAttackButton, {Middle(136), Top(14, 136)}, "icons/plane");
        AddCaption(*airAttackButton, "Air strike", {Stretch(14, 14), Bottom(20, 40)}, {32, theme::text});
        charge = &AddSlider(panel, {Stretch(20, 20), Bottom(22, 56)}, theme::number);
        chargeText = &AddLabel(*charge, Fill(), "", {28, theme::text}, Align::Center);
        airAttackButton->OnClick.Add(manager, &WorldBossManager::CallAirAttack);
    }

    void ShowStage() {
        if (manager.GetStage() != WorldBossManager::Stage::Fighting) {
            airAttackButton->interactable = false;
            tween::To(*airAttackUI, &Box::alpha, 0.0f, fadeSeconds);
            return;
        }
        plate->boss = manager.boss.Get();
        Follow(manager.boss->OnBattleUnitInfiniteHealthDefeated);
        Singleton<UnlockInformationDisplay>::get()->shownTop = damageTop + damageHeight + 26;
        displays->GetObject().SetActive(true);
        displays->alpha = 0;
        tween::To(*displays, &Box::alpha, 1.0f, fadeSeconds);
        Refresh();
    }

    void Refresh() override {
        if (!manager.boss) return;
        const int timesDefeated = manager.boss->timesDefeated;
        bossKillCounter->text = fmt::format("x{}", timesDefeated);
        if (timesDefeated == 0) return;
        Swell(bossKillCounter->GetObject(), 0.5f);
        plate->ShowRefill();
    }

    WorldBossManager& manager;
    Box *displays = nullptr, *airAttackUI = nullptr;
    BossPlate* plate = nullptr;
    Label *bossKillCounter = nullptr, *damageText = nullptr, *chargeText = nullptr;
    Button* airAttackButton = nullptr;
    Slider* charge = nullptr;
    SecondTap leaving;
};

}  // namespace

void BuildFightScreen(WorldBossManager& manager) {
    CreateCanvas("Boss fight", canvas_order::mainScreen,
                 [&](Object& canvas) { canvas.Add<FightScreen>(manager); });
}
