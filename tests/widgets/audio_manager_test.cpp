#include "widgets/audio_manager.h"

#include <gtest/gtest.h>

#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/sound/mixer.h"
#include "platform/preferences.h"
#include "platform/services/videos.h"
#include "play_on.h"
#include "widgets/vibration_manager.h"

namespace {

class AudioManagerTest : public testing::Test {
protected:
    AudioManagerTest() {
        LoadContent("content");
        battle = FindAsset<AudioClip>("music_battle");
        boss = FindAsset<AudioClip>("music_boss");
        preferences::DeleteAll();
        preferences::SetInt("Settings_Music", 1);
        preferences::SetInt("Settings_SFX", 1);
        Create("audio", nullptr, [&](Object& object) {
            BuildAudioManager(object);
            audio = object.Get<AudioManager>();
            audio->AudioSource->volume = 0.8f;
            audio->SoundSourceMiddle->volume = 0.6f;
        });
        StepFrame(0.1f);
        audio->OnSetSoundsVolume.Add(*audio, [this](float volume) { soundsVolume = volume; });
    }
    ~AudioManagerTest() override {
        Destroy(audio->GetObject());
        StepFrame(0);
    }

    AudioManager* audio = nullptr;
    AudioClip *battle = nullptr, *boss = nullptr;
    float soundsVolume = -1;
};

TEST_F(AudioManagerTest, MusicFadesFromOneSongToTheNext) {
    const AudioChannel& music = *audio->AudioSource;
    audio->PlayMusic(battle);
    PlayOn(1.9f);
    EXPECT_FALSE(music.IsPlaying()) << "even the first song waits for the fade-out";
    PlayOn(2.3f);
    EXPECT_EQ(music.clip, battle);
    EXPECT_FLOAT_EQ(music.volume, 1);
    PlayOn(battle->GetSeconds());
    EXPECT_TRUE(music.IsPlaying()) << "the song repeats";

    audio->PlayMusic(boss);
    PlayOn(1);
    EXPECT_EQ(music.clip, battle);
    EXPECT_LT(music.volume, 0.5f);
    audio->PlayMusic(battle);  // back to the first: the fade restarts at the current volume
    PlayOn(1.5f);
    EXPECT_LT(music.volume, 0.1f);
    PlayOn(3);
    EXPECT_EQ(music.clip, battle);
    EXPECT_FLOAT_EQ(music.volume, 1);

    audio->StopMusic(0.3f);
    PlayOn(0.5f);
    EXPECT_FALSE(music.IsPlaying());
    EXPECT_FLOAT_EQ(music.volume, 1);
}

TEST_F(AudioManagerTest, MusicFadesEquallyFastAtEveryFrameRate) {
    const AudioChannel& music = *audio->AudioSource;
    for (const int frames : {30, 60, 240}) {
        audio->PlayMusic(battle);
        PlayOn(5);
        audio->StopMusic();
        PlayOn(0.3, 1.0f / static_cast<float>(frames));
        EXPECT_NEAR(music.volume, 0.22f, 0.06f) << frames;
    }
}

TEST_F(AudioManagerTest, ASongIsMadeWhileTheLastOneFades) {
    static bool isMade = false;
    static struct : AudioClip {
        float GetSeconds() const override { return 60; }
        Recipe GetRecipe() const override {
            isMade = true;
            return [] { return std::vector<float>(2); };
        }
    } next;
    StartSound();
    audio->PlayMusic(&next);
    EXPECT_EQ(audio->AudioSource->clip, nullptr);
    EXPECT_TRUE(isMade);
    StopSound();
}

TEST_F(AudioManagerTest, MusicThatWasChosenInSilenceIsHeardWhenSwitchedOn) {
    const AudioChannel& music = *audio->AudioSource;
    preferences::SetInt("Settings_Music", 0);
    audio->SetGameVolume(1);
    audio->PlayMusic(boss);
    PlayOn(5);
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(music.volume, 0);
    audio->StopMusic();
    audio->PlayMusic(boss);  // both fade-outs end in the same frame
    PlayOn(5);
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(music.volume, 0);

    preferences::SetInt("Settings_Music", 1);
    audio->SetGameVolume(1);
    EXPECT_EQ(music.clip, boss);
    EXPECT_FLOAT_EQ(music.volume, 0.8f);
}

TEST_F(AudioManagerTest, SoundsFollowTheirSwitchAndAreQuieterBehindMenus) {
    audio->SetReducedGameVolume(true);
    EXPECT_FLOAT_EQ(audio->SoundSourceMiddle->volume, 0.12f);
    EXPECT_FLOAT_EQ(audio->SoundSourceUI->volume, 0.6f);
    EXPECT_FLOAT_EQ(soundsVolume, 0.2f);

    preferences::SetInt("Settings_SFX", 0);
    audio->SetGameVolume(2);
    EXPECT_EQ(audio->SoundSourceHigh->volume, 0);
    EXPECT_EQ(audio->SoundSourceUI->volume, 0);
    audio->SetReducedGameVolume(false);
    EXPECT_EQ(audio->SoundSourceHigh->volume, 0) << "switched off stays off";
    EXPECT_EQ(soundsVolume, 0);

    preferences::SetInt("Settings_SFX", 1);
    audio->SetGameVolume(2);
    EXPECT_FLOAT_EQ(audio->SoundSourceUI->volume, 0.6f);
}

TEST_F(AudioManagerTest, ANewModeStartsWithThePlayersSoundSettings) {
    preferences::SetInt("Settings_SFX", 0);
    // The previous mode's manager still exists, and is the one that the settings refer to.
    Create("next mode", nullptr, BuildAudioManager);
    const AudioManager& next = *FindAll<AudioManager>().back();
    EXPECT_EQ(next.SoundSourceHigh->volume, 0);
    EXPECT_EQ(next.SoundSourceUI->volume, 0);
    Destroy(next.GetObject());
}

TEST_F(AudioManagerTest, ALoopThatRestartsOutlivesTheFadeOfTheLast) {
    AudioChannel& engine = audio->GetObject().Add<AudioChannel>();
    engine.loop = true;
    audio->StopLoop(engine);
    audio->PlayInstantLoop(engine, battle);
    PlayOn(1);
    EXPECT_TRUE(engine.IsPlaying());

    audio->PlayLoop(engine, battle);
    PlayOn(0.7);
    audio->SetReducedGameVolume(true);
    PlayOn(0.5);
    EXPECT_FLOAT_EQ(engine.volume, 0.2f) << "a tab was opened while the loop faded in";
}

TEST_F(AudioManagerTest, NoGunIsHeardDuringAVideo) {
    LoadVideo();
    PlayOn(1);
    ShowVideo("Test_Ad");
    PlayOn(0.1);
    audio->SetReducedGameVolume(false);  // a window has closed behind the video
    EXPECT_EQ(soundsVolume, 0);
    EXPECT_EQ(audio->SoundSourceMiddle->volume, 0);
    CloseVideoEarly();
    PlayOn(0.1);
    EXPECT_EQ(soundsVolume, 1);
    EXPECT_FLOAT_EQ(audio->SoundSourceMiddle->volume, 0.6f);
}

TEST_F(AudioManagerTest, StoppedMusicDoesNotReturnWithTheSettings) {
    audio->PlayMusic(battle);
    PlayOn(5);
    audio->StopMusic(0.3f);
    PlayOn(0.5f);
    audio->SetGameVolume(1);  // the settings of the next scene
    EXPECT_FALSE(audio->AudioSource->IsPlaying());
}

TEST_F(AudioManagerTest, InterfaceSoundsCanBeBlocked) {
    audio->BLOCK_ALL_INCOMING_UISOUNDS = true;
    audio->PlayOpenMenuAudio();
    EXPECT_FALSE(audio->SoundSourceUI->IsPlaying());
    audio->PlayOneShotHigh(audio->openMenuAudioClip);
    EXPECT_TRUE(audio->SoundSourceHigh->IsPlaying());
    audio->BLOCK_ALL_INCOMING_UISOUNDS = false;
    audio->PlayOpenMenuAudio();
    EXPECT_TRUE(audio->SoundSourceUI->IsPlaying());
    audio->StopSounds();
    EXPECT_FALSE(audio->SoundSourceUI->IsPlaying());
}

}  // namespace
