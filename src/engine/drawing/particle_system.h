#pragma once

#include "engine/drawing/visual.h"

// Many small pictures that fly apart: smoke, sparks, leaves. They stay behind when their object moves.
//
//     ParticleSystem& sparks = object.Add<ParticleSystem>();
//     sparks.picture = FindPicture("effects/hit");
//     sparks.burst = 12;
//     sparks.destroysItself = true;
//
// By default, plays whenever its object is switched on. Uses game time.
class ParticleSystem : public Visual {
public:
    // Each particle gets a random value between the two.
    struct Range {
        float from = 0, to = 0;
    };

    // How particles appear.
    int burst = 0;       // particles created together whenever it starts
    float rate = 0;      // particles per second
    float duration = 1;  // seconds; then it starts again if `loops`, or ends
    bool loops = false;
    bool playsWhenShown = true;
    bool destroysItself = false;  // destroys the object once the last particle is gone
    float playSpeed = 1;
    Vec2 area;  // around the object; particles start within it

    // How each particle looks and moves.
    Picture picture;
    Range lifetime = {0.4f, 0.8f};       // seconds
    Range speed = {1, 3};                // world units a second
    Range size = {0.2f, 0.4f};           // world units
    Range angle, spin;                   // degrees, and degrees a second
    float direction = 90, spread = 360;  // degrees; 90 is up, 360 is to all sides
    float gravity = 0;                   // world units per second squared
    float endSize = 1;                   // relative to the size at the beginning
    Color startColor, endColor = {255, 255, 255, 0};

    void Play();     // resumes, or starts
    void Restart();  // removes all particles first
    void Pause();
    void Stop();  // creates no more particles; those in flight finish
    bool IsPlaying() const { return playing && !paused; }
    std::size_t CountParticles() const { return particles.size(); }

    void Enabled() override;
    void Draw(Painter& painter) override;

private:
    struct Particle {
        Vec2 position, velocity;
        float angle, spin, size;
        float age, lifetime;
    };
    friend void StepParticles();
    void Simulate(float seconds);
    void Emit(int count);

    std::vector<Particle> particles;
    float time = 0, unborn = 0;
    bool playing = false, paused = false, emitting = false;
    const Listed<ParticleSystem> listed{*this};
};

// For the frame loop.
void StepParticles();
