#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/content/asset.h"

// What a clip sounds like, left, right, left ... Made by a thread of its own: until it is ready the sound
// waits, the game never does.
struct ClipSamples {
    std::vector<std::int16_t> values;
    std::atomic<bool> isReady = false;
};

// A sound that the game can play: a SoundEffect or a Song of content/sounds/. Where a clip is asked for, none
// means silence.
class AudioClip : public Asset {
public:
    float volume = 1;
    float pitchSpread = 0;  // each time it is played it sounds up to this share higher or lower
    float climb = 0;        // by this share it rises each time that it follows itself at once

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;

    virtual float GetSeconds() const = 0;
    // Those of short sounds are kept. Of music only the last pieces are: the others are made anew when asked
    // for.
    std::shared_ptr<const ClipSamples> GetSamples();

protected:
    // Makes the samples, -1 to 1. Holds copies of all it needs: it runs beside the game.
    using Recipe = std::function<std::vector<float>()>;
    virtual Recipe GetRecipe() const = 0;

private:
    std::shared_ptr<ClipSamples> MakeSamples() const;

    std::weak_ptr<ClipSamples> samples;
    std::shared_ptr<ClipSamples> kept;
};
