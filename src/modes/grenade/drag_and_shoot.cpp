#include "modes/grenade/drag_and_shoot.h"

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"
#include "engine/interface/touch.h"
#include "engine/objects/body.h"
#include "engine/random.h"
#include "modes/grenade/parabolic_defense_manager.h"
#include "modes/grenade/parabolic_scenery.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/celebration.h"
#include "widgets/small_components.h"
#include "widgets/sounds.h"

namespace {

constexpr float yThreshold = 0.75f;  // a pull cannot start in the top or bottom quarter of the screen
constexpr float grabDistance = 7;
constexpr float radius = 0.7f, pictureSize = 2.5f;
constexpr float markerSeconds = 0.0125f;
constexpr float longestFlight = 6, lingerSeconds = 2;
constexpr int percentBetweenTicks = 5;

const Sound pullSound("grenade_pull"), throwSound("grenade_throw"), spitSound("zombie_spit");

void AddTrail(Object& object, const ParabolicGrenadeSO& kind) {
    auto& trail = object.Add<ParticleSystem>();
    trail.picture = FindPicture(kind.isEnemyShot ? "effects/splat" : "effects/smoke_1");
    trail.order = draw_order::bullets - 1;
    trail.rate = 30;
    trail.loops = true;
    trail.speed = {0, 1.5f};
    trail.size = {2.4f, 3.6f};
    trail.lifetime = {0.3f, 0.55f};
    trail.endSize = 0.3f;
}

}  // namespace

void DragAndShoot::Wake() {
    rb = &GetObject().Add<Body>();
    rb->mass = modelRef.mass;
    rb->gravityScale = modelRef.gravityScale;
    rb->isKinematic = true;
    auto& collider = GetObject().Add<Collider>();
    collider.radius = radius;
    collider.seeks = true;
    collider.soughtLayers = modelRef.isEnemyShot ? ~latticeLayer : allLayers;
    collider.SetEnabled(false);

    Object& look = Create("Look", &GetObject());
    grenadeSprite = &look.Add<Sprite>(modelRef.GrenadeSprite, Vec2{pictureSize, pictureSize});
    grenadeSprite->order = draw_order::bullets;
    SpringFrom(look, 0, modelRef.isEnemyShot ? 1.2f : 0.25f);
}

// --- Aiming ---

int DragAndShoot::GetAngle(Vec2 vector) {
    const float degrees = vector.Angle();
    return static_cast<int>(std::ceil(degrees < 0 ? degrees + 360 : degrees));
}

int DragAndShoot::GetPower(Vec2 vector) {
    return std::clamp(static_cast<int>(std::ceil((vector.Length() - 1) / 6 * 100)), 0, 100);
}

void DragAndShoot::Update() {
    if (shotStarted || modelRef.isEnemyShot) return;
    const Vec2 held = FindOnScreen(GetObject().GetWorldPosition()).Flat();
    for (const Touch& touch : GetTouches()) {
        const float height = touch.position.y / GetScreenSize().y;
        const bool grabs = touch.phase == TouchPhase::Down && !touch.onInterface && height < yThreshold &&
                           height > 1 - yThreshold &&
                           (touch.position - held).Length() < grabDistance * screenUnitsOfAPull;
        if (grabs && !isDragging && !shotStarted) {
            isDragging = true;
            dragFinger = touch.finger;
            dragStartPoint = touch.position;
            OnAimBegan.Raise();
        }
        if (isDragging && touch.finger == dragFinger) FollowFinger(touch);
    }
}

