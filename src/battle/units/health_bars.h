#pragma once

#include <string>

#include "engine/drawing/visual.h"
#include "engine/objects/tween.h"
#include "framework/idle_number.h"

// The health bar over a unit's head. For a moment, a white bar behind it shows what the last hit took.
class HealthBars : public Visual {
public:
    struct Bar {
        float fillAmount = 1;
        float alpha = 1;
    };
    Bar _fillBar, _whiteFillBar;
    std::string _lifeText;  // empty: no number
    float target = 0;       // the share of health that the bars move to

    Vec2 size = {1.15f, 0.22f};  // world units

    // Makes the bar large and red, with its number inside, so that nobody takes the number for a hit.
    void ShowAsBoss();
    void UpdateHealth(IdleNumber currentHealth, IdleNumber maxHealth, bool showNumber);
    // Fills the bar immediately, and ends its animations.
    void ResetHealth();

    void Draw(Painter& painter) override;

private:
    void CatchUp();

    bool isBoss = false;
    Tween fillTween, whiteTween;
};
