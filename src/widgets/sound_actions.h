#pragma once

#include "engine/objects/object.h"

class AudioClip;

// Small components that let buttons, panels and scenes sound without code of their own.

class OpenMenuSFX : public Component {
public:
    void PlayOpenMenuSFX();
};

class CloseMenuSFX : public Component {
public:
    void PlayCloseMenuSFX();
};

class RewardObtainedSFX : public Component {
public:
    void PlayRewardObtainerSFX();
};

class EquipGearSFX : public Component {
public:
    AudioClip* equipGearAudioClip = nullptr;
    void PlayEquipGearSFX();
};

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
