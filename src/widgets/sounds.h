#pragma once

#include "engine/content/named_asset.h"
#include "engine/objects/routine.h"
#include "engine/sound/audio_clip.h"

// Plays sounds with the mode's AudioManager. Without a clip or a manager, they play nothing.
//
//     const Sound coinSound("coin");  // from content/sounds/
//     PlayOneShotUI(coinSound);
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
void PlayButtonAudio();  // for toggles: buttons click by themselves
// Plays the sound when coins that start flying now reach their counter.
Routine RingCoins(void (*play)(AudioClip*), AudioClip* coins);

// Fades from the current music to this track.
void ChangeMusic(AudioClip* track);
