#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/sound/audio_channel.h"
#include "engine/sound/mixer.h"
#include "platform/sound_output.h"

namespace {

std::shared_ptr<const ClipSamples> WaitForSamples(AudioClip& clip) {
    std::shared_ptr<const ClipSamples> samples = clip.GetSamples();
    while (!samples->isReady) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return samples;
}

AudioClip& MakeTone(float seconds, float loopSeconds = 0, float start = 0) {
    LoadContent({{"tone.json", fmt::format(R"({{"SoundEffect": {{"tone": {{"loopSeconds": {}, "layers": [
        {{"wave": "square", "pitch": 100, "start": {}, "length": {}, "hold": 1, "attack": 0,
          "release": 0.001}}]}}}}}})",
                                           loopSeconds, start, seconds)}});
    AudioClip& tone = *FindAsset<AudioClip>("tone");
    WaitForSamples(tone);
    return tone;
}

float LoudestOfNext(Mixer& mixer, float seconds) {
    std::vector<float> output(2 * static_cast<std::size_t>(seconds * sampleRate));
    mixer.Mix(output);
    return std::ranges::max(output, {}, [](float value) { return std::abs(value); });
}

TEST(Music, OnlyTheLastPiecesAreKept) {
    struct Minute : AudioClip {
        float GetSeconds() const override { return 60; }
        Recipe GetRecipe() const override {
            return [] { return std::vector<float>(2); };
        }
    } pieces[4];
    std::vector<std::weak_ptr<const ClipSamples>> made;
    for (Minute& piece : pieces) {
        const auto samples = piece.GetSamples();
        while (!samples->isReady) std::this_thread::yield();
        made.push_back(samples);
    }
    EXPECT_TRUE(made[0].expired() && made[1].expired());
    EXPECT_EQ(pieces[2].GetSamples(), made[2].lock());
    EXPECT_TRUE(pieces[0].GetSamples());
}

}  // namespace

TEST(Music, BattleAndBossAreMadeOnlyOnce) {
    LoadContent("content");
    AudioClip &battle = *FindAsset<AudioClip>("music_battle"), &boss = *FindAsset<AudioClip>("music_boss");
    const std::weak_ptr<const ClipSamples> made = WaitForSamples(battle);
    WaitForSamples(boss);
    EXPECT_EQ(battle.GetSamples(), made.lock());
}

TEST(Sound, FiveHeroesWithLasersDoNotDrownTheFight) {
    AudioClip& tone = MakeTone(0.5f, 0.5f);
    const auto play = [&tone](int heroes) {
        Mixer mixer;
        const Tracked guns[5];
        for (int i = 0; i < heroes; ++i) mixer.Play(guns[i].Life(), tone, Mixer::Kind::LoopingClip, 0.1f);
        LoudestOfNext(mixer, 0.1f);  // the loops fade in
        return std::abs(LoudestOfNext(mixer, 0.2f));
    };
    EXPECT_LT(play(5), 2.5f * play(1));
}

TEST(Sound, EveryClipIsHeardAndNoneIsCutOff) {
    LoadContent("content");
    const std::vector<AudioClip*> clips = AllAssets<AudioClip>();
    ASSERT_GE(clips.size(), 40u);
    for (AudioClip* clip : clips) {
        const auto samples = WaitForSamples(*clip);
        int loudest = 0;
        for (const int value : samples->values) loudest = std::max(loudest, std::abs(value));
        EXPECT_GT(loudest, 1500) << clip->ID << " is silent";
        EXPECT_LT(loudest, 30000) << clip->ID << " is too loud";
        EXPECT_NEAR(static_cast<float>(samples->values.size()) / 2 / sampleRate, clip->GetSeconds(), 0.01f)
            << clip->ID;
    }
}

