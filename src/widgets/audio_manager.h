#pragma once

#include <array>
#include <functional>

#include "engine/objects/event.h"
#include "engine/sound/audio_channel.h"
#include "records/player/settings_player.h"

// Plays the music and sounds of a mode: music that fades from one song to the next, short sounds by
// importance, and the four sounds that all screens share. Follows the player's two switches. Any clip may be
// null, which plays nothing.
class AudioManager : public Component {
public:
    Ref<AudioChannel> AudioSource;  // the music
    Ref<AudioChannel> SoundSourceHigh, SoundSourceMiddle, SoundSourceLow;
    Ref<AudioChannel> SoundSourceWeaponsShots, SoundSourceWeaponsImpacts;
    Ref<AudioChannel> SoundSourceUI;

    float fadeDuration = 2;  // seconds to fade out, and again to fade in
    float startVolume = 1;   // volume of a channel after fading in

    AudioClip* openMenuAudioClip = nullptr;
    AudioClip* closeMenuAudioClip = nullptr;
    AudioClip* lockedMenuAudioClip = nullptr;
    AudioClip* rewardObtainedAudioClip = nullptr;
    AudioClip* currentLoopAudioClip = nullptr;  // the music that was last requested

    SettingsPlayerSO* SettingsPlayer = nullptr;
    bool BLOCK_ALL_INCOMING_UISOUNDS = false;

    // For owners of other channels, such as a helicopter's engine: 1 on, 0 off. Sounds get 0.2 while a tab is
    // open, and 0 during a video.
    Event<float> OnSetAudioVolume;
    Event<float> OnSetSoundsVolume;

    void Wake() override;
    void Update() override;

    void PlayMusic(AudioClip* track);
    void StopMusic(float fadeDurationSound = 0);  // 0 means `fadeDuration`
    void StopSounds();                            // all short sounds, without fading

    void PlayOneShotHigh(AudioClip* clip) { PlayOneShot(SoundSourceHigh, clip); }
    void PlayOneShotMiddle(AudioClip* clip) { PlayOneShot(SoundSourceMiddle, clip); }
    void PlayOneShotLow(AudioClip* clip) { PlayOneShot(SoundSourceLow, clip); }
    void PlayOneShotWeapons(AudioClip* clip) { PlayOneShot(SoundSourceWeaponsShots, clip); }
    void PlayOneShotImpacts(AudioClip* clip) { PlayOneShot(SoundSourceWeaponsImpacts, clip); }
    void PlayOneShotUI(AudioClip* clip);

    void PlayOpenMenuAudio() { PlayOneShotUI(openMenuAudioClip); }
    void PlayCloseMenuAudio() { PlayOneShotUI(closeMenuAudioClip); }
    void PlayLockedMenuAudio() { PlayOneShotUI(lockedMenuAudioClip); }
    void PlayRewardAudio() { PlayOneShotUI(rewardObtainedAudioClip); }

    // These use a channel that the caller owns, and end any fade that is still running there.
    void PlayInstantLoop(AudioChannel& channel, AudioClip* clip);
    void PlayLoop(AudioChannel& channel, AudioClip* clip);
    void StopLoop(AudioChannel& channel);

    // Applies the player's switch after it has changed: 1 for music, 2 for sounds.
    void SetGameVolume(int audioType);
    // Lowers the fight's sounds to a fifth of their volume while a tab is open.
    void SetReducedGameVolume(bool reduced);
    float GetEffectsShare() const { return effectsShare; }  // as last sent by `OnSetSoundsVolume`

private:
    struct EffectChannel {
        Ref<AudioChannel> AudioManager::* channel;
        float AudioManager::* originalVolume;
    };
    static const std::array<EffectChannel, 5> effectChannels;

    static void PlayOneShot(const Ref<AudioChannel>& channel, AudioClip* clip);
    void SetEffectVolumes(float share);
    void SwitchMusic();
    void SwitchSounds();
    static Routine FadeOut(Ref<AudioChannel> channel, float fade);
    static Routine FadeOutAndStop(Ref<AudioChannel> channel, float fade, float volume);
    static Routine FadeOutAndIn(Ref<AudioChannel> channel, AudioClip* track, float fade,
                                std::string switchKey, std::function<float()> findVolume);

    // The channels' full volumes, read when the manager wakes.
    float AudioSourceOriginalVolume = 1;
    float SoundSourceHighOriginalVolume = 1, SoundSourceMiddleOriginalVolume = 1,
          SoundSourceLowOriginalVolume = 1;
    float SoundSourceWeaponsShotsOriginalVolume = 1, SoundSourceWeaponsImpactsOriginalVolume = 1;

    float effectsShare = 1;  // lower while a tab is open, and 0 if sounds are switched off
    bool isCoveredByVideo = false;

    RoutineHandle audioPlayCoroutine, audioStopCoroutine;
};

// Adds the manager with its seven channels and the standard sounds. Every game mode has one of its own.
void BuildAudioManager(Object& object);
