#include "widgets/sounds.h"

#include "widgets/audio_manager.h"

namespace {

const Sound buttonSound("button");
constexpr float coinFlightSeconds = 0.7f;

template <class... Args>
void Ask(void (AudioManager::*play)(Args...), Args... args) {
    if (auto* audio = Singleton<AudioManager>::get()) (audio->*play)(args...);
}

}  // namespace

void PlayOneShotHigh(AudioClip* clip) { Ask(&AudioManager::PlayOneShotHigh, clip); }
void PlayOneShotMiddle(AudioClip* clip) { Ask(&AudioManager::PlayOneShotMiddle, clip); }
void PlayOneShotLow(AudioClip* clip) { Ask(&AudioManager::PlayOneShotLow, clip); }
void PlayOneShotWeapons(AudioClip* clip) { Ask(&AudioManager::PlayOneShotWeapons, clip); }
void PlayOneShotImpacts(AudioClip* clip) { Ask(&AudioManager::PlayOneShotImpacts, clip); }
void PlayOneShotUI(AudioClip* clip) { Ask(&AudioManager::PlayOneShotUI, clip); }

void PlayOpenMenuAudio() { Ask(&AudioManager::PlayOpenMenuAudio); }
void PlayCloseMenuAudio() { Ask(&AudioManager::PlayCloseMenuAudio); }
void PlayLockedMenuAudio() { Ask(&AudioManager::PlayLockedMenuAudio); }
void PlayRewardAudio() { Ask(&AudioManager::PlayRewardAudio); }
void PlayButtonAudio() { PlayOneShotUI(buttonSound); }

Routine RingCoins(void (*play)(AudioClip*), AudioClip* coins) {
    co_await Seconds(coinFlightSeconds);
    play(coins);
}

void ChangeMusic(AudioClip* track) { Ask(&AudioManager::PlayMusic, track); }
