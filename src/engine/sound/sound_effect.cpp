#include "engine/sound/sound_effect.h"

#include <algorithm>

#include "engine/content/content.h"

const AssetClasses<SoundEffect> soundEffectClass;

void SoundEffect::Fields(FieldList& fields) {
    AudioClip::Fields(fields);
    fields("loopSeconds", loopSeconds);
    fields("layers", layers);
}

float SoundEffect::GetSeconds() const {
    float end = loopSeconds;
    if (end > 0) return end;
    for (const SoundLayer& layer : layers) end = std::max(end, layer.GetEnd());
    return end;
}

AudioClip::Recipe SoundEffect::GetRecipe() const {
    return [layers = layers, loopSeconds = loopSeconds] {
        SoundBuffer sound = PlayNote(layers);
        if (loopSeconds <= 0) return sound.samples;
        SoundBuffer loop(loopSeconds);
        loop.Add(sound, 0, 1, SoundBuffer::Ends::Wrap);
        return loop.samples;
    };
}
