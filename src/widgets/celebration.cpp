#include "widgets/celebration.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/interface/build.h"
#include "engine/objects/tween.h"

void SunRays::Update() { turn += turnSpeed * Now().frameSeconds; }

void SunRays::Draw(Painter& painter, Rect area) {
    const Picture white = {.uvMin = {0.5f, 0.5f}, .uvMax = {0.5f, 0.5f}, .box = {{0, 0}, {1, 1}}};
    const float reach = area.size.Length(), step = 360.0f / static_cast<float>(count);
    const Vec2 middle = area.Center();
    const auto end = [&](float degrees) {
        const float radians = degrees * radiansPerDegree;
        return middle + Vec2{std::sin(radians), std::cos(radians)} * reach;
    };
    for (int i = 0; i < count; ++i) {
        const float from = turn + step * static_cast<float>(i);
        painter.DrawBetween(white, {middle, end(from), end(from + step / 2), middle}, color);
    }
}

void Confetti::Wake() {
    for (const Color color : {theme::buy, theme::action, theme::number, theme::danger, theme::rare}) {
        ParticleImage& paper = AddBox(*this, Center(10, 10)).GetObject().Add<ParticleImage>();
        paper.picture = frames::flat;
        paper.size = {18, 18};
        paper.color = color;
        paper.burst = 14;
        paper.seconds = 2.4f;
        paper.speed = 1100;
        paper.gravity = 900;
        colors.push_back(&paper);
    }
}

void Confetti::Throw() {
    for (ParticleImage* paper : colors) paper->Play();
}

Confetti& AddConfetti(Parent parent) {
    return AddBox(parent, Fill(), "Confetti").GetObject().Add<Confetti>();
}

void PopIn(Object& object, float seconds, float delay) {
    tween::Kill(object);
    object.scale = {0, 0};
    tween::Scale(object, 1, seconds).SetEase(Ease::OutBounce).SetDelay(delay);
}

void Swell(Object& object, float amount, float seconds) {
    tween::Kill(object);
    object.scale = {1 + amount, 1 + amount};
    tween::Scale(object, 1, seconds).SetEase(Ease::OutBack);
}

void Punch(Object& object, float amount, float seconds, int vibrato, float elasticity) {
    tween::Kill(object);
    object.scale = {1, 1};
    tween::PunchScale(object, {amount, amount}, seconds, vibrato, elasticity);
}

ParticleImage& AddSparkles(Parent parent, const Place& place, int count, float speed, Color color) {
    auto& sparkles = AddBox(parent, place, "Sparkles").GetObject().Add<ParticleImage>();
    sparkles.picture = "summons/star";
    sparkles.size = {44, 44};
    sparkles.color = color;
    sparkles.burst = count;
    sparkles.speed = speed;
    sparkles.seconds = 0.6f;
    return sparkles;
}
