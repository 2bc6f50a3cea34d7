#include "widgets/small_components.h"

#include <cmath>

#include "engine/clock.h"
#include "framework/game_speed.h"

void TTL::Start() { DestroyAfter(GetObject(), BattleSeconds(timeToLive)); }

void RotateZ::Update() {
    float& angle = GetObject().angle;
    angle = std::fmod(angle + rotationSpeed * Now().frameSeconds * 8, 360.0f);
}
