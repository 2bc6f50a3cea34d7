#include "battle/weapons/ranged_bullet_shell_drop.h"

#include "battle/map/dynamic_map_manager.h"
#include "engine/objects/tween.h"
#include "engine/random.h"

namespace {
constexpr float turnSecondsMin = 0.06f, turnSecondsMax = 0.12f;
constexpr float flightMin = 1.25f, flightMax = 2.25f;  // world units backwards
constexpr float flightHeight = 1.4f, flightSeconds = 0.55f;
constexpr float fadeSeconds = 0.5f, fadeInFlightSeconds = 0.275f;
}  // namespace

void RangedBulletShellDrop::Drop(Facing facing) {
    Object& shell = GetObject();
    Object& picture = spriteBulletShell->GetObject();
    const Color gone = spriteBulletShell->color.WithAlpha(0);
    Tween spin = tween::Rotate(picture, picture.angle + 360, RandomFloat(turnSecondsMin, turnSecondsMax));
    spin.SetEase(Ease::Linear).Loop();

    const float back = RandomFloat(-flightMax, -flightMin);
    const Vec3 way = {facing == Facing::Right ? back : -back, yDropAmount, 0};
    tween::Jump(shell, shell.GetWorldPosition() + way, flightHeight, 1, flightSeconds)
        .SetEase(Ease::Linear)
        .OnComplete([this, spin, gone]() mutable {
            spin.Kill();
            if (!touchGround) return Destroy(GetObject());
            ScrollWithGround(GetObject());
            tween::To(*spriteBulletShell, &Sprite::color, gone, fadeSeconds);
            DestroyAfter(GetObject(), fadeSeconds);
        });
    if (!touchGround) {
        tween::To(*spriteBulletShell, &Sprite::color, gone, fadeInFlightSeconds)
            .SetDelay(fadeInFlightSeconds);
    }
}
