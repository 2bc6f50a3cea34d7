#pragma once

#include "engine/interface/build.h"
#include "engine/interface/particle_image.h"
#include "engine/interface/theme.h"

// Rays that turn slowly behind something worth looking at.
class SunRays : public Drawable {
public:
    SunRays() { color = theme::special.WithAlpha(0.16f); }

    int count = 7;
    float turnSpeed = 8;  // degrees a second

    void Update() override;
    void Draw(Painter& painter, Rect area) override;

private:
    float turn = 0;
};

// Coloured paper that flies up and falls over the whole parent, once for each `Throw`.
class Confetti : public Component {
public:
    void Wake() override;
    void Throw();

private:
    std::vector<ParticleImage*> colors;
};
Confetti& AddConfetti(Parent parent);

// Grows out of nothing and bounces.
void PopIn(Object& object, float seconds = 0.7f, float delay = 0);
// Swells for a moment; also when it is still doing so.
void Swell(Object& object, float amount = 0.15f, float seconds = 0.3f);
// Swings around its plain size, as `tween::PunchScale` does; also when it is still doing so.
void Punch(Object& object, float amount, float seconds, int vibrato = 10, float elasticity = 1);

// Stars that spring from the middle of `place` at each `Play`.
ParticleImage& AddSparkles(Parent parent, const Place& place, int count, float speed,
                           Color color = theme::number);
