#include "stats/show_total_power_action.h"

#include <cmath>

#include "engine/interface/build.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/total_power.h"

namespace {

constexpr float openingSeconds = 1.5f;
constexpr float secondsToNotice = 0.25f, secondsToAppear = 0.1f;
constexpr float secondsAfterHold = 0.5f;  // a held button buys on: only the last figure is shown
constexpr float smallestChange = 0.1f;    // what is less has no text

constexpr Color noticeColor = Color::Hex(0x3E7A4A);
const TextStyle figureStyle = {44, theme::number};

// Below a thousand it is shown without its fraction.
IdleNumber FindPower() {
    IdleNumber power = CalculateTotalPower(PowerFor::Player);
    if (power.exponent == 0) power.value = std::floor(power.value);
    return power;
}

std::string WriteFigure(IdleNumber power) { return "<sprite=icons/swords> " + power.ToString(); }

}  // namespace

void ShowTotalPowerAction::Wake() {
    permanentTotalPowerText = &AddLabel(*this, Fill(), "", figureStyle, Align::Right);
    permanentFigure = &permanentTotalPowerText->GetObject().Add<Group>();

    // Lies over the lasting figure, which seems to jump out of the screen.
    Frame& panel = AddFrame(*this, {Right(-14, 470), Middle(100, -8)}, frames::panel, noticeColor, 0.8f);
    panel.receivesTouches = false;
    totalPowerCanvas = &panel.GetObject();
    totalPowerCanvasGroup = &totalPowerCanvas->Add<Group>();
    totalPowerCanvasGroup->blocksTouches = false;
    arrow = &AddImage(panel, {Left(20, 52), Middle(52)}, "");
    totalPowerImproveText = &AddLabel(panel, {Left(78, 130), Stretch()}, "", {36, theme::text});
    totalPowerText = &AddLabel(panel, {Stretch(200, 18), Stretch()}, "", {54, theme::number}, Align::Right);
    glowImage = &AddFrame(panel, Fill(), frames::flat, theme::text.WithAlpha(0), 0.8f);
    glowImage->receivesTouches = false;
    glowParticles = &AddBox(panel, {Right(110, 10), Middle(10)}).GetObject().Add<ParticleImage>();
    glowParticles->picture = "icons/star";
    glowParticles->size = {34, 34};
    glowParticles->burst = 8;
    glowParticles->seconds = 0.5f;
    glowParticles->speed = 330;
    totalPowerCanvas->SetActive(false);
}

void ShowTotalPowerAction::Start() {
    OnRecalculateTotalPower().Add(*this, &ShowTotalPowerAction::ShowTotalPowerSequence);
    if (PlayerGameplayDataInstance* player = GetPlayerData()) player->totalPowerPlayer = FindPower();
    ShowTotalPowerSequence();
    StartRoutine(StartDisabledSequence());
}

Routine ShowTotalPowerAction::StartDisabledSequence() {
    co_await Seconds(openingSeconds);
    canShow = true;
}

void ShowTotalPowerAction::ShowTotalPowerSequence() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return;
    const IdleNumber power = FindPower();
    permanentTotalPowerText->text = "<size=28><color=#C9D2FF>Power</color></size> " + WriteFigure(power);
    if (!canShow || power.CompareTo(player->totalPowerPlayer) == 0) return;
    const bool isBuyingOn = showing.IsRunning();
    showing.Stop();
    showing = StartRoutine(ShowChange(isBuyingOn ? secondsAfterHold : secondsToNotice));
}

Routine ShowTotalPowerAction::ShowChange(float delay) {
    Group& group = *totalPowerCanvasGroup;
    tween::Kill(group);
    tween::Kill(totalPowerText->GetObject());
    tween::Kill(*glowImage);
    glowImage->color = theme::text.WithAlpha(0);
    group.alpha = 0;
    totalPowerText->GetObject().scale = {1, 1};
    totalPowerCanvas->SetActive(true);
    tween::Kill(*permanentFigure);
    permanentFigure->alpha = 1;
    co_await Seconds(delay);

    const IdleNumber power = FindPower(), former = GetPlayerData()->totalPowerPlayer;
    if (power.CompareTo(former) == 0) {  // lost and won back
        totalPowerCanvas->SetActive(false);
        co_return;
    }
    const bool isGain = power > former;
    const IdleNumber change = isGain ? power - former : former - power;
    const bool isSmall = change.exponent == 0 && change.value <= smallestChange;
    totalPowerText->text = WriteFigure(power);
    arrow->picture = isGain ? "icons/arrow" : "icons/arrow_down";
    totalPowerImproveText->text = isSmall ? "" : change.ToString();
    totalPowerImproveText->color = isGain ? theme::betterNumber : theme::cannotPay;
    tween::To(group, &Group::alpha, 1.0f, secondsToAppear);
    permanentFigure->alpha = 0;
    co_await Seconds(secondsToAppear);

    GetPlayerData()->totalPowerPlayer = power;
    tween::PunchScale(totalPowerText->GetObject(), {0.5f, 0.5f}, 0.15f);
    tween::To(*glowImage, glowImage->color, theme::text.WithAlpha(0.5f), 0.15f).Yoyo(2);
    glowParticles->Play();
    co_await Seconds(isSmall ? 0.15f : 0.65f);
    tween::To(group, &Group::alpha, 0.0f, 0.3f);
    co_await Seconds(0.2f);
    tween::To(*permanentFigure, &Group::alpha, 1.0f, 0.2f);
    co_await Seconds(0.1f);
    totalPowerCanvas->SetActive(false);
}
