#include "battle/campaign/boss_button_effects.h"

#include "engine/interface/image.h"
#include "engine/interface/theme.h"
#include "engine/objects/tween.h"

namespace {

constexpr float ringSeconds = 0.7f;
constexpr float restSeconds = 0.75f;  // after each ring, and once more after every second one
constexpr float blurSeconds = 0.5f;

}  // namespace

void BossButtonEffects::Start() {
    originalRedScale = redCircle->GetObject().scale.x;
    StopEffects();
}

void BossButtonEffects::StartEffects() {
    pulse.Stop();
    pulse = StartRoutine(Pulse());
}

Routine BossButtonEffects::Pulse() {
    while (true) {
        const Color white = {255, 255, 255, 255};
        tween::To(*whiteBlur, &Image::color, white.WithAlpha(0.15f), blurSeconds)
            .SetEase(Ease::Linear)
            .OnComplete([this, white] {
                tween::To(*whiteBlur, &Image::color, white.WithAlpha(0), blurSeconds)
                    .SetEase(Ease::Linear)
                    .SetDelay(blurSeconds);
            });
        SpreadRing(*redCircle);
        co_await Seconds(restSeconds);
        SpreadRing(*redCircle2);
        co_await Seconds(restSeconds);
        co_await Seconds(restSeconds);
    }
}

void BossButtonEffects::SpreadRing(Image& ring) {
    ring.GetObject().scale = {originalRedScale, originalRedScale};
    ring.color = theme::danger;
    tween::To(ring, &Image::color, theme::danger.WithAlpha(0), ringSeconds).SetEase(Ease::InQuart);
    tween::Scale(ring.GetObject(), 2, ringSeconds).SetEase(Ease::Linear);
}

void BossButtonEffects::StopEffects() {
    pulse.Stop();
    for (Image* ring : {redCircle.Get(), redCircle2.Get()}) {
        tween::Kill(*ring);
        tween::Kill(ring->GetObject());
        ring->GetObject().scale = {originalRedScale, originalRedScale};
        ring->color = theme::danger.WithAlpha(0);
    }
    tween::Kill(*whiteBlur);
    whiteBlur->color = Color{}.WithAlpha(0);
}
