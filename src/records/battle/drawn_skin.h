#pragma once

#include "records/battle/enemies.h"

// The result of a draw, before `GiveRandomEnemySkin` falls back on the model's first skin.
struct DrawnSkin {
    ModularZombieSkinSO* skin;  // null if the model has no skin in any of the drawn styles
    SkinStyleSO* style;
};
// `styleDraw` and `skinDraw` are from 0 to 1.
DrawnSkin DrawSkin(const EnemyUnitModelSO& model, const std::vector<SkinStyleProbabilityData>& styles,
                   float styleDraw, float skinDraw);
