#include "battle/health_bars.h"

#include <algorithm>

#include "engine/interface/theme.h"

namespace {

constexpr float lossSeconds = 0.05f;
constexpr float whitenSeconds = 0.1f;
constexpr float catchUpSeconds = 0.2f;

const TextStyle lifeStyle = {0.42f, theme::text};  // world units

constexpr float lowHealth = 0.35f;  // below it the bar turns red

}  // namespace

void HealthBars::UpdateHealth(IdleNumber currentHealth, IdleNumber maxHealth, bool showNumber) {
    target = (currentHealth / maxHealth).value;
    fillTween.Kill();
    whiteTween.Kill();
    _whiteFillBar.fillAmount = _fillBar.fillAmount;
    fillTween = tween::To(*this, _fillBar.fillAmount, target, lossSeconds);
    fillTween.SetEase(Ease::InQuad).OnComplete([this] { CatchUp(); });
    if (showNumber) _lifeText = currentHealth.ToString();
}

void HealthBars::CatchUp() {
    whiteTween = tween::To(*this, _whiteFillBar.alpha, 1, whitenSeconds);
    whiteTween.OnComplete([this] {
        whiteTween = tween::To(*this, _whiteFillBar.fillAmount, target, catchUpSeconds);
        whiteTween.SetEase(Ease::InQuad);
    });
}

void HealthBars::ResetHealth() {
    fillTween.Kill();
    whiteTween.Kill();
    _fillBar.fillAmount = _whiteFillBar.fillAmount = 1;
}

void HealthBars::Draw(Painter& painter) {
    const Affine before = painter.transform;
    painter.transform = TurnedForPictures(before);
    const Rect frame = {size * -0.5f, size};
    const float rim = size.y * 0.2f;
    auto drawBar = [&](const Bar& bar, Color color) {
        const float width = (size.x - 2 * rim) * std::clamp(bar.fillAmount, 0.0f, 1.0f);
        painter.Fill({frame.position + Vec2{rim, rim}, {width, size.y - 2 * rim}},
                     color.WithAlpha(bar.alpha));
    };
    painter.Fill(frame, theme::ink);
    drawBar(_whiteFillBar, theme::text);
    drawBar(_fillBar, _fillBar.fillAmount < lowHealth ? theme::danger : theme::buy);
    if (!_lifeText.empty()) painter.Write(_lifeText, {0, frame.position.y - rim}, lifeStyle, Align::Center);
    painter.transform = before;
}