void DragAndShoot::FollowFinger(const Touch& touch) {
    const int ticksBefore = GetPower(dragVector) / percentBetweenTicks;
    const Vec2 finger = touch.position;
    const Vec2 pull =
        Vec2{dragStartPoint.x - finger.x, finger.y - dragStartPoint.y} * (1 / screenUnitsOfAPull);
    dragVector = pull.Length() > maxDragDistance ? pull * (maxDragDistance / pull.Length()) : pull;
    if (IsPulledFarEnough() && GetPower(dragVector) / percentBetweenTicks != ticksBefore)
        PlayOneShotUI(pullSound);
    OnAimChanged.Raise();
    if (!touch.HasEnded()) return;
    isDragging = false;
    const bool isLetFly = touch.phase == TouchPhase::Up && IsPulledFarEnough();
    isLetFly ? ReleaseProjectile() : OnAimCancelled.Raise();
}

DragAndShoot::Flight DragAndShoot::Trace(Vec2 drag) const {
    Flight flight;
    const Vec2 start = GetObject().GetWorldPosition().Flat();
    for (float time = 0; time < longestFlight && !flight.met; time += markerSeconds) {
        flight.points.push_back(start + rb->PredictFlight(drag * powerShot, time));
        for (const Collider* other : OverlapCircle(flight.points.back(), radius)) {
            if (!flight.met && IsStoppedBy(other->GetObject())) flight.met = &other->GetObject();
        }
    }
    return flight;
}

// --- The flight ---

void DragAndShoot::ReleaseProjectile() {
    OnGrenadeShot.Raise(modelRef);
    Launch(dragVector * powerShot);
}

void DragAndShoot::Launch(Vec2 impulse) {
    shotStarted = true;
    rb->isKinematic = false;
    rb->AddImpulse(impulse);
    GetObject().Get<Collider>()->SetEnabled(true);
    grenadeSprite->GetObject().Add<RotateZ>().rotationSpeed = -RandomFloat(250, 500);
    AddTrail(GetObject(), modelRef);
    PlayOneShotWeapons(modelRef.isEnemyShot ? spitSound : throwSound);
    StartRoutine(TTL());
}

Routine DragAndShoot::TTL() {
    co_await Seconds(longestFlight);
    DestroyGrenade();
}

bool DragAndShoot::IsStoppedBy(const Object& other) const {
    if (other.tag == "Wall") return true;
    if (modelRef.isEnemyShot) return other.tag == "Player";
    return other.tag == "Enemy" || other.Get<ParabolicProp>();
}

void DragAndShoot::Touched(Component& other) {
    if (endThrow || !IsStoppedBy(other.GetObject())) return;
    StopAllRoutines();
    DoHarm(other.GetObject());
    DestroyGrenade();
}

// A grenade that hits a prop does not hurt the zombies itself. If the prop is a barrel, only the barrel's own
// explosion counts.
void DragAndShoot::DoHarm(Object& met) {
    const ParabolicBlast blast = GetBlast();
    if (modelRef.isEnemyShot) {
        for (CharacterControllerParabolic* soldier : GetParabolicDefense().CharacterControllerParabolicList) {
            if (blast.Reaches(*soldier)) soldier->TakeDamage(blast.GetDamageTo(*soldier));
        }
    }
    if (met.tag == "Player") return;
    ParabolicLevelController& level = *GetParabolicDefense().currentParabolicLevelController;
    ParabolicProp* prop = met.Get<ParabolicProp>();
    prop ? prop->DoCollisionEffect() : level.HurtZombies(blast);
    if (met.tag == "Barrel") return;
    level.SetOffBarrels(blast);
    level.BreakBoxes(blast);
}

void DragAndShoot::DestroyGrenade() {
    endThrow = true;
    rb->isKinematic = true;
    rb->velocity = {};
    grenadeSprite->GetObject().SetActive(false);
    GetObject().Get<ParticleSystem>()->Stop();
    ShowParabolicBlast(modelRef.ExplosionParticlesPrefab, GetBlast());
    PlayOneShotImpacts(modelRef.explosionSound);
    if (modelRef.explosionShake) ShakeMainCamera(0.35f, 4, 7);
    if (mainShot) GetParabolicDefense().RenewAwaitTurn();
    DestroyAfter(GetObject(), lingerSeconds);
}
