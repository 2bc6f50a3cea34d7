#include "engine/drawing/particle_system.h"

#include <algorithm>

#include "engine/clock.h"

namespace {

// Has its own random numbers: the amount of visible smoke must not change a fight.
float Random(ParticleSystem::Range range) {
    static std::uint32_t state = 2463534242;
    state ^= state << 13, state ^= state >> 17, state ^= state << 5;
    return range.from +
           (range.to - range.from) * (static_cast<float>(state >> 8) / static_cast<float>(1 << 24));
}

}  // namespace

void ParticleSystem::Enabled() {
    if (playsWhenShown) Restart();
}

void ParticleSystem::Play() {
    const bool goesOn = std::exchange(paused, false) && playing;
    if (emitting || goesOn) return;
    playing = emitting = true;
    time = unborn = 0;
    Emit(burst);
}
void ParticleSystem::Restart() {
    particles.clear();
    playing = emitting = false;
    Play();
}
void ParticleSystem::Pause() { paused = true; }
void ParticleSystem::Stop() { emitting = false; }

void StepParticles() {
    const auto& systems = Listed<ParticleSystem>::All();
    for (std::size_t i = 0; i < systems.size(); ++i) {
        ParticleSystem& system = *systems[i];
        if (system.IsAlive() && system.IsActive() && system.IsPlaying())
            system.Simulate(Now().frameSeconds * system.playSpeed);
    }
}

void ParticleSystem::Simulate(float seconds) {
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity.y -= gravity * seconds;
        particle.position = particle.position + particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });

    time += seconds;
    if (emitting) {
        unborn += rate * seconds;
        const int born = static_cast<int>(unborn);
        unborn -= static_cast<float>(born);
        Emit(born);
        if (time >= duration && loops) {
            time = 0;
            Emit(burst);
        }
        emitting = loops || time < duration;
    }
    playing = emitting || !particles.empty();
    if (!playing && destroysItself) Destroy(GetObject());
}

void ParticleSystem::Emit(int count) {
    const Affine toWorld = GetObject().ToWorld();
    const float scale = Vec2{toWorld.xx, toWorld.yx}.Length();
    for (int i = 0; i < count; ++i) {
        const Vec2 place = {Random({-area.x / 2, area.x / 2}), Random({-area.y / 2, area.y / 2})};
        const float way = (direction + Random({-spread / 2, spread / 2})) * radiansPerDegree;
        const Vec2 velocity = Vec2{std::cos(way), std::sin(way)} * Random(speed);
        const Vec2 end = toWorld * (place + velocity);
        particles.push_back({toWorld * place, end - toWorld * place, Random(angle), Random(spin),
                             Random(size) * scale, 0, Random(lifetime)});
    }
}

void ParticleSystem::Draw(Painter& painter) {
    if (picture.IsEmpty() || particles.empty()) return;
    painter.transform = painter.transform * GetObject().ToWorld().Inverse();
    const Affine whole = painter.transform;
    // Use one copy for all particles: their sizes change all the time.
    const float side = std::max(picture.drawing.size.x, picture.drawing.size.y);
    Picture copy = Sharpen(picture, painter.GetPixelsPerUnit() * size.to / side);
    copy.sharpness = 0;
    const Vec2 proportions = picture.drawing.size * (1 / side);
    for (const Particle& particle : particles) {
        const float part = particle.age / particle.lifetime;
        const Vec2 seen = proportions * (particle.size * (1 + (endSize - 1) * part));
        painter.transform =
            TurnedForPictures(whole * Affine::From(particle.position, particle.angle, {1, 1}));
        painter.Draw(copy, {seen * -0.5f, seen}, Mix(startColor, endColor, part));
    }
}
