#include "stats/show_total_power_action.h"

#include <cmath>

#include "engine/objects/tween.h"
#include "records/player.h"
#include "stats/total_power.h"

namespace {

constexpr float openingSeconds = 1.5f;
constexpr float smallestChange = 0.1f;  // what is less has no text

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

    // Lies over the lasting figure, which seems to jump out of the screen.
    Frame& panel = AddFrame(*this, {Right(-14, 440), Middle(80)}, frames::panel, theme::deepWell, 0.72f);
    panel.receivesTouches = false;
    totalPowerCanvas = &panel.GetObject();
    totalPowerCanvasGroup = &totalPowerCanvas->Add<Group>();
    totalPowerCanvasGroup->blocksTouches = false;
    totalPowerImproveText =
        &AddLabel(panel, {Left(14, 170), Stretch()}, "", {34, theme::text}, Align::Center);
    totalPowerText = &AddLabel(panel, {Stretch(190, 14), Stretch()}, "", figureStyle, Align::Right);
    glowImage = &AddFrame(panel, Fill(), frames::flat, theme::text.WithAlpha(0), 0.72f);
    glowImage->receivesTouches = false;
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
    PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return;
    const IdleNumber power = FindPower(), former = player->totalPowerPlayer;
    permanentTotalPowerText->text = "<size=28><color=#C9D2FF>Power</color></size> " + WriteFigure(power);
    if (!canShow || power.CompareTo(former) == 0) return;
    showing.Stop();
    showing = StartRoutine(ShowChange(power, former));
}

Routine ShowTotalPowerAction::ShowChange(IdleNumber power, IdleNumber former) {
    Group& group = *totalPowerCanvasGroup;
    tween::Kill(group);
    tween::Kill(*totalPowerCanvas);
    group.alpha = 0;
    totalPowerCanvas->scale = {1, 1};
    totalPowerCanvas->SetActive(true);
    co_await Seconds(0.25f);  // a held button buys on: only the last figure is shown

    const bool isGain = power > former;
    const IdleNumber change = isGain ? power - former : former - power;
    const bool isSmall = change.exponent == 0 && change.value <= smallestChange;
    totalPowerText->text = WriteFigure(power);
    totalPowerImproveText->text = isSmall ? "" : (isGain ? "+" : "-") + change.ToString();
    totalPowerImproveText->color = isGain ? theme::betterNumber : theme::cannotPay;
    if (PlayerGameplayDataInstance* player = GetPlayerData()) player->totalPowerPlayer = power;
    tween::To(group, &Group::alpha, 1.0f, 0.1f);
    tween::PunchScale(*totalPowerCanvas, {0.2f, 0.2f}, 0.15f);
    tween::To(*glowImage, glowImage->color, theme::text.WithAlpha(0.5f), 0.15f).Yoyo(2);
    co_await Seconds(isSmall ? 0.15f : 0.65f);
    tween::To(group, &Group::alpha, 0.0f, 0.3f);
    co_await Seconds(0.3f);
    totalPowerCanvas->SetActive(false);
}
