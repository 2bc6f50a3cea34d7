#include "specialops/defense/human_controller.h"

#include "engine/objects/tween.h"
#include "engine/random.h"
#include "specialops/defense/horde_defense_manager.h"
#include "specialops/run/field.h"
#include "visuals/human_animation_executor.h"

namespace {

constexpr float wholeWaySeconds = 5;
constexpr float shortestRun = 2.25f, longestRun = 3.25f;  // seconds
constexpr float jumpHeight = 2, jumpSeconds = 0.5f;
constexpr float sizeInYard = 0.72f;

}  // namespace

Routine HumanController::Come() {
    SetDirection(-targetPosition.x);
    humanAnimationExecutor->Run();
    tween::Move(GetObject(), OnGround(targetPosition), wholeWaySeconds).SetEase(Ease::Linear);
    co_await Seconds(RandomFloat(shortestRun, longestRun));
    tween::Kill(GetObject());
    humanAnimationExecutor->Idle(Force::No, 0);
}

Routine HumanController::GoToBase() {
    tween::Kill(GetObject());
    humanAnimationExecutor->Idle(Force::Yes, 1);
    co_await Seconds(jumpSeconds);
    HordeDefenseManager& run = GetDefense();
    tween::Jump(GetObject(), OnGround(run.GiveHumanSafePlace({})), jumpHeight, 1, jumpSeconds);
    tween::Scale(GetObject(), sizeInYard, jumpSeconds);
    run.HealBase(Big(rescueHeal));
}
