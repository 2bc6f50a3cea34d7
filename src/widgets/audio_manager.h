#pragma once

#include <array>

#include "engine/objects/event.h"
#include "engine/sound/audio_channel.h"
#include "records/player/settings_player.h"

// Plays all that is heard: music that fades from one song to the next, short sounds by importance, and the
// four sounds of every screen. Follows the player's two switches. Any clip may be none, which is silence.
class AudioManager : public Component {
public:
    Ref<AudioChannel> AudioSource;  // the music
    Ref<AudioChannel> SoundSourceHigh, SoundSourceMiddle, SoundSourceLow;
    Ref<AudioChannel> SoundSourceWeaponsShots, SoundSourceWeaponsImpacts;
    Ref<AudioChannel> SoundSourceUI;

    float fadeDuration = 2;  // seconds of each half of a change of music
    float startVolume = 1;   // at which a faded-in channel ends

    AudioClip* openMenuAudioClip = nullptr;
    AudioClip* closeMenuAudioClip = nullptr;
    AudioClip* lockedMenuAudioClip = nullptr;
    AudioClip* rewardObtainedAudioClip = nullptr;
    AudioClip* currentLoopAudioClip = nullptr;  // the music last asked for

    SettingsPlayerSO* SettingsPlayer = nullptr;
    bool BLOCK_ALL_INCOMING_UISOUNDS = false;

    // For those who own channels, like the engine of a helicopter: 1 on, 0 off, 0.2 while a menu is open.
    Event<float> OnSetAudioVolume;
    Event<float> OnSetSoundsVolume;

    void Wake() override;

    void PlayMusic(AudioClip* track);
    void StopMusic(float fadeDurationSound = 0);  // 0 takes `fadeDuration`
    void StopSounds();                            // all but the music, at once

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

    // On a channel of the caller's own. Each takes the place of a fade that is under way there.
    void PlayInstantLoop(AudioChannel& channel, AudioClip* clip);
    void PlayLoop(AudioChannel& channel, AudioClip* clip);
    void StopLoop(AudioChannel& channel);

    // Applies the player's switch after it changed: 1 for music, 2 for sounds.
    void SetGameVolume(int audioType);
    // While a menu covers the fight, its sounds go on at a fifth of their volume.
    void SetReducedGameVolume(bool reduced);
    float GetEffectsShare() const { return effectsShare; }  // as `OnSetSoundsVolume` told it last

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
                                std::string switchKey, float volume);

    // As the designer set them, read when the manager wakes.
    float AudioSourceOriginalVolume = 1;
    float SoundSourceHighOriginalVolume = 1, SoundSourceMiddleOriginalVolume = 1,
          SoundSourceLowOriginalVolume = 1;
    float SoundSourceWeaponsShotsOriginalVolume = 1, SoundSourceWeaponsImpactsOriginalVolume = 1;

    float effectsShare = 1;  // lower while a menu is open

    RoutineHandle audioPlayCoroutine, audioStopCoroutine;
};

// The manager with its seven channels and the stock sounds. Every game mode has one of its own.
void BuildAudioManager(Object& object);
