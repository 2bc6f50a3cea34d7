#pragma once

#include "engine/objects/object.h"
#include "engine/sound/audio_clip.h"

// A source of sound: one clip of its own, and any number of short sounds over it. A null clip always means
// silence. All its sounds stop when its object is switched off.
class AudioChannel : public Component {
public:
    AudioClip* clip = nullptr;
    float volume = 1;  // also changes sounds that are already playing
    bool loop = false;

    // Starts to make a clip in advance. A song takes a second or more, so call this as soon as it is clear
    // that it comes next.
    static void Prepare(AudioClip* next);
    // Plays `clip` from its beginning.
    void Play();
    // Plays the sound once, over anything that is playing here.
    void PlayOneShot(AudioClip* clip);
    // Stops `clip` and all short sounds.
    void Stop();
    bool IsPlaying() const;

    void Update() override;
    void Disabled() override { Stop(); }

private:
    double endOfClip = 0;      // real time; infinite for a loop
    double endOfOneShots = 0;  // real time
};
