#include "modes/grenade/parabolic_level_controller.h"

#include <algorithm>

#include "modes/grenade/parabolic_scenery.h"

void ParabolicLevelController::Wake() {
    CreateTogether([this] {
        if (content.wheel.radius > 0) BuildWheel();
        for (const ParabolicWall& wall : content.walls) {
            AddParabolicWall(GetObject(), wall);
            Include(wall.at.x, wall.size.x);
        }
        for (const ParabolicWeightPlace& weight : content.weights) {
            Place({weight.at}, ParabolicAvalanche::size).Add<ParabolicAvalanche>(weight.goDown);
            AddCrane(GetObject(), weight.at + Vec2{0, ParabolicAvalanche::size.y});
        }
        for (const ParabolicPlace& place : content.barrels) {
            BarrelsList.push_back(&Place(place, ParabolicBarrel::size).Add<ParabolicBarrel>(levelFactor));
        }
        for (const ParabolicPlace& place : content.boxes) {
            BoxesList.push_back(&Place(place, ParabolicBox::size).Add<ParabolicBox>());
        }
        for (const ParabolicZombiePlace& place : content.zombies) {
            EnemyControllerParabolicList.push_back(
                &Place(place, place.kind->size).Add<EnemyControllerParabolic>(*place.kind, levelFactor));
        }
    });
}

void ParabolicLevelController::BuildWheel() {
    const ParabolicWheelPlace& place = content.wheel;
    Object& hub = Place({place.hub}, {2 * place.radius + 4, 0});
    wheel = &hub.Add<ParabolicSpinWheel>();
    wheel->Build(place.radius);
    auto& panel = Place({place.panel}, ParabolicElectricityPanel::size).Add<ParabolicElectricityPanel>();
    panel.ParabolicElectricityReceiversList = {*wheel};
    panel.eventTransformPositionCameraFollow = hub;
    panel.wireEnd = {place.hub.x - 5, 0};
}

Object& ParabolicLevelController::Place(const ParabolicPlace& place, Vec2 size) {
    Object& object =
        Create("Thing", wheel && place.arm != place.noArm ? wheel->basesArms[place.arm] : &GetObject());
    object.position = {place.at.x, place.at.y + size.y / 2};
    Include(object.GetWorldPosition().x, size.x);
    return object;
}

void ParabolicLevelController::Include(float x, float width) {
    left = std::min(left, x - width / 2);
    right = std::max(right, x + width / 2);
}

std::vector<EnemyControllerParabolic*> ParabolicLevelController::ListLivingZombies() const {
    std::vector<EnemyControllerParabolic*> living = EnemyControllerParabolicList;
    std::erase_if(living, [](const EnemyControllerParabolic* zombie) { return zombie->isDead; });
    return living;
}

bool ParabolicLevelController::IsAnyBarrelBurning() const {
    return std::ranges::any_of(BarrelsList, &ParabolicBarrel::IsBurning);
}

void ParabolicLevelController::HurtZombies(const ParabolicBlast& blast) {
    for (EnemyControllerParabolic* zombie : EnemyControllerParabolicList) {
        if (blast.Reaches(*zombie)) zombie->TakeDamage(blast.GetDamageTo(*zombie), blast.center, blast.AOE);
    }
}

void ParabolicLevelController::SetOffBarrels(const ParabolicBlast& blast) {
    for (ParabolicBarrel* barrel : BarrelsList) {
        if (blast.Reaches(*barrel)) barrel->DoCollisionEffect();
    }
}

void ParabolicLevelController::BreakBoxes(const ParabolicBlast& blast) {
    for (ParabolicBox* box : BoxesList) {
        if (blast.Reaches(*box)) box->DoCollisionEffect();
    }
}
