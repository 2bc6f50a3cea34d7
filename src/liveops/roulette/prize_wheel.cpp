#include "liveops/roulette/prize_wheel.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "records/player/resource_kinds.h"
#include "rewards/reward_pieces.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float slotDegrees = 360.0f / prizeSlots, extraDegrees = 1440;
constexpr float bulbRadius = 415;
constexpr float pointerKickDegrees = 26;
constexpr float highlightSeconds = 0.3f;

const Sound spinAudioClip("wheel_spin"), tickSound("wheel_tick"), bigRewardAudioClip("wheel_win");

// The more gems a prize has, the larger the heap on its icon.
std::string ChooseIcon(const Specification& prize) {
    constexpr std::pair<int, const char*> heaps[] = {
        {1000, "icons/gems_5"}, {300, "icons/gems_3"}, {100, "icons/gems_2"}};
    for (const auto& [least, icon] : heaps) {
        if (prize.specificationResource == kinds::gems && prize.specificationNumberInteger >= least)
            return icon;
    }
    return prize.specificationResource->resourceIcon;
}

}  // namespace

void PrizeWheel::Wake() {
    face = &AddImage(*this, Fill(), "");
    prizes = &AddBox(*face, Fill(), "Prizes").GetObject();
    shade = &AddImage(*this, Fill(), "wheel/losers");
    highlight = &AddImage(*this, Fill(), "wheel/winner");
    rim = &AddImage(*this, Fill(), "");
    for (int i = 0; i < bulbCount; ++i) {
        const float radians = 2 * pi * (static_cast<float>(i) + 0.5f) / bulbCount;
        const Place place = {Middle(64, bulbRadius * std::sin(radians)),
                             Middle(64, -bulbRadius * std::cos(radians))};
        bulbs[i] = &AddImage(*this, place, "wheel_parts/light");
    }
    hub = &AddImage(*this, Center(170, 170), "wheel_parts/hub").GetObject();
    // The small box is the point around which the pointer swings.
    pointer = &AddBox(*this, {Middle(10), Top(6, 10)}, "Pointer").GetObject();
    AddImage(*pointer, {Middle(150), Top(-40, 150)}, "wheel_parts/pointer");
    sparkles = &AddSparkles(*this, {Middle(10), Top(170, 10)}, 30, 900);
}

void PrizeWheel::Show(Roulette wheel) {
    face->picture = wheel == Roulette::Daily ? "wheel/daily" : "wheel/vip";
    rim->picture = wheel == Roulette::Daily ? "wheel/daily_rim" : "wheel/vip_rim";
    DestroyChildren(*prizes);
    for (int i = 0; i < prizeSlots; ++i) {
        const Specification& prize = RouletteManager::GetPrizes(wheel).slotPrices[i];
        Object& spoke = AddBox(*prizes, Fill(), "Slot").GetObject();
        spoke.angle = slotDegrees * static_cast<float>(i);
        prizeIcons[i] = &AddImage(spoke, {Middle(136), Top(108, 136)}, ChooseIcon(prize)).GetObject();
        AddLabel(spoke, {Middle(140), Top(246, 50)}, "x" + ResourceAmount(prize).ToString(),
                 {42, theme::text}, Align::Center);
    }
    if (mood == Mood::Spinning) return;
    mood = Mood::Idle;
    for (Image* layer : {shade, highlight}) {
        tween::Kill(*layer);
        layer->color.a = 0;
    }
}

void PrizeWheel::SpinTo(int slot) {
    mood = Mood::Spinning;
    PlayOneShotUI(spinAudioClip);
    Swell(*hub, 0.3f, 0.4f);
    for (Image* layer : {shade, highlight})
        tween::To(*layer, layer->color, Color().WithAlpha(0), highlightSeconds / 2);
    turned = std::fmod(turned, 360.0f);
    const float finalAngle = slotDegrees * static_cast<float>(slot - 1);
    tween::Count(*this, turned, finalAngle + extraDegrees, rouletteSpinSeconds,
                 [this](float degrees) { Turn(degrees); })
        .SetEase(Ease::OutQuad)
        .OnComplete([this] { mood = mood == Mood::Spinning ? Mood::Idle : mood; });
}

void PrizeWheel::Turn(float degrees) {
    const int before = GetSlotOnTop();
    turned = degrees;
    face->GetObject().angle = -degrees;
    if (GetSlotOnTop() != before) Clack();
}

int PrizeWheel::GetSlotOnTop() const {
    return static_cast<int>(std::lround(turned / slotDegrees)) % prizeSlots + 1;
}

void PrizeWheel::Clack() {
    if (!IsActive()) return;
    PlayOneShotUI(tickSound);
    VibrationManager::Light();
    tween::Kill(*pointer);
    pointer->angle = pointerKickDegrees;
    tween::Rotate(*pointer, 0, 0.5f).SetEase(Ease::OutElastic);
}

void PrizeWheel::HighlightSlot(int slot) {
    mood = Mood::Won;
    PlayOneShotUI(bigRewardAudioClip);
    VibrationManager::Heavy();
    for (Image* layer : {shade, highlight}) tween::To(*layer, layer->color, Color(), highlightSeconds);
    Swell(*prizeIcons[slot - 1], 0.5f, 0.6f);
    sparkles->Play();
}

// At rest, odd and even bulbs light up in turn. During a spin, the lights run with the wheel. For a prize,
// all bulbs flash.
bool PrizeWheel::IsLit(int bulb) const {
    if (mood == Mood::Won) return static_cast<int>(moodSeconds * 5) % 2 == 0;
    if (mood == Mood::Spinning) return (bulb + static_cast<int>(turned / 30)) % 4 == 0;
    return (bulb + static_cast<int>(moodSeconds * 1.6f)) % 2 == 0;
}

void PrizeWheel::Update() {
    constexpr float glowPerSecond = 18;
    moodSeconds += Now().frameSeconds;
    const float step = std::fmin(glowPerSecond * Now().frameSeconds, 1.0f);
    for (int i = 0; i < bulbCount; ++i)
        bulbs[i]->color = Mix(bulbs[i]->color, Color().WithAlpha(IsLit(i) ? 1 : 0), step);
}
