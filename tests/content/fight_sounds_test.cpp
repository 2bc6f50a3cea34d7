#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <thread>

#include "engine/content/content.h"
#include "engine/sound/audio_clip.h"
#include "platform/sound_output.h"

namespace {

constexpr double lowestOfAPhone = 400;  // Hz

// Returns the share of the left channel's energy that passes a second-order high-pass filter.
double MeasureShareOnAPhone(const std::vector<std::int16_t>& samples) {
    const double step = 2 * std::sin(std::numbers::pi * lowestOfAPhone / sampleRate);
    double low = 0, band = 0, heard = 0, all = 0;
    for (std::size_t i = 0; i < samples.size(); i += 2) {
        low += step * band;
        const double high = samples[i] - low - std::numbers::sqrt2 * band;
        band += step * high;
        heard += high * high;
        all += static_cast<double>(samples[i]) * samples[i];
    }
    return heard / all;
}

TEST(FightSounds, AreHeardOnThePhonesOwnSpeaker) {
    LoadContent("content");
    for (const char* name : {"music_battle", "music_boss", "music_menu", "shot_pistol", "shot_rifle",
                             "shot_shotgun", "impact_bullet", "explosion", "zombie_appear_1", "zombie_bite",
                             "zombie_death_1", "hero_death", "radio_voice"}) {
        const auto samples = FindAsset<AudioClip>(name)->GetSamples();
        while (!samples->isReady) std::this_thread::yield();
        EXPECT_GT(MeasureShareOnAPhone(samples->values), 0.4) << name;
    }
}

}  // namespace
