#include "widgets/small_components.h"

#include "engine/clock.h"
#include "framework/game_speed.h"

void TTL::Start() { DestroyAfter(GetObject(), BattleSeconds(timeToLive)); }

void RotateZ::Update() {
    GetObject().angle = TurnOn(GetObject().angle, rotationSpeed * Now().frameSeconds * 8);
}
