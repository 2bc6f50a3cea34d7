#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/content/asset.h"

// The samples of a clip: left, right, left ... A separate thread makes them. Until they are ready, the sound
// waits, but the game never does.
struct ClipSamples {
    std::vector<std::int16_t> values;
    std::atomic<bool> isReady = false;
};

// A sound that the game can play: a SoundEffect or a Song from content/sounds/. Wherever a clip is expected,
// null means silence.
class AudioClip : public Asset {
public:
    float volume = 1;
    float pitchSpread = 0;  // the pitch varies at random by up to this share
    float climb = 0;        // the share by which its pitch rises with each quick repeat

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;

    virtual float GetSeconds() const = 0;
    // Returns the samples. Those of short sounds are kept. Of music, only the latest pieces are kept, and
    // others are made again when needed.
    std::shared_ptr<const ClipSamples> GetSamples();

protected:
    // Makes the samples, from -1 to 1. It runs on another thread, so it has copies of everything that it
    // needs.
    using Recipe = std::function<std::vector<float>()>;
    virtual Recipe GetRecipe() const = 0;

private:
    std::shared_ptr<ClipSamples> MakeSamples() const;

    std::weak_ptr<ClipSamples> samples;
    std::shared_ptr<ClipSamples> kept;
};
