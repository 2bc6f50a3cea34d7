#include "battle/campaign/global_level_timeline_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>

#include "battle/campaign/boss_button_effects.h"
#include "battle/campaign/wave_strip.h"
#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/clock.h"
#include "engine/color_text.h"
#include "engine/interface/screens.h"
#include "framework/game_speed.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"

namespace {

constexpr float waveSeconds = 0.7f;
constexpr float secondsOfTicking = 6, tickSeconds = 0.5f;  // at the end of the boss's time

// The button that retries a lost boss appears in the fight, swells there and moves to its place.
constexpr float retryDrop = 450;
constexpr float retrySwelling = 2.5f;

constexpr float stripWidth = 400;
constexpr float retryWidth = 150;  // of the button's skull; its words are to the right, up to the strip's end
constexpr Place belowTheName = {Stretch(), Top(58, 60)};
constexpr float rewardsSize = 64, rewardsGap = 10;
constexpr float cycleSeconds = 3;  // for one turn of the arrows

const Sound tickSound("wheel_tick");

}  // namespace

void BuildTimeline() {
    CreateCanvas("Stage", canvas_order::fightDisplays, [](Object& canvas) {
        const Place fight = {Stretch(), Top(0, fightHeight)};
        auto& banner = AddBox(canvas, fight, "Fight").GetObject().Add<BossTransitionUI>();
        auto& strip = AddBox(canvas, {Middle(stripWidth), Top(16, 130)}, "Timeline")
                          .GetObject()
                          .Add<GlobalLevelTimelineUIManager>();
        strip.bossTransitionUI = banner;
        strip.greatBossTransitionUI =
            AddBox(canvas, fight, "Great boss").GetObject().Add<BossTransitionUIV2>();
        canvas.Add<GlobalLevelTimelineManager>().GlobalLevelTimelineUIManager = strip;
    });
}

// --- Layout ---

void GlobalLevelTimelineUIManager::Wake() {
    textDifficulty = &AddLabel(*this, {Stretch(), Top(0, 62)}, "", theme::title, Align::Center);
    textDifficulty->capitals = true;
    buttonProgressionrewards =
        &AddBox(*this, {Middle(rewardsSize), Top(-4, rewardsSize)}, "Reward track").GetObject();
    timelineBar = &AddBox(*this, belowTheName, "Waves").GetObject().Add<WaveStrip>();
    BuildBossTimer();
    BuildRetryButton();
    BuildLateralTimer();
}

void GlobalLevelTimelineUIManager::BuildBossTimer() {
    timerBossBar = &AddBox(*this, belowTheName, "Boss timer").GetObject();
    timerBossBarFill = &AddSlider(*timerBossBar, {Stretch(50, 0), Middle(32)}, theme::danger, 1);
    Image& face = AddImage(*timerBossBar, {Left(0, 64), Middle(64)}, frames::dot);
    bossTimerHandle = &AddBox(face, Fill(), "Hand").GetObject();
    AddImage(*bossTimerHandle, {Middle(7), Middle(26, -11)}, "", theme::danger);
    timerBossBar->SetActive(false);
}

void GlobalLevelTimelineUIManager::BuildRetryButton() {
    bossPanel = &AddBox(*this, belowTheName, "Lost boss").GetObject();
    bossPanelTouches = &bossPanel->Add<Group>();
    infiniteCycleCircle =
        &AddImage(*bossPanel, {Middle(56, -84), Middle(56, 6)}, "timeline/cycle").GetObject();
    infiniteCycleCircle->SetActive(false);
    buttonRetryBoss = &AddBareButton(*bossPanel, "Retry boss", {Middle(retryWidth), Middle(74, -1)});
    // Includes the words, and ends where the reward track's button and the shelf begin.
    AddTouchArea(*buttonRetryBoss, {Stretch(0, (retryWidth - stripWidth) / 2), Stretch(22, -10)});
    Image& glow = AddImage(*buttonRetryBoss, Center(112, 112), frames::disc);
    Image& ring = AddImage(*buttonRetryBoss, Center(74, 74), frames::disc);
    Image& secondRing = AddImage(*buttonRetryBoss, Center(74, 74), frames::disc);
    AddImage(*buttonRetryBoss, Center(74, 74), frames::dot, theme::danger);
    AddImage(*buttonRetryBoss, Center(50, 50), "icons/skull");
    bossButtonEffects = &buttonRetryBoss->GetObject().Add<BossButtonEffects>();
    bossButtonEffects->whiteBlur = glow;
    bossButtonEffects->redCircle = ring;
    bossButtonEffects->redCircle2 = secondRing;
    bossButtonEffects->StopEffects();
    timerBossHelper = &AddLabel(*bossPanel, {Right(0, 150), Middle(60, 6)}, "FIGHT\nTHE BOSS",
                                {24, theme::text}, Align::Left)
                           .GetObject();
    timerBossHelper->SetActive(false);
    bossPanel->SetActive(false);

    buttonRetryBoss->OnClick.Add(*this, [this] { OnRetryBossClicked.Raise(); });
}

