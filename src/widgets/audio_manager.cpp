#include "widgets/audio_manager.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "engine/interface/button_presses.h"
#include "framework/single_asset.h"
#include "platform/preferences.h"
#include "platform/services/videos.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

const NamedAsset<AudioClip> openSound("open");
const NamedAsset<AudioClip> closeSound("close");
const NamedAsset<AudioClip> lockedSound("locked");
const NamedAsset<AudioClip> rewardSound("reward");
constexpr float secondaryFade = 0.5f;  // seconds, for channels that others own
constexpr float fadeSteps = 60;        // per second; each step keeps a smaller share of the volume
constexpr float reducedVolume = 0.2f;  // for the fight's sounds while a tab is open

}  // namespace

const std::array<AudioManager::EffectChannel, 5> AudioManager::effectChannels = {{
    {&AudioManager::SoundSourceHigh, &AudioManager::SoundSourceHighOriginalVolume},
    {&AudioManager::SoundSourceMiddle, &AudioManager::SoundSourceMiddleOriginalVolume},
    {&AudioManager::SoundSourceLow, &AudioManager::SoundSourceLowOriginalVolume},
    {&AudioManager::SoundSourceWeaponsShots, &AudioManager::SoundSourceWeaponsShotsOriginalVolume},
    {&AudioManager::SoundSourceWeaponsImpacts, &AudioManager::SoundSourceWeaponsImpactsOriginalVolume},
}};

void BuildAudioManager(Object& object) {
    auto& manager = object.Add<AudioManager>();
    for (auto channel :
         {&AudioManager::AudioSource, &AudioManager::SoundSourceHigh, &AudioManager::SoundSourceMiddle,
          &AudioManager::SoundSourceLow, &AudioManager::SoundSourceWeaponsShots,
          &AudioManager::SoundSourceWeaponsImpacts, &AudioManager::SoundSourceUI}) {
        manager.*channel = object.Add<AudioChannel>();
    }
    manager.AudioSource->loop = true;
    manager.openMenuAudioClip = openSound;
    manager.closeMenuAudioClip = closeSound;
    manager.lockedMenuAudioClip = lockedSound;
    manager.rewardObtainedAudioClip = rewardSound;
    manager.SettingsPlayer = GetSingleAsset<SettingsPlayerSO>();
}

void AudioManager::Wake() {
    OnAnyButtonPressed().Add(*this, PlayButtonAudio);
    if (AudioSource) AudioSourceOriginalVolume = AudioSource->volume;
    for (const EffectChannel& effect : effectChannels) {
        if (this->*effect.channel) this->*effect.originalVolume = (this->*effect.channel)->volume;
    }
    // Apply the player's switches here, because the settings may still refer to the previous scene's manager.
    SetGameVolume(1);
    SetGameVolume(2);
}

// Game time stands still during a video, so no gun or engine would end its loop.
void AudioManager::Update() {
    const bool isCovered = !GetVideoOnScreen().empty();
    if (std::exchange(isCoveredByVideo, isCovered) != isCovered) SetReducedGameVolume(IsAnyTabOpen());
}

// --- Music ---

void AudioManager::PlayMusic(AudioClip* track) {
    currentLoopAudioClip = track;
    AudioChannel::Prepare(track);
    audioPlayCoroutine.Stop();
    audioPlayCoroutine = StartRoutine(FadeOutAndIn(AudioSource, track, fadeDuration, SettingsPlayer->musicKey,
                                                   [volume = startVolume] { return volume; }));
}

void AudioManager::StopMusic(float fadeDurationSound) {
    currentLoopAudioClip = nullptr;  // otherwise, the settings of the next scene would start it again
    audioStopCoroutine.Stop();
    audioStopCoroutine = StartRoutine(
        FadeOutAndStop(AudioSource, fadeDurationSound > 0 ? fadeDurationSound : fadeDuration, startVolume));
}

Routine AudioManager::FadeOut(Ref<AudioChannel> channel, float fade) {
    for (float time = 0; time < fade && channel;) {
        time += Now().frameSeconds;
        channel->volume *= std::pow(1 - std::min(1.0f, time / fade), fadeSteps * Now().frameSeconds);
        co_await Frames(1);
    }
}

