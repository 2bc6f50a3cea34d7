#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/figures/figure_model.h"

enum class Play { Once, Looped };

// An animation that plays or waits its turn. Its handle can be kept, and read even after the animation has
// been replaced. Changes made right after the start apply from the first frame.
struct TrackEntry {
    const Animation* animation = nullptr;  // null for an unknown name; the entry then ends immediately
    bool loop = false;
    float timeScale = 1;
    float trackTime = 0;    // seconds
    float mixDuration = 0;  // seconds to blend from the figure's previous pose

    // Whether the animation has reached its end once, even if it is looped.
    bool IsComplete() const { return !animation || trackTime >= animation->length; }
};
using TrackHandle = std::shared_ptr<TrackEntry>;

// The animations of one figure. Track 0 moves the whole body. An animation on track 1 takes over only the
// parts that it moves, such as a shot during a run.
class Tracks {
public:
    explicit Tracks(const FigureModel& model) : model(&model) {}

    TrackHandle Set(int track, std::string_view animation, Play play);
    // Starts the animation when the current one, or the last one in the queue, has ended.
    TrackHandle Queue(int track, std::string_view animation, Play play, float delay = 0);
    void Clear(int track);
    TrackHandle GetCurrent(int track) const { return tracks[track].entry; }

    void Advance(float seconds);
    // Writes all channels of the model. Before the call, they must hold the pose that was last shown.
    void Apply(std::vector<float>& channels);

private:
    struct Track {
        TrackHandle entry;
        std::vector<std::pair<TrackHandle, float>> queue;  // each with its delay
        bool shown = false;                                // the entry was applied at least once
        float mixTime = 0;                                 // seconds since then
        std::vector<float> before;                         // the pose when the entry started, to blend from
    };

    TrackHandle Make(std::string_view animation, Play play) const;
    static void Start(Track& track, TrackHandle entry);
    static float FindMix(const Track& track);

    const FigureModel* model;
    std::array<Track, 2> tracks;
    // Whether the figure was shown between the last two steps, and since the last one. A pose that nobody saw
    // needs no blending.
    bool wasSeen = false, isSeen = false;
};
