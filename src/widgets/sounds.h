#pragma once

#include "engine/content/named_asset.h"
#include "engine/sound/audio_clip.h"

// Sounds for everybody, played by the mode's AudioManager. No clip, or no manager, is silence.
//
//     const Sound claimSound("claim");  // of content/sounds/
//     PlayOneShotUI(claimSound);
using Sound = NamedAsset<AudioClip>;

void PlayOneShotHigh(AudioClip* clip);
void PlayOneShotMiddle(AudioClip* clip);
void PlayOneShotLow(AudioClip* clip);
void PlayOneShotWeapons(AudioClip* clip);
void PlayOneShotImpacts(AudioClip* clip);
void PlayOneShotUI(AudioClip* clip);

void PlayOpenMenuAudio();
void PlayCloseMenuAudio();
void PlayLockedMenuAudio();
void PlayRewardAudio();
void PlayButtonAudio();

// Fades from the music that plays to this one.
void ChangeMusic(AudioClip* track);
