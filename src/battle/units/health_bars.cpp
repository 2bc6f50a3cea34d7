#include "battle/units/health_bars.h"

#include <algorithm>

#include "engine/drawing/floating_text.h"
#include "engine/interface/frame.h"
#include "engine/interface/theme.h"

namespace {

constexpr float lossSeconds = 0.05f;
constexpr float whitenSeconds = 0.1f;
constexpr float catchUpSeconds = 0.2f;

const TextStyle lifeStyle = {0.36f, Color::Hex(0xFFE0DC)};  // world units
constexpr Vec2 bossSize = {2.5f, 0.46f};
constexpr float skullSize = 0.72f;

constexpr float rim = 0.05f;  // world units

constexpr float lowHealth = 0.35f;  // below it the bar turns red

}  // namespace

void HealthBars::ShowAsBoss() {
    isBoss = true;
    size = bossSize;
    order = orderOfFloatingTexts + 1;  // so that no damage number hides the boss's health
}

void HealthBars::UpdateHealth(IdleNumber currentHealth, IdleNumber maxHealth, bool showNumber) {
    target = (currentHealth / maxHealth).value;
    fillTween.Kill();
    whiteTween.Kill();
    _whiteFillBar.fillAmount = _fillBar.fillAmount;
    fillTween = tween::To(*this, _fillBar.fillAmount, target, lossSeconds);
    fillTween.SetEase(Ease::InQuad).OnComplete([this] { CatchUp(); });
    if (!showNumber) return;
    _lifeText = currentHealth.ToString();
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
    auto drawRounded = [&](float inset, float part, Color color, float alpha) {
        const Rect area = Rect{size * -0.5f, size}.Inset(inset);
        const float width = area.size.x * std::clamp(part, 0.0f, 1.0f);
        if (width <= 0) return;
        // A last bit of life is a dot, not a sliver.
        const Vec2 filled = {std::max(width, area.size.y), area.size.y};
        DrawDisc(painter, {area.position, filled}, color.WithAlpha(alpha));
    };
    drawRounded(0, 1, theme::ink, 1);
    drawRounded(rim, _whiteFillBar.fillAmount, theme::text, _whiteFillBar.alpha);
    drawRounded(rim, _fillBar.fillAmount,
                isBoss || _fillBar.fillAmount < lowHealth ? theme::danger : theme::buy, _fillBar.alpha);
    if (!_lifeText.empty()) {
        const float baseLine = isBoss ? CapitalHeight(lifeStyle) / 2 : size.y * -0.5f - rim;
        painter.Write(_lifeText, {0, baseLine}, lifeStyle, Align::Center);
    }
    if (isBoss) {
        painter.Draw(FindPicture("icons/skull"),
                     {{(size.x + skullSize) / -2, skullSize / -2}, {skullSize, skullSize}});
    }
    painter.transform = before;
}