Routine AudioManager::FadeOutAndStop(Ref<AudioChannel> channel, float fade, float volume) {
    co_await FadeOut(channel, fade);
    if (!channel) co_return;
    channel->Stop();
    channel->volume = volume;
}

Routine AudioManager::FadeOutAndIn(Ref<AudioChannel> channel, AudioClip* track, float fade,
                                   std::string switchKey, std::function<float()> findVolume) {
    co_await FadeOut(channel, fade);
    if (!channel) co_return;
    channel->Stop();
    channel->volume = 0;  // a fade-out that ended in this frame may have reset it
    channel->clip = track;
    channel->Play();
    // If the player has switched this channel off, the clip plays silently until he switches it on.
    if (!IsSwitchedOn(switchKey)) co_return;
    for (float time = 0; time < fade && channel;) {
        time += Now().frameSeconds;
        channel->volume = findVolume() * std::min(1.0f, time / fade);
        co_await Frames(1);
    }
    if (channel) channel->volume = findVolume();
}

// --- Short sounds ---

void AudioManager::PlayOneShot(const Ref<AudioChannel>& channel, AudioClip* clip) {
    if (channel) channel->PlayOneShot(clip);
}

void AudioManager::PlayOneShotUI(AudioClip* clip) {
    if (!BLOCK_ALL_INCOMING_UISOUNDS) PlayOneShot(SoundSourceUI, clip);
}

void AudioManager::StopSounds() {
    for (const EffectChannel& effect : effectChannels) {
        if (this->*effect.channel) (this->*effect.channel)->Stop();
    }
    if (SoundSourceUI) SoundSourceUI->Stop();
}

// --- Channels that others own ---

void AudioManager::PlayInstantLoop(AudioChannel& channel, AudioClip* clip) {
    channel.StopAllRoutines();
    channel.clip = clip;
    channel.Play();
}

void AudioManager::PlayLoop(AudioChannel& channel, AudioClip* clip) {
    channel.StopAllRoutines();
    // The player may open a tab, or switch the sounds off, while the loop fades in.
    const auto findVolume = [self = Ref(this)] { return self ? self->startVolume * self->effectsShare : 0; };
    channel.StartRoutine(FadeOutAndIn(channel, clip, secondaryFade, SettingsPlayer->sfxKey, findVolume));
}

void AudioManager::StopLoop(AudioChannel& channel) {
    channel.StopAllRoutines();
    channel.StartRoutine(FadeOutAndStop(channel, secondaryFade, startVolume));
}

// --- The player's switches ---

void AudioManager::SetGameVolume(int audioType) {
    if (audioType == 1 && preferences::Has(SettingsPlayer->musicKey)) SwitchMusic();
    if (audioType == 2 && preferences::Has(SettingsPlayer->sfxKey)) SwitchSounds();
}

void AudioManager::SwitchMusic() {
    const bool isOn = IsSwitchedOn(SettingsPlayer->musicKey);
    if (!isOn) StopAllRoutines();
    if (AudioSource) AudioSource->volume = isOn ? AudioSourceOriginalVolume : 0;
    OnSetAudioVolume.Raise(isOn ? 1 : 0);
    if (!isOn || !currentLoopAudioClip) return;
    StopAllRoutines();
    if (!AudioSource) return;
    AudioSource->Stop();
    AudioSource->clip = currentLoopAudioClip;
    AudioSource->Play();
}

void AudioManager::SwitchSounds() {
    const float share = IsSwitchedOn(SettingsPlayer->sfxKey) ? 1 : 0;
    SetEffectVolumes(share);
    if (SoundSourceUI) SoundSourceUI->volume = SoundSourceMiddleOriginalVolume * share;
    OnSetSoundsVolume.Raise(share);
}

void AudioManager::SetReducedGameVolume(bool reduced) {
    if (!IsSwitchedOn(SettingsPlayer->sfxKey)) return;
    const float share = isCoveredByVideo ? 0 : reduced ? reducedVolume : 1;
    SetEffectVolumes(share);
    OnSetSoundsVolume.Raise(share);
}

void AudioManager::SetEffectVolumes(float share) {
    effectsShare = share;
    for (const EffectChannel& effect : effectChannels) {
        if (this->*effect.channel) (this->*effect.channel)->volume = this->*effect.originalVolume * share;
    }
}
