#pragma once

#include "engine/objects/object.h"

class AudioClip;

// A sound for a button or a panel, without code of its own.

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
