#include "widgets/celebration.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/interface/build.h"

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
