#pragma once

#include "engine/content/named_asset.h"
#include "engine/objects/routine.h"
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
// Rings when coins that leave now have flown to their counter.
Routine RingCoins(void (*play)(AudioClip*), AudioClip* coins);

// Fades from the music that plays to this one.
void ChangeMusic(AudioClip* track);
