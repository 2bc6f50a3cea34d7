#include "specialops/run/bomber.h"

#include "battle/draw_order.h"
#include "engine/content/prefab.h"
#include "engine/drawing/sprite.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float passSeconds = 1, fallSeconds = 1;
constexpr float planeSize = 22, bombSize = 2.6f;  // world units
constexpr int bombColumns = 3, bombRows = 4;
constexpr float scatter = 1.6f;
constexpr float shakeSeconds = 0.5f, shakeStrength = 3;
constexpr int shakeSwings = 6;

const Sound planeSound("plane_pass"), fallSound("bomb_fall"), explosionSound("explosion");

void FlyOver(Rect view) {
    const Template plane = [](Object& object) {
        auto& shadow = object.Add<Sprite>("horde/bomber_shadow", Vec2{planeSize, planeSize});
        shadow.color = Color{}.WithAlpha(0.45f);
        shadow.order = draw_order::front;
    };
    Object& shadow = Create(plane, {view.End().x + planeSize / 2, view.Center().y, 0});
    tween::MoveLocalX(shadow, view.position.x - planeSize / 2, passSeconds).SetEase(Ease::Linear);
    DestroyAfter(shadow, passSeconds);
}

std::vector<Vec3> ChooseTargets(Rect view) {
    std::vector<Vec3> targets;
    const auto place = [](float begin, float length, int index, int count) {
        return begin + length * (static_cast<float>(index) + 0.5f) / static_cast<float>(count) +
               RandomFloat(-scatter, scatter);
    };
    for (int i = 0; i < bombColumns * bombRows; ++i) {
        targets.push_back({place(view.position.x, view.size.x, i % bombColumns, bombColumns),
                           place(view.position.y, view.size.y * 0.85f, i / bombColumns, bombRows), 0});
    }
    return targets;
}

void DropBomb(Vec3 target, float height) {
    const Template furnish = [](Object& object) {
        object.Add<Sprite>("horde/bomb", Vec2{bombSize, bombSize}).order = draw_order::front;
    };
    Object& bomb = Create(furnish, target + Vec3{0, height, 0});
    tween::Move(bomb, target, fallSeconds).SetEase(Ease::InSine);
    DestroyAfter(bomb, fallSeconds);
}

}  // namespace

Routine SendBomber(Rect view) {
    PlayOneShotMiddle(planeSound);
    FlyOver(view);
    co_await Seconds(passSeconds);

    PlayOneShotMiddle(fallSound);
    const std::vector<Vec3> targets = ChooseTargets(view);
    for (const Vec3 target : targets) DropBomb(target, view.size.y);
    co_await Seconds(fallSeconds);

    for (const Vec3 target : targets) Create(Prefab("explosion"), target).scale = {3, 3};
    ShakeMainCamera(shakeSeconds, shakeStrength, shakeSwings);
    PlayOneShotMiddle(explosionSound);
    VibrationManager::Heavy();
}
