#pragma once

#include "engine/drawing/visual.h"

// Many small pictures that fly apart: smoke, sparks, leaves. They stay behind when their object moves.
//
//     ParticleSystem& sparks = object.Add<ParticleSystem>();
//     sparks.picture = FindPicture("effects/hit");
//     sparks.burst = 12;
//     sparks.destroysItself = true;
//
// Plays whenever its object is switched on, on game time.
class ParticleSystem : public Visual {
public:
    // Each particle takes a value between both.
    struct Range {
        float from = 0, to = 0;
    };

    // How they come.
    int burst = 0;       // at once, each time it begins
    float rate = 0;      // a second
    float duration = 1;  // seconds; then it begins again, or ends
    bool loops = false;
    bool playsWhenShown = true;
    bool destroysItself = false;  // its object, once the last particle is gone
    float playSpeed = 1;
    Vec2 area;  // they begin within this, around the object

    // What becomes of each.
    Picture picture;
    Range lifetime = {0.4f, 0.8f};       // seconds
    Range speed = {1, 3};                // world units a second
    Range size = {0.2f, 0.4f};           // world units
    Range angle, spin;                   // degrees, and degrees a second
    float direction = 90, spread = 360;  // degrees: up, to all sides
    float gravity = 0;                   // world units a second, each second
    float endSize = 1;                   // times the size at the beginning
    Color startColor, endColor = {255, 255, 255, 0};

    void Play();     // goes on, or begins
    void Restart();  // without what is still flying
    void Pause();
    void Stop();  // what flies, flies on to its end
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
