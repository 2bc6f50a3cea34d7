#pragma once

#include <vector>

#include "engine/content/field_list.h"

enum class Wave { Sine, Triangle, Square, Saw, Noise };
inline EnumNames NamesOf(Wave) { return {"sine", "triangle", "square", "saw", "noise"}; }

// One voice of a sound. A few of these, laid over each other, are a shot, a coin or a note of a piano.
struct SoundLayer {
    Wave wave = Wave::Sine;
    float pitch = 0;        // Hz; 0 takes the note that is played
    float slideTo = 0;      // Hz at the end; 0 stays
    float tune = 1;         // times the pitch: 2 is an octave up, 1.004 beats slowly
    float start = 0;        // seconds
    float length = 0;       // seconds; 0 lasts as long as the note
    float attack = 0.003f;  // seconds
    float hold = 0;         // share of the volume that is kept up to the end; 0 dies away
    float release = 0.02f;  // seconds from the end to silence
    float volume = 0.5f;
    float lowPass = 0;  // Hz above which it is dull; 0 leaves all
    float lowPassTo = 0;
    float resonance = 0;                       // 0 to 1: how much the edge of that filter sings
    float highPass = 0;                        // Hz below which it is thin
    float vibratoSpeed = 0, vibratoDepth = 0;  // Hz, share of the pitch
    int times = 1;                             // how often it is played,
    float every = 0;                           // seconds apart
    float pan = 0;                             // -1 left to 1 right

    void Fields(FieldList& fields);
    float GetEnd(float noteLength = 0) const;  // seconds from the note's beginning to silence
};

// Samples under construction: left, right, left ...
struct SoundBuffer {
    explicit SoundBuffer(float seconds);
    std::size_t CountFrames() const { return samples.size() / 2; }

    enum class Ends { Cut, Wrap };
    // Lays `sound` over what is here. What rings over the end of a loop goes on at its beginning.
    void Add(const SoundBuffer& sound, float start, float volume, Ends ends);

    std::vector<float> samples;
};

// One note, or one effect: all layers together, from their beginning until the last has died away.
SoundBuffer PlayNote(const std::vector<SoundLayer>& layers, float pitch = 0, float length = 0);
