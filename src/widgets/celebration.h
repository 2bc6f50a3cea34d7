#pragma once

#include "engine/interface/build.h"
#include "engine/interface/particle_image.h"
#include "engine/interface/theme.h"

// Rays that turn slowly behind something worth looking at. They are as long as the box's diagonal, and fade
// towards their ends.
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

// Adds rays that stay inside a panel, behind everything that is added to it later. They spread from the
// middle of `source`.
SunRays& AddRaysWithin(Parent panel, const Place& source);

// Coloured paper. Each `Throw` shoots it up from both sides of the parent, and lets it flutter down.
class Confetti : public Component {
public:
    void Wake() override;
    void Throw();

private:
    class Paper;
    Paper* paper = nullptr;
};
Confetti& AddConfetti(Parent parent);

// Adds a soft light behind whatever is added next.
Image& AddGlow(Parent parent, const Place& place, Color color);

// Adds a window's main picture. It floats in front of light and rays, which extend beyond `place`.
Image& AddEmblem(Parent parent, const Place& place, const std::string& picture, Color light = theme::number);

// For a button that has something to give: a light runs over it every few seconds, unless it is grey.
Button& AddGlint(Button& button);

// Makes the object grow from nothing and bounce.
void PopIn(Object& object, float seconds = 0.7f, float delay = 0);
// Makes the object spring from this scale to its normal size, and overshoot a little.
void SpringFrom(Object& object, float scale, float seconds = 0.3f);
// Makes the object swell for a moment, even if it is still swelling.
void Swell(Object& object, float amount = 0.15f, float seconds = 0.3f);
// Makes the object swing around its normal size, as `tween::PunchScale` does, even if it is still swinging.
void Punch(Object& object, float amount, float seconds, int vibrato = 10, float elasticity = 1);

// Adds stars that burst from the middle of `place` at each `Play`.
ParticleImage& AddSparkles(Parent parent, const Place& place, int count, float speed,
                           Color color = theme::number);
