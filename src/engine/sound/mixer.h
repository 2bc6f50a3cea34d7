#pragma once

#include <cstdint>
#include <mutex>
#include <span>
#include <vector>

#include "engine/objects/tracked.h"
#include "engine/sound/audio_clip.h"

// Adds up everything that sounds. The game asks for sounds on its thread, the loudspeakers fetch the sum on
// theirs.
class Mixer {
public:
    enum class Kind { OneShot, Clip, LoopingClip };

    // `channel` names who plays, so that it can turn its sounds down or off.
    void Play(LifeHandle channel, AudioClip& clip, Kind kind, float volume);
    void SetVolume(LifeHandle channel, float volume);
    void Stop(LifeHandle channel);
    void StopClip(LifeHandle channel);  // its short sounds ring out

    void Mix(std::span<float> output);
    int CountVoices();

private:
    struct Voice {
        LifeHandle channel;
        std::shared_ptr<const ClipSamples> samples;
        Kind kind;
        float volume;                   // asked for
        float heardVolume;              // follows it within milliseconds, so that nothing clicks
        double position = 0, step = 1;  // frames of the clip
        bool ending = false;
        int repeats = 0;  // of the same sound just before it
        float share = 1;  // of the volume: softer in a fast row
    };

    bool FitIntoRow(Voice& voice, const AudioClip& clip) const;
    void MakeRoomFor(const ClipSamples& samples);
    static bool Add(Voice& voice, std::span<float> output);  // false when it is over

    std::mutex mutex;
    std::vector<Voice> voices;
    std::uint32_t randomState = 1;  // never the game's: a fight is the same with and without sound
};

// Once content is loaded. A game without a window never calls it: there all channels work, in silence.
void StartSound();
// Behind `StartSound`. What was played before is heard from now on.
void OpenLoudspeakers();
void StopSound();
// None while the game is silent.
Mixer* ActiveMixer();
