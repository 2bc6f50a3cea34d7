#include "modes/grenade/parabolic_camera.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/drawing/camera_rig.h"
#include "engine/interface/canvas.h"
#include "modes/grenade/drag_and_shoot.h"

namespace {

constexpr float closest = DragAndShoot::screenUnitsOfAPull,
                following = 27;                           // screen units for each world unit
constexpr float groundLine = 0.72f, highestLine = 0.25f;  // from the top of the screen
constexpr float grenadeLine = 0.36f;                      // from the screen's left edge, to fit a full pull
constexpr float margin = 2.5f;                            // world units on either side of a span
constexpr float lagSeconds = 0.22f;
constexpr float leftmost = -2, rightmost = 44;  // how far the camera follows

}  // namespace

void ParabolicCamera::Wake() {
    focus = &Create("Focus", nullptr);
    rig = &GetObject().Add<CameraRig>();
    rig->followed = focus;
    rig->lagSeconds = lagSeconds;
}

void ParabolicCamera::Aim(float x, float screenUnits) {
    followed = nullptr;
    wantedScreenUnits = screenUnits;
    focus->position = {x, (groundLine - 0.5f) * GetScreenSize().y / screenUnits};
}

void ParabolicCamera::ShowSpan(float left, float right) {
    Aim((left + right) / 2, std::min(closest, GetScreenSize().x / (right - left + 2 * margin)));
}

void ParabolicCamera::ShowThrower(Vec2 grenade) {
    Aim(grenade.x + (0.5f - grenadeLine) * GetScreenSize().x / closest, closest);
}

void ParabolicCamera::DrawBack(Vec2 grenade, float right) {
    ShowThrower(grenade);
    wantedScreenUnits =
        std::min(closest, (1 - grenadeLine) * GetScreenSize().x / (right + margin / 2 - grenade.x));
    const Vec2 middle = grenade + (focus->position.Flat() - grenade) * (closest / wantedScreenUnits);
    focus->position = {middle.x, middle.y};
}

void ParabolicCamera::Follow(Object& target) {
    Aim(focus->position.x, following);
    followed = target;
}

void ParabolicCamera::Cut() {
    rig->screenUnits = wantedScreenUnits;
    GetObject().position = focus->position;
}

void ParabolicCamera::Update() {
    if (followed) {
        const Vec3 target = followed->GetWorldPosition();
        const float height = GetScreenSize().y / following;
        focus->position = {std::clamp(target.x, leftmost, rightmost),
                           std::max((groundLine - 0.5f) * height, target.y - (0.5f - highestLine) * height)};
    }
    // Interpolates the size of the visible area, not the zoom, at the same pace as the rig moves. So the
    // grenade stays in place on the screen while the camera zooms out.
    const float part = 1 - std::exp(-Now().frameSeconds / lagSeconds);
    rig->screenUnits = 1 / std::lerp(1 / rig->screenUnits, 1 / wantedScreenUnits, part);
    if (std::abs(rig->screenUnits - wantedScreenUnits) < 0.01f) rig->screenUnits = wantedScreenUnits;
}
