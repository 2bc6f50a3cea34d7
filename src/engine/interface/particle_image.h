#pragma once

#include <string>
#include <vector>

#include "engine/interface/canvas.h"

// Small pictures that spring out of the object's place, over the interface; with an attractor they end there.
class ParticleImage : public Drawable {
public:
    ParticleImage();

    std::string picture;
    Vec2 size = {48, 48};
    int burst = 0;      // at the moment of `Play`
    float rate = 0;     // further ones each second, until `Stop`
    float seconds = 1;  // how long each lives
    float speed = 400;  // units a second, in all directions
    float gravity = 0;  // units a second, each second
    Ref<Object> attractor;

    void Play();
    void Stop();  // no new ones; those under way finish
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
    float due = 0;  // of the next one, in particles
    bool emitting = false;
    unsigned seed;
};
