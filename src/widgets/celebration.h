#pragma once

#include "engine/interface/build.h"
#include "engine/interface/particle_image.h"
#include "engine/interface/theme.h"

// Rays that turn slowly behind something worth looking at, and fade away a diagonal of the box from its
// middle.
class SunRays : public Drawable {
public:
    SunRays() { color = Color::Hex(0xFFB93C, 0.55f); }

    int count = 14;
    float turnSpeed = 8;  // degrees a second

    void Update() override;
    void Draw(Painter& painter, Rect area) override;

private:
    float turn = 0;
};

// Rays that stay within a panel, under what is put into it next. `source` is their box.
SunRays& AddRaysWithin(Parent panel, const Place& source);

// Coloured paper that is shot up from both sides and flutters down over the whole parent, once for each
// `Throw`.
class Confetti : public Component {
public:
    void Wake() override;
    void Throw();

private:
    class Paper;
    Paper* paper = nullptr;
};
Confetti& AddConfetti(Parent parent);

// A soft light, for what is put over it next.
Image& AddGlow(Parent parent, const Place& place, Color color);

// The picture that heads a window: it floats before light and rays, which reach beyond the place.
Image& AddEmblem(Parent parent, const Place& place, const std::string& picture, Color light = theme::number);

// Every few seconds a light runs over a button that has something to give; not while it is grey.
Button& AddGlint(Button& button);

// Grows out of nothing and bounces.
void PopIn(Object& object, float seconds = 0.7f, float delay = 0);
// Springs from this size to its plain one, and a little beyond on the way.
void SpringFrom(Object& object, float scale, float seconds = 0.3f);
// Swells for a moment; also when it is still doing so.
void Swell(Object& object, float amount = 0.15f, float seconds = 0.3f);
// Swings around its plain size, as `tween::PunchScale` does; also when it is still doing so.
void Punch(Object& object, float amount, float seconds, int vibrato = 10, float elasticity = 1);

// Stars that spring from the middle of `place` at each `Play`.
ParticleImage& AddSparkles(Parent parent, const Place& place, int count, float speed,
                           Color color = theme::number);
