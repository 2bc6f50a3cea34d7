// The prefab "getaway_truck", the boss of the gold rush: a thief on a truckload of gold that spills when he
// is hit.

#include <cmath>

#include "battle/blows.h"
#include "battle/draw_order.h"
#include "battle/units/enemy_controller.h"
#include "engine/clock.h"
#include "engine/drawing/particle_system.h"
#include "framework/game_speed.h"

namespace {

// In world units.
constexpr Vec3 truckPlace = {0.9f, -0.02f}, exhaustPlace = {-1.9f, 0.45f}, loadPlace = {-0.6f, 2};
constexpr Vec3 numbersPlace = {1.9f, 3};
constexpr Vec3 wheelPlaces[] = {{-1.45f, 0.5f}, {1.6f, 0.5f}};
constexpr float bedHeight = 1.3f, bounce = 0.045f, bouncesASecond = 4.5f;
constexpr float wheelTurn = -900;  // degrees a second

Object& AddDrawing(Object& parent, const char* picture, Vec3 place, int order) {
    return Create("Drawing", &parent, [&](Object& object) {
        object.position = place;
        object.Add<Sprite>(picture).order = order;
    });
}

ParticleSystem& AddParticles(Object& parent, const char* picture, Vec3 place) {
    Object& object = Create("Particles", &parent);
    object.position = place;
    auto& particles = object.Add<ParticleSystem>();
    particles.picture = FindPicture(picture);
    particles.order = draw_order::bullets;
    return particles;
}

ParticleSystem& AddCoins(Object& parent, int count, float direction, float spread) {
    ParticleSystem& coins = AddParticles(parent, "icons/coin", loadPlace);
    coins.burst = count;
    coins.duration = 0.1f;
    coins.direction = direction;
    coins.spread = spread;
    coins.speed = {5, 12};
    coins.gravity = 20;
    coins.size = {0.4f, 0.62f};
    coins.lifetime = {0.6f, 1.1f};
    coins.spin = {-400, 400};
    coins.endColor = Color();
    return coins;
}

ParticleSystem& AddSmoke(Object& parent, Vec3 place, float direction, float speed) {
    ParticleSystem& smoke = AddParticles(parent, "effects/smoke_1", place);
    smoke.order = draw_order::corpses;
    smoke.loops = true;
    smoke.rate = 14;
    smoke.direction = direction;
    smoke.spread = 22;
    smoke.speed = {speed * 0.6f, speed};
    smoke.size = {1, 1.7f};
    smoke.endSize = 2;
    return smoke;
}

class GetawayTruck : public Component {
public:
    explicit GetawayTruck(EnemyController& thief) : thief(thief) {}

    void Wake() override {
        Object& truck = GetObject();
        truck.position = truckPlace;
        AddDrawing(truck, "getaway/shadow", {}, draw_order::shadows);
        load = &AddDrawing(truck, "getaway/load", {}, draw_order::corpses);
        body = &AddDrawing(truck, "getaway/truck", {}, draw_order::units + 1);
        for (const Vec3 place : wheelPlaces)
            wheels.push_back(&AddDrawing(truck, "getaway/wheel", place, draw_order::units + 2));
        AddSmoke(truck, exhaustPlace - truckPlace, 172, 7);
        spill = &AddCoins(truck, 2, 135, 50);
        spill->playsWhenShown = false;
    }

    // Runs after the thief's own setup, which places the damage numbers as for a boss on foot.
    void Start() override { thief.textDamagePosition->position = numbersPlace; }

    void Update() override {
        if (thief.healthInstance.CurrentValue.value <= 0) return thief.GetObject().SetActive(false);
        if (std::exchange(lifeBefore, thief.healthInstance.CurrentValue) > thief.healthInstance.CurrentValue)
            spill->Play();

        const float lift = bounce * static_cast<float>(std::sin(Now().gameTime * bouncesASecond * 2 * pi));
        body->position.y = load->position.y = lift;
        thief.unitBody->position.y = bedHeight + 2 * lift;
        for (Object* wheel : wheels) wheel->angle += wheelTurn * GetTarselTimeScale() * Now().frameSeconds;
    }

private:
    EnemyController& thief;
    Object *body = nullptr, *load = nullptr;
    std::vector<Object*> wheels;
    ParticleSystem* spill = nullptr;
    IdleNumber lifeBefore;
};

void FurnishWreck(Object& wreck) {
    AddDrawing(wreck, "getaway/shadow", truckPlace, draw_order::shadows);
    AddDrawing(wreck, "getaway/wreck", truckPlace, draw_order::units);
    AddSmoke(wreck, truckPlace + Vec3{1.7f, 1.3f}, 90, 2.5f);
    AddCoins(wreck, 70, 90, 120).speed = {6, 17};
    Create("Blast", &wreck, Prefab("blockade_blast")).position = loadPlace;
    FeelBlow(Blow::Heavy);
}

void FurnishGetaway(Object& object) {
    Prefab("zombie").Furnish(object);
    auto& thief = *object.Get<EnemyController>();
    thief.goldRushBossAfterPrefab = FurnishWreck;
    thief.entityCenterPosition->position.y += bedHeight / 2;
    thief.unitBody->position.y = bedHeight;
    thief.healthBar->SetEnabled(false);  // his life is shown below the fight
    Create("Truck", &object, [&](Object& truck) { truck.Add<GetawayTruck>(thief); });
}

const RegisteredPrefab getawayTruck("getaway_truck", FurnishGetaway);

}  // namespace
