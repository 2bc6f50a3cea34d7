#include "widgets/celebration.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/interface/build.h"
#include "engine/objects/tween.h"

namespace {

// Confetti.
constexpr int scraps = 90;
constexpr float scrapSeconds = 2.8f, airDrag = 3.2f, sinkingSpeed = 330;
constexpr Color scrapColors[] = {theme::buy, theme::action, theme::number, theme::danger, theme::rare};

constexpr float glintPauseSeconds = 3.2f, glintSeconds = 0.55f;
constexpr float glintWaveSpeed = 2600;  // units a second; the light runs down a list of buttons

// Returns a number from 0 to 1, always the same for the same scrap and trait. Decoration must not use up the
// game's random numbers.
float Scatter(int scrap, int trait) {
    const float wild = std::sin(static_cast<float>(scrap * 7 + trait * 131)) * 437.585f;
    return wild - std::floor(wild);
}

class Glint : public Drawable {
    void Draw(Painter& painter, Rect area) override {
        const float late = (painter.transform * Vec2{}).y / glintWaveSpeed;
        const auto part =
            static_cast<float>(std::fmod(Now().realTime - late, glintPauseSeconds)) / glintSeconds;
        if (part < 0 || part >= 1 || GetObject().Get<Frame>()->color == theme::disabled) return;
        const Rect face = {area.position + Vec2{12, 7}, area.size - Vec2{24, 22}};
        const float side = face.size.y;
        painter.PushClip(face);
        painter.Draw(FindPicture("lights/glint"),
                     {face.position + Vec2{(face.size.x + side) * part - side, 0}, {side, side}},
                     Color{}.WithAlpha(0.55f * std::sin(part * pi)));
        painter.PopClip();
    }
};

}  // namespace

void SunRays::Update() { turn = TurnOn(turn, turnSpeed * Now().frameSeconds); }

void SunRays::Draw(Painter& painter, Rect area) {
    const Picture& beam = FindPicture("lights/beam", 1);
    const float reach = area.size.Length(), step = 360.0f / static_cast<float>(count);
    const Vec2 middle = area.Center();
    const auto end = [&](float degrees) {
        const float radians = degrees * radiansPerDegree;
        return middle + Vec2{std::sin(radians), std::cos(radians)} * reach;
    };
    for (int i = 0; i < count; ++i) {
        const float from = turn + step * static_cast<float>(i);
        painter.DrawBetween(beam, {middle, end(from), end(from + step / 2), middle}, color);
    }
}

SunRays& AddRaysWithin(Parent panel, const Place& source) {
    Box& inside = AddBox(panel, Fill(8), "Rays");
    inside.clips = true;
    auto& rays = AddBox(inside, source).GetObject().Add<SunRays>();
    rays.color = theme::text.WithAlpha(0.24f);  // gold would look muddy on blue and violet
    return rays;
}

class Confetti::Paper : public Drawable {
public:
    float age = scrapSeconds;

    void Update() override { age = std::min(age + Now().frameSeconds, scrapSeconds); }

    void Draw(Painter& painter, Rect area) override {
        if (age >= scrapSeconds) return;
        const Affine toScreen = painter.transform;
        const float flown = 1 - std::exp(-airDrag * age), size = std::min((scrapSeconds - age) * 2, 1.0f);
        for (int scrap = 0; scrap < scraps; ++scrap) {
            const float side = scrap % 2 == 0 ? -1 : 1, sway = age * (5 + 6 * Scatter(scrap, 0)) + scrap;
            const Vec2 cannon = {side * area.size.x / 2, 200};
            // Only a few scraps reach the middle, where the player reads the good news.
            const Vec2 shot = {-side * (20 + 380 * std::pow(Scatter(scrap, 1), 2.5f)),
                               -350 - 950 * Scatter(scrap, 2)};
            const Vec2 drift = {22 * std::sin(sway / 2), sinkingSpeed * (0.5f + Scatter(scrap, 3)) * age};
            painter.transform = toScreen * Affine::From(cannon + shot * flown + drift, sway * 25,
                                                        Vec2{1, std::cos(sway)} * size);
            painter.Fill({{-14, -8}, {28, 16}}, scrapColors[scrap % std::size(scrapColors)]);
        }
        painter.transform = toScreen;
    }
};

void Confetti::Wake() { paper = &AddBox(*this, Fill()).GetObject().Add<Paper>(); }

void Confetti::Throw() { paper->age = 0; }

Confetti& AddConfetti(Parent parent) {
    return AddBox(parent, Fill(), "Confetti").GetObject().Add<Confetti>();
}

Image& AddGlow(Parent parent, const Place& place, Color color) {
    return AddImage(parent, place, "summons/glow", color);
}

Image& AddEmblem(Parent parent, const Place& place, const std::string& picture, Color light) {
    constexpr Span around = {-0.35f, 0, 1.35f, 0};
    Box& emblem = AddBox(parent, place, "Emblem");
    AddGlow(emblem, {around, around}, light.WithAlpha(0.35f));
    AddBox(emblem, {{0.15f, 0, 0.85f, 0}, {0.15f, 0, 0.85f, 0}}).GetObject().Add<SunRays>().color =
        light.WithAlpha(0.6f);
    Image& image = AddImage(emblem, Fill(), picture);
    tween::MoveLocalY(image.GetObject(), -8, 1.1f).SetEase(Ease::InOutSine).Yoyo();
    return image;
}

Button& AddGlint(Button& button) {
    button.GetObject().Add<Glint>();
    return button;
}

void PopIn(Object& object, float seconds, float delay) {
    tween::Kill(object);
    object.scale = {0, 0};
    tween::Scale(object, 1, seconds).SetEase(Ease::OutBounce).SetDelay(delay);
}

void SpringFrom(Object& object, float scale, float seconds) {
    object.scale = {scale, scale};
    tween::Scale(object, 1, seconds).SetEase(Ease::OutBack);
}

void Swell(Object& object, float amount, float seconds) {
    tween::Kill(object);
    SpringFrom(object, 1 + amount, seconds);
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
