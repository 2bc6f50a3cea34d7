#include "devtools/play/special_ops_steering.h"

#include <algorithm>
#include <cmath>

#include "devtools/play/person.h"
#include "engine/clock.h"
#include "engine/interface/canvas.h"
#include "specialops/defense/horde_defense_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/survival/horde_survival_manager.h"
#include "specialops/survival/horde_survival_pickable_gem.h"

namespace {

struct Pace {
    float reactionSeconds, steeringSeconds, gapingSeconds;
};
// In the order of `Thumb`. Nobody reacts immediately.
constexpr Pace paces[] = {{0.35f, 1, 0}, {0.7f, 14, 2}, {0.7f, 2, 2}};

constexpr float thumbReach = 80;  // screen units
constexpr float comfort = 2.6f;   // world units beyond a zombie's own reach
constexpr float homeRange = 24;   // distance from the middle; farther out, the fence would trap the player
constexpr float gemRange = 12;

const HordeEnemyUnit* FindNearestTo(Vec2 place) { return GetRun().GetEnemies().FindNearest(place, 1000); }

// Returns where to go in a survival run: in a curve away from close zombies, or else towards something
// useful.
Vec2 ChooseSurvivalWay(Vec2 place) {
    const HordeManager& run = GetRun();
    Vec2 away;
    const HordeEnemyUnit* prey = FindNearestTo(place);
    for (const HordeEnemyUnit* zombie : run.GetEnemies().ListZombies()) {
        const float room =
            zombie->enemyModelSO->IsRanged ? comfort : zombie->enemyModelSO->stopDistanceToPlayer + comfort;
        const float distance = Distance(place, PlaceOf(*zombie));
        if (distance < room) away = away + DirectionOf(place - PlaceOf(*zombie)) * (1.2f - distance / room);
        if (zombie->enemyModelSO->IsBoss) prey = zombie;
    }
    if (away != Vec2{}) {
        away = DirectionOf(away);
        const Vec2 home = DirectionOf(place) * -std::clamp(place.Length() / homeRange - 0.6f, 0.0f, 0.9f);
        return away + Vec2{-away.y, away.x} * 0.45f + home;
    }
    if (const auto& human = run.GetHumans().waitingHuman) return PlaceOf(*human) - place;
    const std::vector<Vec2> gems = ListLyingGems();
    const auto gem = std::ranges::min_element(gems, {}, [place](Vec2 gem) { return Distance(gem, place); });
    if (gem != gems.end() && Distance(*gem, place) < gemRange) return *gem - place;
    return prey && !run.startingCharacter->EnemyTarget ? PlaceOf(*prey) - place : Vec2{};
}

// Returns where to go in a defense run: to a waiting human while it is quiet, otherwise around the base to
// the zombie nearest to it.
Vec2 ChooseDefenseWay(Vec2 place) {
    constexpr float post = HordeDefenseManager::baseRangeLimit + 2.4f, quietDistance = 15;
    const HordeEnemyUnit* zombie = FindNearestTo({});
    const auto& human = GetRun().GetHumans().waitingHuman;
    const bool isQuiet = !zombie || PlaceOf(*zombie).Length() > quietDistance;
    if (human && isQuiet) return PlaceOf(*human) - place;
    if (!zombie) return {};
    const Vec2 goal = DirectionOf(PlaceOf(*zombie)) * std::max(post, PlaceOf(*zombie).Length() - 4);
    if (Distance(goal, place) < 2) {
        // From here, a gun with a short range may not reach a zombie at the wall. If so, go closer.
        return GetRun().startingCharacter->EnemyTarget ? Vec2{} : PlaceOf(*zombie) - place;
    }
    // Go around the ring, because nobody can shoot from inside.
    const Vec2 way = DirectionOf(goal - place), out = DirectionOf(place), along = {-out.y, out.x};
    const bool leadsInside = (place + way * 3).Length() < post - 1;
    return leadsInside ? along * (Distance(way, along) < Distance(way, along * -1) ? 1 : -1) +
                             out * (post - place.Length()) * 0.3f
                       : way;
}

}  // namespace

Routine SteerRun(float longestSeconds, Thumb skill) {
    const Pace& pace = paces[static_cast<int>(skill)];
    const Vec2 thumb = {GetScreenSize().x / 2, GetScreenSize().y - 260};
    const double end = Now().realTime + longestSeconds;
    const Ref<HordeManager> run = GetRun();
    Vec2 heading;
    PutFinger(thumb);
    co_await Frames(1);
    while (run && run->CanSteer() && Now().realTime < end) {
        const Vec2 place = PlaceOf(*run->startingCharacter);
        if (const auto* survival = run->As<HordeSurvivalManager>()) {
            heading =
                survival->GetGround().Slide(place, DirectionOf(ChooseSurvivalWay(place)), 1.5f, heading);
        } else {
            heading = DirectionOf(ChooseDefenseWay(place));
        }
        const bool isGaping =
            std::fmod(Now().realTime, pace.steeringSeconds + pace.gapingSeconds) > pace.steeringSeconds;
        if (isGaping) heading = {};
        PutFinger(thumb + Vec2{heading.x, -heading.y} * thumbReach);
        co_await RealSeconds(pace.reactionSeconds);
        // If the stick has not followed, the thumb came down before it was free. Lift it, and start again.
        if (run && Distance(run->currentMovement, heading) > 0.7f) break;
    }
    LiftFinger();
    co_await Frames(1);
}
