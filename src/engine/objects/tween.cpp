#include "engine/objects/tween.h"

#include <algorithm>

#include "engine/clock.h"

namespace {

enum class Shape : std::uint8_t { Straight, Jump, Punch, Shake };
enum class Sink : std::uint8_t { Floats, Color, WorldPosition, Callback };

// Data that only some tweens need. It is kept apart, so that the loop over all tweens stays fast.
struct Extras {
    std::function<float(float)> curve;
    std::function<void(float)> apply;
    std::function<void()> onUpdate, onComplete;
    Vec2 strength;
    float randomness = 0;
    float elasticity = 1;
    int swings = 1;
    bool fadeOut = true;
};

struct alignas(64) Running {
    // Nearly everything that a simple tween needs in a frame fits into one line of the processor's cache.
    LifeHandle target;
    void* field = nullptr;
    float from[4] = {}, to[4] = {};
    float elapsed = 0, duration = 0;
    std::uint8_t count = 1;
    Sink sink = Sink::Floats;
    Shape shape = Shape::Straight;
    Ease ease = Ease::OutQuad;
    bool begun = false, paused = false, killed = false, yoyo = false;

    float delay = 0;
    int loops = 1;
    std::uint64_t serial = 0;
    std::unique_ptr<Extras> extras;

    // Whether the tween only moves one number towards its goal and does not end in this step.
    bool IsSimple(float step) const {
        return begun && !paused && !killed && count == 1 && sink == Sink::Floats &&
               shape == Shape::Straight && elapsed + step < duration && !extras;
    }

    Extras& More() {
        if (!extras) extras = std::make_unique<Extras>();
        return *extras;
    }
};

std::vector<Running> tweens;  // oldest first: if two change the same field, the newer one wins
std::uint64_t lastSerial = 0;

Running* FindTween(std::uint64_t serial) {
    const auto found = std::ranges::lower_bound(tweens, serial, {}, &Running::serial);
    return found != tweens.end() && found->serial == serial && !found->killed ? &*found : nullptr;
}

void Read(const Running& tween, float* values) {
    switch (tween.sink) {
        case Sink::Floats:
            std::copy_n(static_cast<const float*>(tween.field), tween.count, values);
            break;
        case Sink::Color:
            std::copy_n(static_cast<const std::uint8_t*>(tween.field), 4, values);
            break;
        case Sink::WorldPosition: {
            const Vec3 position = static_cast<Object*>(tween.field)->GetWorldPosition();
            values[0] = position.x, values[1] = position.y, values[2] = position.z;
            break;
        }
        case Sink::Callback:
            break;
    }
}

void Write(Running& tween, const float* values) {
    switch (tween.sink) {
        case Sink::Floats:
            std::copy_n(values, tween.count, static_cast<float*>(tween.field));
            break;
        case Sink::Color:
            for (int i = 0; i < 4; ++i) {
                static_cast<std::uint8_t*>(tween.field)[i] =
                    static_cast<std::uint8_t>(std::clamp(values[i] + 0.5f, 0.0f, 255.0f));
            }
            break;
        case Sink::WorldPosition:
            static_cast<Object*>(tween.field)->SetWorldPosition({values[0], values[1], values[2]});
            break;
        case Sink::Callback: {
            // Make a copy, because the call may move the list of tweens in memory.
            const auto apply = tween.extras->apply;
            apply(values[0]);
            break;
        }
    }
}

// Returns the same numbers for the same tween every time, without using the game's random numbers.
float Noise(std::uint64_t serial, int knot) {
    std::uint64_t bits =
        serial * 0x9E3779B97F4A7C15ull + static_cast<std::uint64_t>(knot) * 0xBF58476D1CE4E5B9ull;
    bits ^= bits >> 31;
    bits *= 0x94D049BB133111EBull;
    return static_cast<float>(bits >> 40) / static_cast<float>(1 << 23) - 1;  // -1 to 1
}

Vec2 ShakeOffset(const Running& tween, float t) {
    const Extras& more = *tween.extras;
    const int knots = std::max(2, static_cast<int>(static_cast<float>(more.swings) * tween.duration));
    const auto offsetAt = [&](int knot) -> Vec2 {
        if (knot <= 0 || knot >= knots) return {};
        const float turn =
            (static_cast<float>(knot) * 180 + Noise(tween.serial, knot) * more.randomness) * pi / 180;
        const float fade = more.fadeOut ? 1 - static_cast<float>(knot) / static_cast<float>(knots) : 1;
        return {std::cos(turn) * more.strength.x * fade, std::sin(turn) * more.strength.y * fade};
    };
    const float place = t * static_cast<float>(knots);
    const int knot = static_cast<int>(place);
    const Vec2 before = offsetAt(knot), after = offsetAt(knot + 1);
    return before + (after - before) * (place - static_cast<float>(knot));
}

void Apply(Running& tween, float t) {
    if (tween.shape == Shape::Shake) {
        const Vec2 offset = ShakeOffset(tween, t);
        const float values[4] = {tween.from[0] + offset.x, tween.from[1] + offset.y, tween.from[2]};
        Write(tween, values);
        return;
    }
    if (tween.shape == Shape::Punch) {
        const float swing =
            std::sin(t * pi * static_cast<float>(std::max(1, tween.extras->swings))) * (1 - t);
        const float damped = t >= 1 ? 0 : swing < 0 ? swing * tween.extras->elasticity : swing;
        const float values[4] = {tween.from[0] + tween.extras->strength.x * damped,
                                 tween.from[1] + tween.extras->strength.y * damped};
        Write(tween, values);
        return;
    }
    const float progress =
        tween.extras && tween.extras->curve ? tween.extras->curve(t) : ApplyEase(tween.ease, t);
    float values[4];
    for (int i = 0; i < tween.count; ++i) {
        values[i] = tween.from[i] + (tween.to[i] - tween.from[i]) * progress;
    }
    if (tween.shape == Shape::Jump) {
        const float place = progress * static_cast<float>(tween.extras->swings);
        const float arc = place - std::floor(place);
        values[1] += tween.extras->strength.y * 4 * arc * (1 - arc);
    }
    Write(tween, values);
}

void Begin(Running& tween) {
    tween.begun = true;
    Read(tween, tween.from);
}

}  // namespace

