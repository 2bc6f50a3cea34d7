#pragma once

#include <vector>

#include "engine/content/field_list.h"

enum class Wave { Sine, Triangle, Square, Saw, Noise };
inline EnumNames NamesOf(Wave) { return {"sine", "triangle", "square", "saw", "noise"}; }

// One layer of a sound. A few of them together make the sound of a shot, a coin or a piano note.
struct SoundLayer {
    Wave wave = Wave::Sine;
    float pitch = 0;        // Hz; 0 for the pitch of the note
    float slideTo = 0;      // Hz at the end; 0 keeps the pitch
    float tune = 1;         // times the pitch: 2 is an octave up, 1.004 beats slowly against 1
    float start = 0;        // seconds
    float length = 0;       // seconds; 0 lasts as long as the note
    float attack = 0.003f;  // seconds
    float hold = 0;         // share of the volume that is left at the end; 0 dies away
    float release = 0.02f;  // seconds from the end to silence
    float volume = 0.5f;
    float lowPass = 0;  // Hz above which the sound is damped; 0 for no filter
    float lowPassTo = 0;
    float resonance = 0;                       // 0 to 1: how much the filter emphasises tones at its edge
    float highPass = 0;                        // Hz below which the sound is damped; 0 for no filter
    float vibratoSpeed = 0, vibratoDepth = 0;  // Hz, share of the pitch
    int times = 1;                             // how often the layer is played
    float every = 0;                           // seconds between these times
    float pan = 0;                             // -1 left to 1 right

    void Fields(FieldList& fields);
    float GetEnd(float noteLength = 0) const;  // seconds from the note's beginning to silence
};

// Samples that are being put together: left, right, left ...
struct SoundBuffer {
    explicit SoundBuffer(float seconds);
    std::size_t CountFrames() const { return samples.size() / 2; }

    enum class Ends { Cut, Wrap };
    // Adds `sound` to the samples. With `Wrap`, anything after the end of a loop goes on at its beginning.
    void Add(const SoundBuffer& sound, float start, float volume, Ends ends);

    std::vector<float> samples;
};

// Returns one note or one effect: all layers together, until the last one has died away.
SoundBuffer PlayNote(const std::vector<SoundLayer>& layers, float pitch = 0, float length = 0);
