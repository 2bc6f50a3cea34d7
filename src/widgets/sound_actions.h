#pragma once

#include "engine/objects/object.h"

class AudioClip;

// Small components for a scene's music and sounds.

// Starts its music when the scene starts.
class PlayMusic : public Component {
public:
    AudioClip* musicTrack = nullptr;
    void Start() override;
};

// Stops all short sounds when the scene starts.
class StopSounds : public Component {
public:
    void Start() override;
};

// Turns down the fight's sounds while one of the main screen's tabs is open.
class SetAudioVolumeAction : public Component {
public:
    void Wake() override;
};
