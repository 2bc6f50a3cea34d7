#pragma once

#include <string>
#include <vector>

#include "engine/interface/canvas.h"

// Small pictures that fly out of the object's place on the screen. If there is an attractor, they end there.
class ParticleImage : public Drawable {
public:
    ParticleImage();

    std::string picture;
    Vec2 size = {48, 48};
    int burst = 0;      // how many `Play` creates at once
    float rate = 0;     // how many more are created per second, until `Stop`
    float seconds = 1;  // how long each lives
    float speed = 400;  // units a second at most, in all directions
    float gravity = 0;  // units per second squared
    Ref<Object> attractor;

    void Play();
    void Stop();  // creates no more particles; those in flight finish
    bool IsPlaying() const { return emitting || !particles.empty(); }

    void Update() override;
    void Draw(Painter& painter, Rect area) override;

private:
    struct Particle {
        Vec2 position, speed;  // on the screen
        float age = 0;         // below 0 while it waits its turn
    };
    void Emit();

    std::vector<Particle> particles;
    float due = 0;  // how much of the next particle is due, from 0 to 1
    bool emitting = false;
    unsigned seed;
};
