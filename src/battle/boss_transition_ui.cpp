#include "battle/boss_transition_ui.h"

#include "battle/player_battle_manager.h"
#include "battle/sounds.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "records/enemies.h"
#include "visuals/door.h"

namespace {

constexpr Vec2 panelSize = {1280, 420};
constexpr float tilt = -4;             // degrees
constexpr Vec3 hidePosition = {1400};  // beside the screen
constexpr TextStyle letters = {200, theme::text};

}  // namespace

// --- Layout ---

void BossTransitionUI::Wake() {
    bossPanel = &BuildPanel("Boss", "banners/boss");
    blockerPanel = &BuildPanel("Blockade", "banners/blockade");
}

Object& BossTransitionUI::BuildPanel(const std::string& name, const std::string& picture) {
    Object& panel = AddBox(*this, Center(panelSize.x, panelSize.y), name).GetObject();
    AddImage(panel, Fill(), picture);
    AddImage(panel, At(150, 36, 100, 100), "icons/skull");
    AddImage(panel, At(600, 300, 84, 84), "icons/skull");
    AddLabel(panel, At(90, 96, 640, 240), "", letters, Align::Center);
    panel.angle = tilt;
    panel.SetActive(false);
    return panel;
}

// --- The way across ---

Routine BossTransitionUI::BossTransition() {
    const GlobalLevelProgression& position = *PlayerBattleManager::GetPosition();
    const EnemyUnitModelSO& boss = *position.GetRound().GiveBossModel(position.currentStage);
    const float pace = 1 / GetTarselTimeScale();
    bossPanel->SetActive(false);
    blockerPanel->SetActive(false);
    Object& panel = boss.walkingSpeed <= 0 && !boss.IsSwarm() ? *blockerPanel : *bossPanel;
    ShowBoss(panel, boss);

    PlayOneShotHigh(bossTransitionAudioClip);
    panel.position = hidePosition;
    panel.SetActive(true);
    tween::MoveLocal(panel, {}, enterTime * pace).SetEase(Ease::OutBack);
    co_await Seconds(waitTime * pace);
    tween::MoveLocal(panel, hidePosition, exitTime * pace).SetEase(Ease::InBack);
    co_await Seconds(exitTime * pace);
    panel.SetActive(false);
    OnBossTransitionFinished.Raise();
}

// His name for the player, and he himself; a swarm sends one of its own.
void BossTransitionUI::ShowBoss(Object& panel, const EnemyUnitModelSO& boss) {
    panel.GetInChildren<Label>()->text = boss.IsSwarm() ? "SWARM" : boss.IsBlockade ? "BLOCKADE" : "BOSS";
    if (Object* before = panel.FindChild("Figure")) Destroy(*before);
    const EnemyUnitModelSO& shown = boss.IsSwarm() ? *boss.SwarmUnitSOList.front() : boss;
    Object& place = AddBox(panel, At(700, -60, 480, 480), "Figure").GetObject();
    if (shown.ModularSkinSO.empty()) {
        place.Add<Image>().picture = "zombie_parts/barricade";
        return;
    }
    AddZombiePicture(place, *shown.ModularSkinSO.front(), InterfaceFigure::View::WholeBody);
}
