#include "startup/loading/loading_sounds.h"

#include "engine/interface/button_presses.h"
#include "engine/objects/create_manager.h"
#include "engine/objects/tween.h"
#include "engine/sound/audio_channel.h"
#include "framework/single_asset.h"
#include "platform/preferences.h"
#include "records/player/settings_player.h"
#include "widgets/sounds.h"

namespace {

constexpr float fadeInSeconds = 1, fadeOutSeconds = 0.3f;

const Sound menuMusic("music_menu"), fightMusic("music_battle"), buttonSound("button");

// At the very first start, the switches are not set yet.
bool IsWanted(const std::string& switchKey) {
    return !preferences::Has(switchKey) || IsSwitchedOn(switchKey);
}

class LoadingSounds : public Component {
public:
    Ref<AudioChannel> music, effects;

    void Wake() override {
        music = GetObject().Add<AudioChannel>();
        effects = GetObject().Add<AudioChannel>();
        AudioChannel::Prepare(menuMusic);
        OnAnyButtonPressed().Add(*this, [] { PlayLoadingSound(buttonSound); });
    }
};

}  // namespace

void BuildLoadingSounds() { CreateManager<LoadingSounds>("Loading sounds"); }

void PlayLoadingSound(AudioClip* clip) {
    auto* sounds = Singleton<LoadingSounds>::get();
    if (sounds && IsWanted(GetSingleAsset<SettingsPlayerSO>()->sfxKey)) sounds->effects->PlayOneShot(clip);
}

void PlayLoadingMusic() {
    auto* sounds = Singleton<LoadingSounds>::get();
    if (!sounds || !IsWanted(GetSingleAsset<SettingsPlayerSO>()->musicKey)) return;
    AudioChannel& music = *sounds->music;
    music.clip = menuMusic;
    music.loop = true;
    music.volume = 0;
    music.Play();
    AudioChannel::Prepare(fightMusic);  // or the first fight would begin in silence on a slow phone
    tween::To(music, &AudioChannel::volume, 1.0f, fadeInSeconds);
}

void FadeLoadingMusic() {
    if (auto* sounds = Singleton<LoadingSounds>::get())
        tween::To(*sounds->music, &AudioChannel::volume, 0.0f, fadeOutSeconds);
}