TEST(Sound, VolumeChangesRunningSoundsAndStopSilencesOnlyItsChannel) {
    AudioClip& tone = MakeTone(1);
    Mixer mixer;
    const Tracked first, second;
    mixer.Play(first.Life(), tone, Mixer::Kind::OneShot, 1);
    const float full = LoudestOfNext(mixer, 0.05f);
    mixer.SetVolume(first.Life(), 0.2f);
    LoudestOfNext(mixer, 0.05f);
    EXPECT_NEAR(LoudestOfNext(mixer, 0.05f), full * 0.2f, 0.01f);

    mixer.Play(second.Life(), tone, Mixer::Kind::Clip, 0.5f);
    mixer.Stop(first.Life());
    LoudestOfNext(mixer, 0.05f);
    EXPECT_EQ(mixer.CountVoices(), 1);
    EXPECT_NEAR(LoudestOfNext(mixer, 0.05f), full * 0.5f, 0.01f);
    LoudestOfNext(mixer, 1);
    EXPECT_EQ(mixer.CountVoices(), 0);
}

TEST(Sound, ACrowdOfShotsStaysBelowFullScaleAndALoopGoesOn) {
    AudioClip& tone = MakeTone(0.5f, 0.5f);
    Mixer mixer;
    const Tracked channel;
    mixer.Play(channel.Life(), tone, Mixer::Kind::LoopingClip, 1);
    EXPECT_LT(LoudestOfNext(mixer, 0.001f), 0.2f) << "a loop that begins at full volume clicks";
    for (int i = 0; i < 200; ++i) {
        mixer.Play(channel.Life(), tone, Mixer::Kind::OneShot, 1);
        EXPECT_LT(LoudestOfNext(mixer, 0.04f), 1);
        EXPECT_LE(mixer.CountVoices(), 8);
    }
    LoudestOfNext(mixer, 3);
    EXPECT_EQ(mixer.CountVoices(), 1);
    EXPECT_GT(LoudestOfNext(mixer, 0.1f), 0.3f);
}

TEST(Sound, AQuickRepetitionIsSofterAndTwoTogetherAreAsLoudAsOne) {
    AudioClip& tone = MakeTone(0.1f);
    Mixer mixer;
    const Tracked channel;
    const auto play = [&] { mixer.Play(channel.Life(), tone, Mixer::Kind::OneShot, 1); };
    play();
    const float full = LoudestOfNext(mixer, 0.09f);
    play();
    LoudestOfNext(mixer, 0.03f);  // until the first sound has died away
    EXPECT_LT(LoudestOfNext(mixer, 0.05f), full * 0.6f);

    LoudestOfNext(mixer, 1);
    play();
    play();
    EXPECT_NEAR(LoudestOfNext(mixer, 0.05f), full, 0.01f);
}

TEST(Sound, ASoundThatRestartsInEveryFrameIsHeardFromTheBeginning) {
    AudioClip& tone = MakeTone(0.05f, 0, 0.03f);
    Mixer mixer;
    const Tracked channel;
    float loudest = 0;
    for (int card = 0; card < 6; ++card) {
        mixer.Play(channel.Life(), tone, Mixer::Kind::OneShot, 1);
        loudest = std::max(loudest, LoudestOfNext(mixer, 0.0167f));
    }
    EXPECT_GT(loudest, 0.1f);
}

TEST(Sound, AChannelPlaysByTheClockWithoutLoudspeakers) {
    AudioClip& tone = MakeTone(0.5f);
    AudioChannel* channel = nullptr;
    Create("radio", nullptr, [&](Object& radio) { channel = &radio.Add<AudioChannel>(); });
    channel->Play();
    EXPECT_FALSE(channel->IsPlaying()) << "without a clip, nothing plays";
    channel->clip = &tone;
    channel->Play();
    StepFrame(0.3f);
    EXPECT_TRUE(channel->IsPlaying());
    channel->PlayOneShot(&tone);
    StepFrame(0.3f);
    EXPECT_TRUE(channel->IsPlaying());
    StepFrame(0.3f);
    EXPECT_FALSE(channel->IsPlaying());

    channel->loop = true;
    channel->Play();
    StepFrame(100);
    EXPECT_TRUE(channel->IsPlaying());
    channel->GetObject().SetActive(false);
    EXPECT_FALSE(channel->IsPlaying());
    Destroy(channel->GetObject());
    StepFrame(0.1f);
}
