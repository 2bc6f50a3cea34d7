#pragma once

#include <cstdint>
#include <mutex>
#include <span>
#include <vector>

#include "engine/objects/tracked.h"
#include "engine/sound/audio_clip.h"

// Adds up all sounds. The game starts them on its own thread, and the loudspeakers fetch the sum on theirs.
class Mixer {
public:
    enum class Kind { OneShot, Clip, LoopingClip };

    // `channel` says who plays the sound, and is used to change its volume or to stop it.
    void Play(LifeHandle channel, AudioClip& clip, Kind kind, float volume);
    void SetVolume(LifeHandle channel, float volume);
    void Stop(LifeHandle channel);
    void StopClip(LifeHandle channel);  // its short sounds play on to their end

    void Mix(std::span<float> output);
    int CountVoices();

private:
    struct Voice {
        LifeHandle channel;
        std::shared_ptr<const ClipSamples> samples;
        Kind kind;
        float volume;                   // the volume that was asked for
        float heardVolume;              // follows `volume` within milliseconds, so that nothing clicks
        double position = 0, step = 1;  // in frames of the clip
        bool ending = false;
        int repeats = 0;       // how often the same sound was played just before
        float share = 1;       // of the volume; smaller if the sound repeats quickly
        float crowdShare = 1;  // of a loop's volume; smaller while others play the same loop
    };

    bool FitIntoRow(Voice& voice, const AudioClip& clip) const;
    void MakeRoomFor(const ClipSamples& samples);
    void BalanceLoops();
    static bool Add(Voice& voice, std::span<float> output);  // returns false when the voice has ended

    std::mutex mutex;
    std::vector<Voice> voices;
    // Separate from the game's random numbers: a fight is the same without sound.
    std::uint32_t randomState = 1;
};

// Call this after loading content. A game without a window never calls it: its channels then work in silence.
void StartSound();
// Call this after `StartSound`. Sounds that were played in between are heard from now on.
void OpenLoudspeakers();
void StopSound();
// Null while the game cannot play any sound.
Mixer* ActiveMixer();
