#include "widgets/sound_actions.h"

#include "widgets/audio_manager.h"

void OpenMenuSFX::PlayOpenMenuSFX() {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayOpenMenuAudio();
}

void CloseMenuSFX::PlayCloseMenuSFX() {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayCloseMenuAudio();
}

void RewardObtainedSFX::PlayRewardObtainerSFX() {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayRewardAudio();
}

void EquipGearSFX::PlayEquipGearSFX() {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayOneShotUI(equipGearAudioClip);
}

void PlayMusic::Start() {
    if (auto* audio = Singleton<AudioManager>::get()) audio->PlayMusic(musicTrack);
}

void StopSounds::Start() {
    if (auto* audio = Singleton<AudioManager>::get()) audio->StopSounds();
}

void SetAudioVolumeAction::Wake() {
    for (const Ref<Toggle>& toggle : menuTabtoggles) {
        if (toggle) toggle->OnValueChanged.Add(*this, &SetAudioVolumeAction::SetReduced);
    }
}

void SetAudioVolumeAction::SetReduced(bool isTabOpen) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->SetReducedGameVolume(isTabOpen);
}
