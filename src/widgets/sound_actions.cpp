#include "widgets/sound_actions.h"

#include "widgets/audio_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

void PlayMusic::Start() { ChangeMusic(musicTrack); }

void StopSounds::Start() {
    if (auto* audio = Singleton<AudioManager>::get()) audio->StopSounds();
}

void SetAudioVolumeAction::Wake() {
    OnScreensChanged().Add(*this, [] {
        if (auto* audio = Singleton<AudioManager>::get()) audio->SetReducedGameVolume(IsAnyTabOpen());
    });
}
