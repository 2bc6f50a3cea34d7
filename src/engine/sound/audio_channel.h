#pragma once

#include "engine/objects/object.h"
#include "engine/sound/audio_clip.h"

// A place that sound comes from: one clip of its own, and any number of short sounds over it. No clip is
// silence everywhere. Falls silent with its object.
class AudioChannel : public Component {
public:
    AudioClip* clip = nullptr;
    float volume = 1;  // also of what is sounding already
    bool loop = false;

    // A song takes a second or more to make: ask for it as soon as it is known to come next.
    static void Prepare(AudioClip* next);
    // The clip from its beginning.
    void Play();
    // Plays once, over whatever sounds here.
    void PlayOneShot(AudioClip* clip);
    // The clip and all short sounds.
    void Stop();
    bool IsPlaying() const;

    void Update() override;
    void Disabled() override { Stop(); }

private:
    double endOfClip = 0;      // real time; for ever while it loops
    double endOfOneShots = 0;  // real time
};
