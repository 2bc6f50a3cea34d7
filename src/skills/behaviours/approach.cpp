#include "skills/behaviours/approach.h"

#include "battle/units/enemy_controller.h"
#include "records/battle/enemies.h"

namespace {

constexpr float nearLine = FightPlace(690, 0).x;  // enemies to the left of this line are close to the soldier
constexpr float mirror = FightPlace(700, 0).x;

// A boss walks straight up to the soldier, and will be there before the skill is in full swing. So it counts
// even before it arrives.
bool WalksUp(const EnemyRef& enemy) {
    if (FeetOf(enemy).x < nearLine) return true;
    const auto* zombie = enemy->GetObject().Get<EnemyController>();
    if (!zombie || !zombie->enemyModelSO->IsBoss || zombie->enemyModelSO->IsBlockade) return false;
    return soldierPlace.x + zombie->enemyModelSO->stopDistanceToPlayer < nearLine;
}

}  // namespace

Approach Approach::ToAll() { return Approach(FindHittableEnemies()); }

Approach Approach::ToFirst() {
    std::vector<EnemyRef> enemies = FindHittableEnemies();
    if (!enemies.empty()) enemies.resize(1);
    return Approach(enemies);
}

Approach::Approach(const std::vector<EnemyRef>& enemies)
    : isFromBehind(!enemies.empty() && std::ranges::all_of(enemies, WalksUp)) {}

Vec3 Approach::Place(Vec3 place) const {
    return isFromBehind ? Vec3{2 * mirror - place.x, place.y, place.z} : place;
}

Vec3 Approach::Edge(Vec3 place, float reach) const {
    return isFromBehind ? RightOfScreen(place, reach) : LeftOfScreen(place, reach);
}