void GlobalLevelTimelineUIManager::BuildLateralTimer() {
    lateralTimer = &AddBox(*this, belowTheName, "Countdown").GetObject();
    AddImage(*lateralTimer, {Middle(52, -80), Middle(52)}, "icons/clock");
    lateralTimerText =
        &AddLabel(*lateralTimer, {Middle(150, 30), Stretch()}, "", theme::title, Align::Center);
    lateralTimer->SetActive(false);
}

void GlobalLevelTimelineUIManager::Start() {
    if (bossTransitionUI) {
        bossTransitionUI->OnBossTransitionFinished.Add(*this, &GlobalLevelTimelineUIManager::StartBossTimer);
    }
    if (greatBossTransitionUI) {
        greatBossTransitionUI->OnBossTransitionFinished.Add(*this,
                                                            &GlobalLevelTimelineUIManager::StartBossTimer);
    }
    if (auto* spawner = Singleton<SpawnManager>::get()) {
        spawner->OnDefeatedEnemy.Add(*this, [this](bool isBoss) {
            if (isBoss) EndBossTimer();
        });
    }
}

void GlobalLevelTimelineUIManager::UpdateLevelProgressionUI(const GlobalLevelProgression& position,
                                                            bool fightingBoss) {
    const GlobalLevelDifficultySO& difficulty = *position.currentLevelDifficulty;
    textDifficulty->text =
        fmt::format("<color={}>{}</color> {}-{}", WriteColor(difficulty.difficultyColor),
                    difficulty.difficultyName, position.currentRound, position.currentStage);
    textDifficulty->GetObject().SetActive(true);
    buttonProgressionrewards->SetActive(true);
    buttonProgressionrewards->position.x = (MeasureName() + rewardsSize) / 2 + rewardsGap;
    if (!position.IsAtBoss()) {
        SetTimelineWave(position.currentWave);
    } else if (!fightingBoss) {
        SetBossPanel();
    }
}

float GlobalLevelTimelineUIManager::MeasureName() const {
    std::string shown = textDifficulty->text;
    // Capitalise only the difficulty's name, not the colour tags.
    const std::size_t begin = shown.find('>'), end = shown.find("</");
    std::transform(&shown[begin], &shown[end], &shown[begin],
                   [](unsigned char letter) { return std::toupper(letter); });
    return std::min(MeasureText(shown, textDifficulty->style).x, stripWidth);
}

// --- Waves ---

void GlobalLevelTimelineUIManager::SetTimelinePanel() {
    EndBossTimer();
    timelineBar->GetObject().SetActive(true);
}

void GlobalLevelTimelineUIManager::SetTimelineWave(int wave) {
    tween::Kill(*timelineBar);
    const float fill = static_cast<float>(wave - 1) / (wavesPerStage - 1);
    tween::To(*timelineBar, &WaveStrip::fill, fill, wave == 1 ? 0 : waveSeconds);
}

// --- The boss ---

void GlobalLevelTimelineUIManager::SetBossTransition() {
    timelineBar->GetObject().SetActive(false);
    SetTimelineWave(0);
    bossPanel->SetActive(false);
    if (greatBossTransitionUI && PlayerBattleManager::GetPosition()->currentStage == stagesPerRound) {
        greatBossTransitionUI->SetUpBossTransition();
    } else {
        bossTransitionUI->SetUpBossTransition();
    }
}

void GlobalLevelTimelineUIManager::StartBossTimer() {
    timerBossBar->SetActive(true);
    bossTimerHandle->angle = 0;
    timerBossBarFill->value = 1;
    RunBossTimer();
    StartRoutine(CheckTimeScaleVariation());
    StartRoutine(CheckTimeStopForFunnel());
    StartRoutine(TickAtTheEnd());
    OnBossTransitionFinished.Raise();
}

void GlobalLevelTimelineUIManager::RunBossTimer() {
    timerFill.Kill();
    timerHand.Kill();
    const float speed = GetTarselTimeScale();
    timerFill = tween::To(*timerBossBarFill, &Slider::value, 0.0f,
                          secondsToDefeatBoss * timerBossBarFill->value / speed);
    timerFill.SetEase(Ease::Linear).OnComplete([this] { OnTimerBossFinished.Raise(); });
    timerHand = tween::Rotate(*bossTimerHandle, bossTimerHandle->angle + 360, secondsToDefeatBoss / speed);
    timerHand.SetEase(Ease::Linear);
}

Routine GlobalLevelTimelineUIManager::CheckTimeScaleVariation() {
    while (timerBossBarFill->value > 0) {
        const float speed = GetTarselTimeScale();
        co_await Seconds(0.25f);
        if (GetTarselTimeScale() != speed && IsGameRunning()) RunBossTimer();
    }
}