struct TweenMaker {
    static Tween Add(Running tween, float seconds) {
        tween.duration = seconds;
        Tween handle;
        handle.serial = tween.serial = ++lastSerial;
        tweens.push_back(std::move(tween));
        if (seconds <= 0) {
            Begin(tweens.back());
            Apply(tweens.back(), 1);  // may start other tweens
        }
        return handle;
    }
    template <std::size_t Count>
    static Tween Floats(Tracked& target, float* field, const float (&to)[Count], float seconds) {
        Running tween{.target = target.Life(), .field = field, .count = Count};
        std::copy_n(to, Count, tween.to);
        return Add(std::move(tween), seconds);
    }
    static Running Shaped(Tracked& target, void* field, Sink sink, Shape shape, std::uint8_t count,
                          Vec2 strength, int swings) {
        Running tween{.target = target.Life(), .field = field, .count = count, .sink = sink, .shape = shape};
        tween.More().strength = strength;
        tween.More().swings = swings;
        return tween;
    }
};

// --- Changing a tween ---

namespace {

template <class Change>
Tween& Set(Tween& handle, std::uint64_t serial, Change change) {
    if (Running* tween = FindTween(serial)) change(*tween);
    return handle;
}

}  // namespace

Tween& Tween::SetEase(Ease ease) {
    return Set(*this, serial, [&](Running& tween) { tween.ease = ease; });
}
Tween& Tween::SetCurve(std::function<float(float)> curve) {
    return Set(*this, serial, [&](Running& tween) { tween.More().curve = std::move(curve); });
}
Tween& Tween::SetDelay(float seconds) {
    return Set(*this, serial, [&](Running& tween) { tween.delay = seconds; });
}
Tween& Tween::Loop(int times) {
    return Set(*this, serial, [&](Running& tween) { tween.loops = times; });
}
Tween& Tween::Yoyo(int times) {
    return Set(*this, serial, [&](Running& tween) { tween.loops = times, tween.yoyo = true; });
}
Tween& Tween::OnUpdate(std::function<void()> reaction) {
    return Set(*this, serial, [&](Running& tween) { tween.More().onUpdate = std::move(reaction); });
}
Tween& Tween::OnComplete(std::function<void()> reaction) {
    return Set(*this, serial, [&](Running& tween) { tween.More().onComplete = std::move(reaction); });
}
void Tween::Kill() {
    Set(*this, serial, [](Running& tween) { tween.killed = true; });
}
void Tween::Pause() {
    Set(*this, serial, [](Running& tween) { tween.paused = true; });
}
void Tween::Resume() {
    Set(*this, serial, [](Running& tween) { tween.paused = false; });
}

