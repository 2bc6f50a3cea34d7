#pragma once

#include "engine/objects/object.h"

class AudioClip;

// Small components that let buttons, panels and scenes sound without code of their own.

// Begins its music with the scene.
class PlayMusic : public Component {
public:
    AudioClip* musicTrack = nullptr;
    void Start() override;
};

// Ends all sounds but the music when its scene begins.
class StopSounds : public Component {
public:
    void Start() override;
};

// Turns the fight down while one of the main screen's tabs is open.
class SetAudioVolumeAction : public Component {
public:
    void Wake() override;
};
