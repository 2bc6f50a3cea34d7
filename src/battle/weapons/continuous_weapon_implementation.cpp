#include "battle/weapons/continuous_weapon_implementation.h"

#include "engine/drawing/particle_system.h"
#include "visuals/player_animation_executor.h"
#include "widgets/audio_manager.h"
#include "widgets/sounds.h"

void ContinuousWeaponImplementation::Wake() {
    if (!loopAudioSource) return;
    volumeOriginal = loopAudioSource->volume;
    if (auto* audio = Singleton<AudioManager>::get()) {
        audio->OnSetSoundsVolume.Add(*this, &ContinuousWeaponImplementation::FollowVolume);
        FollowVolume(audio->GetEffectsShare());
    }
}

void ContinuousWeaponImplementation::FollowVolume(float share) {
    if (loopAudioSource) loopAudioSource->volume = volumeOriginal * share;
}

void ContinuousWeaponImplementation::StartWeapon(PlayerAnimationExecutor& animation) {
    playerAnimationExecutor = animation;
    isWeaponStarted = true;
    StopOverheating();
    ShowEffect();
    if (!loopAudioSource || loopAudioSource->IsPlaying()) return;
    PlayOneShotWeapons(startAudioClip);
    if (auto* audio = Singleton<AudioManager>::get(); audio && loopAudioClip) {
        audio->PlayInstantLoop(*loopAudioSource, loopAudioClip);
    }
}

void ContinuousWeaponImplementation::StopOverheating() {
    for (const Ref<ParticleSystem>& smoke : overheatVFXList) smoke->Stop();
}

void ContinuousWeaponImplementation::OverheatWeapon() {
    for (const Ref<ParticleSystem>& smoke : overheatVFXList) smoke->Play();
    StopWeapon(EndSound::Heard);
}

void ContinuousWeaponImplementation::StopWeapon(EndSound sound) {
    if (!isWeaponStarted) return;
    isWeaponStarted = false;
    HideEffect();
    if (loopAudioSource) loopAudioSource->Stop();
    if (sound == EndSound::Heard) PlayOneShotWeapons(endAudioClip);
}
