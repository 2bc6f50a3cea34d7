#pragma once

#include "widgets/audio_manager.h"

// The sounds of a fight; silence where no AudioManager is loaded.

inline void PlayOneShotLow(AudioClip* clip) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayOneShotLow(clip);
}
inline void PlayOneShotHigh(AudioClip* clip) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayOneShotHigh(clip);
}
inline void PlayOneShotMiddle(AudioClip* clip) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayOneShotMiddle(clip);
}
inline void PlayOneShotWeapons(AudioClip* clip) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayOneShotWeapons(clip);
}
inline void PlayOneShotImpacts(AudioClip* clip) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayOneShotImpacts(clip);
}
inline void PlayMusic(AudioClip* track) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayMusic(track);
}
