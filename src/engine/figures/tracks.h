#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/figures/figure_model.h"

enum class Play { Once, Looped };

// One animation on its way. Whoever started it may keep the handle and read it after it was replaced; what is
// changed right after the start counts from the first frame.
struct TrackEntry {
    const Animation* animation = nullptr;  // none: an unknown name, which ends at once
    bool loop = false;
    float timeScale = 1;
    float trackTime = 0;    // seconds
    float mixDuration = 0;  // seconds; from what the track showed before

    // The animation has reached its end once, also when it goes on from the beginning.
    bool IsComplete() const { return !animation || trackTime >= animation->length; }
};
using TrackHandle = std::shared_ptr<TrackEntry>;

// The animations of one figure. Track 0 moves the whole body; what plays on track 1 replaces those parts that
// it moves itself: a shot over a run.
class Tracks {
public:
    explicit Tracks(const FigureModel& model) : model(&model) {}

    TrackHandle Set(int track, std::string_view animation, Play play);
    // Starts when what plays now, or was queued last, has ended.
    TrackHandle Queue(int track, std::string_view animation, Play play, float delay = 0);
    void Clear(int track);
    TrackHandle GetCurrent(int track) const { return tracks[track].entry; }

    void Advance(float seconds);
    // Writes all channels of the model; what they hold is taken for the pose seen last.
    void Apply(std::vector<float>& channels);

private:
    struct Track {
        TrackHandle entry;
        std::vector<std::pair<TrackHandle, float>> queue;  // with its delay
        bool shown = false;                                // the entry was applied at least once
        float mixTime = 0;                                 // seconds since then
        std::vector<float> before;  // what the figure showed when the entry came; it mixes with that
    };

    TrackHandle Make(std::string_view animation, Play play) const;
    static void Start(Track& track, TrackHandle entry);
    static float FindMix(const Track& track);

    const FigureModel* model;
    std::array<Track, 2> tracks;
    // Whether anybody saw the figure before the last step, and since: what was unseen needs no mixing.
    bool wasSeen = false, isSeen = false;
};
