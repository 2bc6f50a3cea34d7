#include "specialops/survival/human_survival_controller.h"

#include "engine/clock.h"
#include "engine/content/prefab.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "records/specialops/survivors.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/survival/horde_survival_manager.h"
#include "visuals/human_animation_executor.h"

namespace {

constexpr float HumanChanceToFall = 0.22f;  // for each second that he runs
constexpr float frightSeconds = 10;
constexpr float wallCollisionRadius = 0.5f;
constexpr float joySeconds = 1.2f, leavingSeconds = 0.3f;

}  // namespace

Routine HumanSurvivalController::Come() {
    const HordeSurvivalManager& run = GetSurvival();
    Vec2 heading;
    for (humanAnimationExecutor->Idle(Force::Yes, 0);; co_await Frames(1)) {
        const Vec2 place = PlaceOf(*this), way = PlaceOf(*run.startingCharacter) - place;
        const float seconds = Now().frameSeconds;
        SetDirection(way.x);
        if (!run.CanRescue()) {
            humanAnimationExecutor->Idle(Force::No, 0);
        } else if (RandomFloat(0, 1) < HumanChanceToFall * seconds) {
            humanAnimationExecutor->Idle(Force::No, 0);
            co_await Seconds(frightSeconds);
        } else {
            humanAnimationExecutor->Run();
            heading = run.GetGround().Slide(place, DirectionOf(way), wallCollisionRadius, heading);
            GetObject().position = OnGround(place + heading * (humanUnit->Speed * seconds));
        }
    }
}

Routine HumanSurvivalController::GoToBase() {
    humanAnimationExecutor->Idle(Force::Yes, 1);
    tween::Jump(*body, body->GetWorldPosition(), 0.8f, 3, joySeconds).SetEase(Ease::Linear);
    co_await Seconds(joySeconds);
    Create(Prefab("horde_arrival"), GetObject().GetWorldPosition());
    tween::Scale(GetObject(), {0, 1.6f}, leavingSeconds).SetEase(Ease::InBack);
    co_await Seconds(leavingSeconds);
    GetRun().HealBase(Big(rescueHeal));
    Destroy(GetObject());
}
