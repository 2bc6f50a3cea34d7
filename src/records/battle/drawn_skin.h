#pragma once

#include "records/battle/enemies.h"

// What `GiveRandomEnemySkin` comes to before it falls back on the model's first skin.
struct DrawnSkin {
    ModularZombieSkinSO* skin;  // none: the model has no skin of any style that was drawn
    SkinStyleSO* style;
};
// Both draws are from 0 to 1.
DrawnSkin DrawSkin(const EnemyUnitModelSO& model, const std::vector<SkinStyleProbabilityData>& styles,
                   float styleDraw, float skinDraw);
