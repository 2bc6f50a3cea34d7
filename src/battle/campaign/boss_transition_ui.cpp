#include "battle/campaign/boss_transition_ui.h"

#include <algorithm>

#include "battle/battle_events.h"
#include "battle/units/player_battle_manager.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "records/battle/enemies.h"
#include "visuals/figure_templates.h"
#include "widgets/sounds.h"

namespace {

constexpr float height = 420;
constexpr float drop = 90;       // below the middle of the fight; otherwise, the boss hides the stage's name
constexpr float overhang = 270;  // keeps the banner's ends off screen, even while it swings past its place
constexpr float tilt = -4;       // degrees
constexpr float swing = 0.6f;    // how far it slides past its place: 1.7 would be 10 % of the distance
constexpr float widestName = 540, largestLetters = 220;
constexpr Color dusk = {67, 0, 9, 130};  // over the fight, so that the banner stands out
constexpr float duskSeconds = 0.3f;

// Returns the banner's place off screen. Unfolded phones are wider, so there it is farther out.
Vec3 FindHidePosition() { return {std::max(1900.0f, GetScreenSize().x + overhang + 30)}; }

const Sound bossTransitionAudioClip("boss_banner");

}  // namespace

// --- Layout ---

void BossTransitionUI::Wake() {
    Image& shade = AddImage(*this, Fill(), "", dusk);
    darkness = &shade.GetObject().Add<Group>();
    darkness->alpha = 0;
    darkness->blocksTouches = false;
    bossPanel = &BuildPanel("Boss", "banners/boss");
    blockerPanel = &BuildPanel("Blockade", "banners/blockade");
}

Object& BossTransitionUI::BuildPanel(const std::string& name, const std::string& picture) {
    Object& panel = AddBox(*this, {Stretch(-overhang, -overhang), Middle(height, drop)}, name).GetObject();
    AddImage(panel, Fill(), picture).stretched = true;
    AddImage(panel, {Middle(100, -430), Top(36, 100)}, "icons/skull");
    AddImage(panel, {Middle(84, 0), Top(306, 84)}, "icons/skull");
    AddLabel(panel, {Middle(640, -210), Top(96, 240)}, "", {largestLetters, theme::text}, Align::Center);
    panel.angle = tilt;
    panel.SetActive(false);
    return panel;
}

// --- Animation ---

Routine BossTransitionUI::BossTransition() {
    OnSkillsHidden().Raise(true);
    const EnemyUnitModelSO& boss = PlayerBattleManager::GetPosition()->GetBoss();
    const float pace = BattleSeconds(1);
    bossPanel->SetActive(false);
    blockerPanel->SetActive(false);
    Object& panel = boss.walkingSpeed <= 0 && !boss.IsSwarm() ? *blockerPanel : *bossPanel;
    ShowBoss(panel, boss);

    PlayOneShotHigh(bossTransitionAudioClip);
    panel.position = FindHidePosition();
    panel.SetActive(true);
    tween::To(*darkness, &Group::alpha, 1.0f, duskSeconds * pace);
    tween::MoveLocal(panel, {}, enterTime * pace).SetCurve([](float t) {
        const float rest = 1 - t;
        return 1 - rest * rest * ((swing + 1) * rest - swing);
    });
    co_await Seconds(waitTime * pace);
    tween::To(*darkness, &Group::alpha, 0.0f, exitTime * pace);
    tween::MoveLocal(panel, FindHidePosition(), exitTime * pace).SetEase(Ease::InBack);
    co_await Seconds(exitTime * pace);
    panel.SetActive(false);
    OnSkillsHidden().Raise(false);
    OnBossTransitionFinished.Raise();
}

void BossTransitionUI::CancelBossTransition() {
    StopAllRoutines();
    for (Object* panel : {bossPanel, blockerPanel}) {
        tween::Kill(*panel);
        panel->SetActive(false);
    }
    tween::Kill(*darkness);
    darkness->alpha = 0;
}

void BossTransitionUI::ShowBoss(Object& panel, const EnemyUnitModelSO& boss) {
    Label& name = *panel.GetInChildren<Label>();
    name.text = NameOfBoss(boss);
    name.style.size = largestLetters;
    name.style.size *= std::min(1.0f, widestName / MeasureText(name.text, name.style).x);
    if (Object* before = panel.FindChild("Figure")) Destroy(*before);
    AddBossPicture(AddBox(panel, {Middle(520, 270), Top(-50, 500)}, "Figure").GetObject(), boss);
}

// --- What all boss banners show ---

std::string NameOfBoss(const EnemyUnitModelSO& boss) {
    return boss.IsSwarm() ? "SWARM" : boss.walkingSpeed <= 0 ? "BLOCKADE" : "BOSS";
}

void AddBossPicture(Object& place, const EnemyUnitModelSO& boss) {
    if (boss.IsBlockade) {
        AddImage(place, Fill(), "blockades/" + boss.BlockadePrefab.GetName() + "_1");
    } else if (!boss.IsSwarm()) {
        AddZombiePicture(place, *boss.ModularSkinSO.front(), InterfaceFigure::View::WholeBody).size = 0.78f;
    } else {
        for (int i = 0; i < 3; ++i) {
            const EnemyUnitModelSO& unit = *boss.SwarmUnitSOList[i % boss.SwarmUnitSOList.size()];
            const auto number = static_cast<float>(i);
            Box& spot = AddBox(place, {Middle(330, 130 * (number - 1)), Top(70 + 60 * number, 330)});
            AddZombiePicture(spot.GetObject(), *unit.ModularSkinSO[i % unit.ModularSkinSO.size()],
                             InterfaceFigure::View::WholeBody);
        }
    }
}
