#pragma once

#include <string>

#include "engine/drawing/visual.h"
#include "engine/objects/tween.h"
#include "framework/idle_number.h"

// The health over a unit's head. A white bar behind shows for a moment what the last hit took.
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

    // Large and red, with his life written into it: nobody takes that number for a hit.
    void ShowAsBoss();
    void UpdateHealth(IdleNumber currentHealth, IdleNumber maxHealth, bool showNumber);
    // Full at once; nothing that still moved goes on.
    void ResetHealth();

    void Draw(Painter& painter) override;

private:
    void CatchUp();

    bool isBoss = false;
    Tween fillTween, whiteTween;
};
