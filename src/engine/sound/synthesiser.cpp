#include "engine/sound/synthesiser.h"

#include <algorithm>
#include <cmath>

#include "engine/geometry.h"
#include "platform/sound_output.h"

namespace {

constexpr int framesPerControl = 16;  // pitch, filter and vibrato change this often; nobody hears finer steps

// Smooths a jump in a wave: a sharp jump would add tones that no instrument has.
float SmoothJump(float phase, float step) {
    if (phase < step) {
        const float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

struct Oscillator {
    Wave wave;
    std::uint32_t noise;
    float phase = 0;

    float Next(float step) {
        float value = 0;
        switch (wave) {
            case Wave::Sine:
                value = std::sin(2 * pi * phase);
                break;
            case Wave::Triangle:
                value = 1 - 4 * std::abs(phase - 0.5f);
                break;
            case Wave::Square: {
                const float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
                value = (phase < 0.5f ? 1.0f : -1.0f) + SmoothJump(phase, step) - SmoothJump(half, step);
                break;
            }
            case Wave::Saw:
                value = 2 * phase - 1 - SmoothJump(phase, step);
                break;
            case Wave::Noise:
                noise = noise * 1664525 + 1013904223;
                value = static_cast<float>(noise >> 8) / (1 << 23) - 1;
                break;
        }
        phase += step;
        if (phase >= 1) phase -= 1;
        return value;
    }
};

// A state variable filter, which stays stable while its edge moves.
struct Filter {
    float first = 0, second = 0;  // its memory
    float a1 = 1, a2 = 0, a3 = 0, damping = 1;

    void Set(float edge, float resonance) {
        const float g = std::tan(pi * std::min(edge / sampleRate, 0.45f));
        damping = 1.6f - 1.45f * resonance;
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }
    struct Parts {
        float low, high;
    };
    Parts Next(float input) {
        const float above = input - second;
        const float band = a1 * first + a2 * above;
        const float low = second + a2 * first + a3 * above;
        first = 2 * band - first;
        second = 2 * low - second;
        return {low, input - damping * band - low};
    }
};

// Changes a frequency by the same number of octaves in each second, which sounds like an even slide.
float Slide(float from, float to, float part) { return to <= 0 ? from : from * std::pow(to / from, part); }

}  // namespace

void SoundLayer::Fields(FieldList& fields) {
    fields("wave", wave);
    fields("pitch", pitch);
    fields("slideTo", slideTo);
    fields("tune", tune);
    fields("start", start);
    fields("length", length);
    fields("attack", attack);
    fields("hold", hold);
    fields("release", release);
    fields("volume", volume);
    fields("lowPass", lowPass);
    fields("lowPassTo", lowPassTo);
    fields("resonance", resonance);
    fields("highPass", highPass);
    fields("vibratoSpeed", vibratoSpeed);
    fields("vibratoDepth", vibratoDepth);
    fields("times", times);
    fields("every", every);
    fields("pan", pan);
}

float SoundLayer::GetEnd(float noteLength) const {
    return start + every * static_cast<float>(times - 1) + (length > 0 ? length : noteLength) + release;
}

SoundBuffer::SoundBuffer(float seconds)
    : samples(2 * static_cast<std::size_t>(std::lround(seconds * sampleRate))) {}

void SoundBuffer::Add(const SoundBuffer& sound, float start, float volume, Ends ends) {
    if (samples.empty()) return;
    std::size_t to = 2 * static_cast<std::size_t>(std::lround(start * sampleRate));
    for (const float value : sound.samples) {
        if (to >= samples.size()) {
            if (ends == Ends::Cut) return;
            to %= samples.size();
        }
        samples[to++] += value * volume;
    }
}

namespace {

void PlayLayer(SoundBuffer& buffer, const SoundLayer& layer, float start, float length, float pitch) {
    const auto first = static_cast<std::size_t>(std::lround(start * sampleRate));
    const auto frames = std::min(static_cast<std::size_t>((length + layer.release) * sampleRate),
                                 buffer.CountFrames() - std::min(first, buffer.CountFrames()));
    const float left = std::min(1.0f, 1 - layer.pan), right = std::min(1.0f, 1 + layer.pan);

    Oscillator oscillator = {layer.wave, static_cast<std::uint32_t>(first) * 7919u + 1};
    Filter lowPass, highPass;
    if (layer.highPass > 0) highPass.Set(layer.highPass, 0);
    float step = 0;
    for (std::size_t i = 0; i < frames; ++i) {
        const float time = static_cast<float>(i) / sampleRate;
        const float part = std::min(1.0f, time / length);
        if (i % framesPerControl == 0) {
            const float vibrato = 1 + layer.vibratoDepth * std::sin(2 * pi * layer.vibratoSpeed * time);
            step = std::min(0.45f, Slide(pitch, layer.slideTo, part) * vibrato / sampleRate);
            if (layer.lowPass > 0) lowPass.Set(Slide(layer.lowPass, layer.lowPassTo, part), layer.resonance);
        }
        float value = oscillator.Next(step);
        if (layer.lowPass > 0) value = lowPass.Next(value).low;
        if (layer.highPass > 0) value = highPass.Next(value).high;

        float loudness = layer.volume * (layer.hold + (1 - layer.hold) * (1 - part) * (1 - part));
        if (time < layer.attack) loudness *= time / layer.attack;
        if (time > length) loudness *= std::max(0.0f, 1 - (time - length) / layer.release);
        buffer.samples[(first + i) * 2] += value * loudness * left;
        buffer.samples[(first + i) * 2 + 1] += value * loudness * right;
    }
}

}  // namespace

SoundBuffer PlayNote(const std::vector<SoundLayer>& layers, float pitch, float length) {
    float end = 0;
    for (const SoundLayer& layer : layers) end = std::max(end, layer.GetEnd(length));
    SoundBuffer buffer(end);
    for (const SoundLayer& layer : layers) {
        for (int i = 0; i < layer.times; ++i) {
            PlayLayer(buffer, layer, layer.start + layer.every * static_cast<float>(i),
                      layer.length > 0 ? layer.length : length,
                      (layer.pitch > 0 ? layer.pitch : pitch) * layer.tune);
        }
    }
    return buffer;
}
