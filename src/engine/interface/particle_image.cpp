#include "engine/interface/particle_image.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"

namespace {

constexpr float scatterPart = 0.35f;  // the part of a particle's life before an attractor pulls it
// Only about this many fly towards an attractor together. The rest follow in a stream: otherwise, they would
// look like a lump.
constexpr int firstOfABurst = 12;
constexpr float streamSeconds = 0.6f;

// Does not use the game's random numbers, because what is visible must not change a fight.
float NextPart(unsigned& seed) {
    seed = seed * 1664525u + 1013904223u;
    return static_cast<float>(seed >> 8) / static_cast<float>(1 << 24);
}

}  // namespace

ParticleImage::ParticleImage() {
    static unsigned made = 0;
    seed = ++made * 7919;  // each one has its own pattern
}

void ParticleImage::Play() {
    for (int i = 0; i < burst; ++i) {
        Emit();
        const int behind = attractor ? std::max(i - firstOfABurst, 0) : 0;
        particles.back().age = -streamSeconds * static_cast<float>(behind) / static_cast<float>(burst);
    }
    emitting = rate > 0;
}

void ParticleImage::Stop() { emitting = false; }

void ParticleImage::Emit() {
    const float turn = NextPart(seed) * 2 * pi, pace = speed * (0.4f + 0.6f * NextPart(seed));
    particles.push_back(
        {GetObject().GetWorldPosition().Flat(), {std::cos(turn) * pace, std::sin(turn) * pace}, 0});
}

void ParticleImage::Update() {
    const float step = Now().frameSeconds;
    if (emitting) {
        for (due += rate * step; due >= 1; --due) Emit();
    }
    for (Particle& particle : particles) {
        particle.age += step;
        if (particle.age < 0) continue;
        const float pull = (particle.age / seconds - scatterPart) / (1 - scatterPart);
        if (attractor && pull > 0) {
            // Each particle reaches the target exactly when its life ends.
            const float left = std::max(seconds - particle.age, 0.0f);
            const Vec2 way = attractor->GetWorldPosition().Flat() - particle.position;
            particle.position = particle.position + way * std::min(2 * step / (left + step), 1.0f);
        } else {
            particle.speed.y += gravity * step;
            particle.position = particle.position + particle.speed * step;
            if (attractor) particle.speed = particle.speed * std::max(1 - 4 * step, 0.0f);
        }
    }
    std::erase_if(particles, [this](const Particle& particle) { return particle.age >= seconds; });
}

void ParticleImage::Draw(Painter& painter, Rect) {
    painter.transform = {};
    for (const Particle& particle : particles) {
        if (particle.age < 0) continue;
        const float left = 1 - particle.age / seconds;
        const float scale = attractor ? 1 : std::min(left * 3, 1.0f);
        const Vec2 drawn = size * scale;
        painter.Draw(FindPicture(picture), {particle.position - drawn * 0.5f, drawn}, color);
    }
}
