#pragma once

#include <functional>

#include "engine/objects/object.h"

enum class Ease {
    Linear,
    InQuad,
    OutQuad,  // the default
    InQuart,
    InCubic,
    OutCubic,
    InSine,
    OutSine,
    InOutSine,
    InCirc,
    OutCirc,
    InBack,
    OutBack,
    OutBounce,
    OutElastic,
};
float ApplyEase(Ease ease, float t);

// A running change of a value over time. It uses game time and goes on even if its object is switched off. If
// the target is destroyed or the tween is killed, it ends without calling `OnComplete`.
//
//     tween::To(panel, &Panel::alpha, 0.0f, 0.3f).SetEase(Ease::InSine).OnComplete([this] { Close(); });
//
// The callbacks die with the target, so they may use it freely.
class Tween {
public:
    Tween() = default;

    Tween& SetEase(Ease ease);
    Tween& SetCurve(std::function<float(float)> curve);
    Tween& SetDelay(float seconds);
    Tween& Loop(int times = -1);  // restarts each time; -1 means for ever
    Tween& Yoyo(int times = -1);  // there and back; each way counts
    Tween& OnUpdate(std::function<void()> reaction);
    Tween& OnComplete(std::function<void()> reaction);

    void Kill();
    void Pause();
    void Resume();

private:
    friend struct TweenMaker;
    std::uint64_t serial = 0;
};

namespace tween {

// Changes a field of a component or object: a number, a position, a colour.
Tween To(Tracked& target, float& field, float to, float seconds);
Tween To(Tracked& target, Vec2& field, Vec2 to, float seconds);
Tween To(Tracked& target, Vec3& field, Vec3 to, float seconds);
Tween To(Tracked& target, Color& field, Color to, float seconds);
template <class T, class Base, class Value>
Tween To(T& target, Value Base::* field, Value to, float seconds) {
    return To(target, target.*field, to, seconds);
}

// Changes no field, but calls `apply` with each new number.
Tween Count(Tracked& owner, float from, float to, float seconds, std::function<void(float)> apply);

Tween Move(Object& object, Vec3 worldPosition, float seconds);
inline Tween MoveLocal(Object& object, Vec3 to, float seconds) {
    return To(object, object.position, to, seconds);
}
inline Tween MoveLocalX(Object& object, float to, float seconds) {
    return To(object, object.position.x, to, seconds);
}
inline Tween MoveLocalY(Object& object, float to, float seconds) {
    return To(object, object.position.y, to, seconds);
}
inline Tween Rotate(Object& object, float to, float seconds) { return To(object, object.angle, to, seconds); }
inline Tween Scale(Object& object, Vec2 to, float seconds) { return To(object, object.scale, to, seconds); }
inline Tween Scale(Object& object, float to, float seconds) { return Scale(object, {to, to}, seconds); }

// Moves in one or more arcs, which rise `height` above the straight line.
Tween Jump(Object& object, Vec3 worldPosition, float height, int jumps, float seconds);
// Swings the size out and back `vibrato` times, to alternate sides: by up to `amount` at first, then less and
// less. With elasticity 0, it never swings past the resting size.
Tween PunchScale(Object& object, Vec2 amount, float seconds, int vibrato = 10, float elasticity = 1);

enum class FadeOut { No, Yes };
// Shakes the object, which ends where it began.
Tween ShakePosition(Object& object, float seconds, Vec2 strength, int vibrato = 10, float randomness = 90,
                    FadeOut fadeOut = FadeOut::Yes);
Tween ShakeScale(Object& object, float seconds, Vec2 strength, int vibrato = 10, float randomness = 90);

// Ends all tweens of exactly this component or object.
void Kill(const Tracked& target);
void KillMoves(const Object& object);

}  // namespace tween

// For the frame loop.
void UpdateTweens();