// --- Creating and killing tweens ---

namespace tween {

Tween To(Tracked& target, float& field, float to, float seconds) {
    return TweenMaker::Floats(target, &field, {to}, seconds);
}
Tween To(Tracked& target, Vec2& field, Vec2 to, float seconds) {
    return TweenMaker::Floats(target, &field.x, {to.x, to.y}, seconds);
}
Tween To(Tracked& target, Vec3& field, Vec3 to, float seconds) {
    return TweenMaker::Floats(target, &field.x, {to.x, to.y, to.z}, seconds);
}
Tween To(Tracked& target, Color& field, Color to, float seconds) {
    Running tween{.target = target.Life(), .field = &field, .count = 4, .sink = Sink::Color};
    tween.to[0] = to.r, tween.to[1] = to.g, tween.to[2] = to.b, tween.to[3] = to.a;
    return TweenMaker::Add(std::move(tween), seconds);
}

Tween Count(Tracked& owner, float from, float to, float seconds, std::function<void(float)> apply) {
    Running tween{.target = owner.Life(), .sink = Sink::Callback};
    tween.from[0] = from, tween.to[0] = to;
    tween.More().apply = std::move(apply);
    return TweenMaker::Add(std::move(tween), seconds);
}

Tween Move(Object& object, Vec3 to, float seconds) {
    Running tween{.target = object.Life(), .field = &object, .count = 3, .sink = Sink::WorldPosition};
    tween.to[0] = to.x, tween.to[1] = to.y, tween.to[2] = to.z;
    return TweenMaker::Add(std::move(tween), seconds);
}

Tween Jump(Object& object, Vec3 to, float height, int jumps, float seconds) {
    Running tween =
        TweenMaker::Shaped(object, &object, Sink::WorldPosition, Shape::Jump, 3, {0, height}, jumps);
    tween.to[0] = to.x, tween.to[1] = to.y, tween.to[2] = to.z;
    return TweenMaker::Add(std::move(tween), seconds);
}

Tween PunchScale(Object& object, Vec2 amount, float seconds, int vibrato, float elasticity) {
    Running tween = TweenMaker::Shaped(object, &object.scale, Sink::Floats, Shape::Punch, 2, amount, vibrato);
    tween.More().elasticity = elasticity;
    return TweenMaker::Add(std::move(tween), seconds);
}

Tween ShakePosition(Object& object, float seconds, Vec2 strength, int vibrato, float randomness,
                    FadeOut fadeOut) {
    Running tween =
        TweenMaker::Shaped(object, &object.position, Sink::Floats, Shape::Shake, 3, strength, vibrato);
    tween.More().randomness = randomness;
    tween.More().fadeOut = fadeOut == FadeOut::Yes;
    return TweenMaker::Add(std::move(tween), seconds);
}

Tween ShakeScale(Object& object, float seconds, Vec2 strength, int vibrato, float randomness) {
    Running tween =
        TweenMaker::Shaped(object, &object.scale, Sink::Floats, Shape::Shake, 2, strength, vibrato);
    tween.More().randomness = randomness;
    return TweenMaker::Add(std::move(tween), seconds);
}

void Kill(const Tracked& target) {
    for (Running& tween : tweens) tween.killed |= tween.target == target.Life();
}
void KillMoves(const Object& object) {
    const auto moves = [&](const Running& tween) {
        const char* field = static_cast<const char*>(tween.field);
        const char* position = reinterpret_cast<const char*>(&object.position);
        return tween.sink == Sink::WorldPosition || (field >= position && field < position + sizeof(Vec3));
    };
    for (Running& tween : tweens) tween.killed |= tween.target == object.Life() && moves(tween);
}

}  // namespace tween

// --- Every frame ---