// Ticks while the time is running out.
Routine GlobalLevelTimelineUIManager::TickAtTheEnd() {
    while (timerBossBarFill->value > 0) {
        co_await Seconds(BattleSeconds(tickSeconds));
        if (timerBossBarFill->value * secondsToDefeatBoss > secondsOfTicking || !IsGameRunning()) continue;
        PlayOneShotMiddle(tickSound);
        Object& clock = *bossTimerHandle->GetParent();
        Punch(clock, 0.35f, tickSeconds * 0.7f, 1, 0);
    }
}

// Stops the clock while the fight is stopped.
Routine GlobalLevelTimelineUIManager::CheckTimeStopForFunnel() {
    bool isPaused = false;
    while (timerBossBarFill->value > 0) {
        co_await Seconds(0.01f);
        if (IsGameRunning() != isPaused) continue;
        isPaused = !isPaused;
        if (isPaused) {
            timerFill.Kill();
            timerHand.Kill();
        } else {
            RunBossTimer();
        }
    }
}

void GlobalLevelTimelineUIManager::EndBossTimer() {
    StopAllRoutines();
    timerFill.Kill();
    timerHand.Kill();
    timerBossBarFill->value = 1;
    bossTimerHandle->angle = 0;
    timerBossBar->SetActive(false);
    bossPanel->SetActive(false);
    bossButtonEffects->StopEffects();
    infiniteCycleCircle->SetActive(false);
    timerBossHelper->SetActive(false);
}

void GlobalLevelTimelineUIManager::CancelBoss() {
    EndBossTimer();
    if (bossTransitionUI) bossTransitionUI->CancelBossTransition();
    if (greatBossTransitionUI) greatBossTransitionUI->CancelBossTransition();
}

// --- A lost boss ---

void GlobalLevelTimelineUIManager::SetBossPanel() {
    timelineBar->GetObject().SetActive(false);
    timerBossBar->SetActive(false);
    SetTimelineWave(0);
    Object& button = buttonRetryBoss->GetObject();
    tween::Kill(button);
    button.position = {};
    button.scale = {1, 1};
    bossPanelTouches->blocksTouches = false;  // until the button is in place, taps are meant for the zombies
    tween::MoveLocalY(button, retryDrop, 1).OnComplete([this] {
        bossPanel->SetActive(true);
        SwellRetryButton();
    });
}

void GlobalLevelTimelineUIManager::SwellRetryButton() {
    Object& button = buttonRetryBoss->GetObject();
    tween::Scale(button, retrySwelling, 0.5f).OnComplete([this] {
        tween::Scale(buttonRetryBoss->GetObject(), 1, 0.35f).OnComplete([this] {
            tween::MoveLocal(buttonRetryBoss->GetObject(), Vec3{}, 0.35f).OnComplete([this] {
                bossPanelTouches->blocksTouches = true;
                bossButtonEffects->StartEffects();
                infiniteCycleCircle->SetActive(true);
                timerBossHelper->SetActive(true);
            });
        });
    });
}

void GlobalLevelTimelineUIManager::Update() {
    infiniteCycleCircle->angle = static_cast<float>(std::fmod(Now().gameTime / cycleSeconds, 1.0)) * 360;
}

// --- Side modes ---

void GlobalLevelTimelineUIManager::SetLateralTimer(int seconds) {
    EndBossTimer();
    timelineBar->GetObject().SetActive(false);
    lateralTimer->SetActive(true);
    lateralTimeLine = StartRoutine(LateralTimerSequence(seconds));
}

Routine GlobalLevelTimelineUIManager::LateralTimerSequence(int seconds) {
    Rhythm clock;
    for (; seconds > 0; --seconds) {
        lateralTimerText->text = fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
        co_await clock.Next(BattleSeconds(1));
    }
    lateralTimerText->text = "00:00";
    OnTimerLateralFinished.Raise();
}

void GlobalLevelTimelineUIManager::HideLateralTimer() { lateralTimer->SetActive(false); }

void GlobalLevelTimelineUIManager::HideDifficultyPanel() {
    textDifficulty->GetObject().SetActive(false);
    buttonProgressionrewards->SetActive(false);
    timelineBar->GetObject().SetActive(false);
}

// --- The manager ---

void GlobalLevelTimelineManager::Start() {
    auto& strip = *GlobalLevelTimelineUIManager;
    strip.OnRetryBossClicked.Add(*this, [this] { OnRetryBossClicked.Raise(); });
    strip.OnBossTransitionFinished.Add(*this, [this] { OnBossTransitionFinished.Raise(); });
    strip.OnTimerBossFinished.Add(*this, [this] {
        OnTimerBossFinished.Raise();
        StopTheFight();
    });
    strip.OnTimerLateralFinished.Add(*this, [this] {
        OnTimerLateralFinished.Raise();
        StopTheFight();
    });
}

// When the time is up, neither the soldier nor the enemies within reach can be hurt.
void GlobalLevelTimelineManager::StopTheFight() {
    if (auto* player = Singleton<PlayerBattleManager>::get()) player->MakeEnemiesInvincibles();
    if (AllyController* soldier = PlayerBattleManager::GetSoldier()) soldier->isInvincible = true;
}
