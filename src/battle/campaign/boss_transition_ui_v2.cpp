#include "battle/campaign/boss_transition_ui_v2.h"

#include <array>

#include "battle/battle_events.h"
#include "battle/campaign/boss_transition_ui.h"
#include "battle/units/player_battle_manager.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "records/battle/enemies.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "visuals/figure_templates.h"
#include "widgets/sounds.h"

namespace {

constexpr Color darkRed = {67, 0, 9, 255};
constexpr TextStyle letters = {400, theme::text};  // shown at half this size
constexpr float tilt = -4;                         // degrees
constexpr float bandShift = 150;                   // down from the middle
constexpr float fullBand = 800;
constexpr float bandHeights[] = {0.21f, 0.22f, 0.23f};

using BandColors = std::array<Color, 3>;  // from front to back
constexpr BandColors normal = {Color::Hex(0xD82E48), theme::ink, Color::Hex(0xFFA03A)};
constexpr BandColors swarm = {Color::Hex(0x5F9950), theme::ink, Color::Hex(0xC7E04A)};
constexpr BandColors blockade = {Color::Hex(0x3A6FD8), theme::ink, Color::Hex(0xFFD23C)};

const BandColors& FindColors(const EnemyUnitModelSO& boss) {
    return boss.IsSwarm() ? swarm : boss.walkingSpeed <= 0 ? blockade : normal;
}

const Sound bossTransitionAudioClip("boss_banner");

}  // namespace

// --- Layout ---

void BossTransitionUIV2::Wake() {
    Box& canvas = AddBox(*this, Fill(), "Versus");
    bossTransitionCanvasGroup = &canvas.GetObject().Add<Group>();
    bossTransitionCanvasGroup->blocksTouches = false;
    basePanel = &AddImage(canvas, Fill(), "", Color{0, 0, 0, 255});
    rivals = &AddBox(canvas, Fill(), "Rivals").GetObject();
    for (int i = 2; i >= 0; --i) {
        bands[i] = &AddImage(canvas, {Stretch(-100, -100), Middle(fullBand, bandShift)}, "", theme::ink);
        bands[i]->GetObject().angle = tilt;
    }
    Box& title = AddBox(canvas, {Middle(2400), Middle(500, bandShift)}, "Title");
    title.GetObject().angle = tilt;
    versusPanel = &title.GetObject().Add<Group>();
    versusText = &AddLabel(title, Fill(), "", letters, Align::Center);
    canvas.GetObject().SetActive(false);
}

void BossTransitionUIV2::ShowRivals() {
    DestroyChildren(*rivals);
    using enum InterfaceFigure::View;
    if (const auto& character = GetPlayerData()->currentPlayerCharacter) {
        Object& soldier = AddBox(*rivals, {Middle(480, -280), Top(130, 480)}, "Soldier").GetObject();
        AddSoldierPicture(soldier, *character->GetModel()->modularSkinSO, WholeBody);
    }
    Object& boss = AddBox(*rivals, {Middle(560, 250), Top(90, 540)}, "Boss").GetObject();
    AddBossPicture(boss, PlayerBattleManager::GetPosition()->GetBoss());
}

// --- Animation ---

void BossTransitionUIV2::SetUpBossTransition() { StartRoutine(BossTransition()); }

Routine BossTransitionUIV2::BossTransition() {
    OnSkillsHidden().Raise(true);
    const EnemyUnitModelSO& boss = PlayerBattleManager::GetPosition()->GetBoss();
    tarselTimeScale = BattleSeconds(1);
    const float pace = tarselTimeScale / transitionSpeedMultiplier;
    Object& canvas = bossTransitionCanvasGroup->GetObject();
    Object& title = versusPanel->GetObject();

    // The fight goes dark.
    versusText->text = NameOfBoss(boss);
    basePanel->color = {0, 0, 0, 255};
    for (int i = 0; i < 3; ++i) {
        bands[i]->color = FindColors(boss)[i].WithAlpha(0);
        bands[i]->GetObject().scale = {1, 2};
    }
    versusPanel->alpha = 0;
    title.scale = {2, 2};
    rivals->SetActive(false);
    tween::Kill(*bossTransitionCanvasGroup);
    bossTransitionCanvasGroup->alpha = 0;
    canvas.SetActive(true);
    tween::To(*bossTransitionCanvasGroup, &Group::alpha, 1.0f, 0.25f);
    co_await Seconds(0.2f * pace);

    // A flash of colour that turns to a dark red.
    for (Image* band : bands) band->color = band->color.WithAlpha(1);
    co_await Seconds(0.1f * tarselTimeScale);
    tween::To(*basePanel, &Image::color, darkRed, 0.06f * pace);
    tween::To(*versusPanel, &Group::alpha, 1.0f, 0.05f * pace);
    co_await Seconds(0.05f * pace);

    // The colours shrink to a band, and the title shrinks with them.
    for (int i = 0; i < 3; ++i) {
        Object& band = bands[i]->GetObject();
        tween::To(band, band.scale.y, bandHeights[i], 0.3f * pace);
    }
    tween::Scale(title, 0.5f, 0.3f * pace).OnComplete([&title] {
        tween::PunchScale(title, {0.1f, 0.1f}, 0.15f, 1, 10);
    });
    PlayOneShotHigh(bossTransitionAudioClip);
    co_await Seconds(0.3f * pace);

    ShowRivals();
    rivals->SetActive(true);
    rivals->position.y = 260;  // makes both rivals rise from behind the band
    tween::MoveLocalY(*rivals, 0, 0.2f * pace).SetEase(Ease::OutBack);
    co_await Seconds(0.8f * pace);
    EndBossTransition();
}

void BossTransitionUIV2::EndBossTransition() {
    const float pace = tarselTimeScale / transitionSpeedMultiplier;
    tween::Kill(*bossTransitionCanvasGroup);
    tween::To(*bossTransitionCanvasGroup, &Group::alpha, 0.0f, 0.15f * pace).OnComplete([this] {
        bossTransitionCanvasGroup->GetObject().SetActive(false);
    });
    versusPanel->GetObject().scale = {0, 0};
    OnSkillsHidden().Raise(false);
    OnBossTransitionFinished.Raise();
}

void BossTransitionUIV2::CancelBossTransition() {
    StopAllRoutines();
    tween::Kill(*bossTransitionCanvasGroup);
    bossTransitionCanvasGroup->GetObject().SetActive(false);
}