namespace {

// Reaches 1 early, and bounces back from it three times, less far each time.
float Bounce(float t) {
    constexpr float height = 7.5625f, width = 2.75f;
    if (t < 1 / width) return height * t * t;
    if (t < 2 / width) return height * (t - 1.5f / width) * (t - 1.5f / width) + 0.75f;
    if (t < 2.5f / width) return height * (t - 2.25f / width) * (t - 2.25f / width) + 0.9375f;
    return height * (t - 2.625f / width) * (t - 2.625f / width) + 0.984375f;
}

// A fast version of `Step`, for tweens where `IsSimple` is true.
void StepSimple(Running& tween, float seconds) {
    tween.elapsed += seconds;
    const float t = tween.elapsed / tween.duration, rest = 1 - t;
    const float progress = tween.ease == Ease::OutQuad ? 1 - rest * rest : ApplyEase(tween.ease, t);
    *static_cast<float*>(tween.field) = tween.from[0] + (tween.to[0] - tween.from[0]) * progress;
}

// Takes an index, because callbacks may start tweens, which can move the list in memory.
void Step(std::size_t index, float seconds) {
    Running& tween = tweens[index];
    if (!IsAlive(tween.target)) tween.killed = true;
    if (tween.killed || tween.paused) return;
    if (tween.delay > 0) {
        tween.delay -= seconds;
        if (tween.delay > 0) return;
        seconds = -std::exchange(tween.delay, 0.0f);
    }
    if (!tween.begun) Begin(tween);
    tween.elapsed += seconds;
    bool isOver = tween.elapsed >= tween.duration;
    if (isOver && tween.loops != 1 && tween.duration > 0) {
        isOver = false;
        tween.elapsed = std::fmod(tween.elapsed, tween.duration);
        if (tween.loops > 0) --tween.loops;
        if (tween.yoyo) std::swap(tween.from, tween.to);
    }
    Apply(tween, isOver ? 1 : tween.elapsed / tween.duration);

    // Each call may kill the tween or destroy its target.
    const auto tell = [index](std::function<void()> Extras::* callback) {
        const Running& told = tweens[index];
        if (!told.extras || !IsAlive(told.target)) return;
        if (const auto reaction = (*told.extras).*callback) reaction();
    };
    tell(&Extras::onUpdate);
    if (!isOver || std::exchange(tweens[index].killed, true)) return;
    tell(&Extras::onComplete);
}

}  // namespace

void UpdateTweens() {
    const float seconds = Now().frameSeconds;
    const std::size_t count = tweens.size();  // tweens that start during this loop begin in the next frame
    bool mayBeOver = false;                   // simple tweens never end in this frame
    for (std::size_t i = 0; i < count; ++i) {
        if (tweens[i].IsSimple(seconds) && IsAlive(tweens[i].target)) {
            StepSimple(tweens[i], seconds);
        } else {
            mayBeOver = true;
            Step(i, seconds);
        }
    }
    if (mayBeOver) std::erase_if(tweens, [](const Running& tween) { return tween.killed; });
}

float ApplyEase(Ease ease, float t) {
    constexpr float overshoot = 1.70158f;
    const float rest = 1 - t;
    switch (ease) {
        case Ease::Linear:
            return t;
        case Ease::InQuad:
            return t * t;
        case Ease::OutQuad:
            return 1 - rest * rest;
        case Ease::InQuart:
            return t * t * t * t;
        case Ease::InCubic:
            return t * t * t;
        case Ease::OutCubic:
            return 1 - rest * rest * rest;
        case Ease::InSine:
            return 1 - std::cos(t * pi / 2);
        case Ease::OutSine:
            return std::sin(t * pi / 2);
        case Ease::InOutSine:
            return (1 - std::cos(t * pi)) / 2;
        case Ease::InCirc:
            return 1 - std::sqrt(1 - t * t);
        case Ease::OutCirc:
            return std::sqrt(1 - rest * rest);
        case Ease::InBack:
            return t * t * ((overshoot + 1) * t - overshoot);
        case Ease::OutBack:
            return 1 - rest * rest * ((overshoot + 1) * rest - overshoot);
        case Ease::OutBounce:
            return Bounce(t);
        case Ease::OutElastic:
            if (t <= 0 || t >= 1) return t;
            return std::pow(2.0f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3) + 1;
    }
    return t;
}
