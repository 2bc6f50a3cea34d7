#pragma once

#include "engine/objects/object.h"

class AudioClip;

// Sounds for buttons and panels that have no code of their own.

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
