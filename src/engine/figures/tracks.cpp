#include "engine/figures/tracks.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// Writes the animation's channels for the current time, mixed with the values in `before`. All other channels
// stay as they are.
void Sample(const TrackEntry& entry, std::vector<float>& channels, float mix,
            const std::vector<float>& before) {
    const Animation& animation = *entry.animation;
    float time = entry.trackTime;
    if (time >= animation.length) time = entry.loop ? std::fmod(time, animation.length) : animation.length;

    const float position = std::max(0.f, time / animation.length * static_cast<float>(animation.steps - 1));
    const int step = std::min(static_cast<int>(position), animation.steps - 2);
    const float part = position - static_cast<float>(step);
    const std::size_t count = animation.channels.size();
    const float* from = animation.samples.data() + step * count;
    const float* to = from + count;
    for (std::size_t i = 0; i < count; ++i) {
        const int channel = animation.channels[i];
        const float value = from[i] + (to[i] - from[i]) * part;
        channels[channel] = mix < 1 ? before[channel] + (value - before[channel]) * mix : value;
    }
}

// Keeps the time of a looped animation small: a float that grew for ever would stop growing after a week. The
// time stays in the second round, because `IsComplete` must remain true after the first.
void StayInTheSecondRound(TrackEntry& entry) {
    if (!entry.loop || !entry.animation || entry.trackTime < 2 * entry.animation->length) return;
    entry.trackTime = entry.animation->length + std::fmod(entry.trackTime, entry.animation->length);
}

}  // namespace

TrackHandle Tracks::Make(std::string_view name, Play play) const {
    auto entry = std::make_shared<TrackEntry>();
    entry->animation = model->FindAnimation(name);
    if (!entry->animation) TellMissing(*model, "animation", name);
    entry->loop = play == Play::Looped;
    entry->mixDuration = model->mix;
    return entry;
}

void Tracks::Start(Track& track, TrackHandle entry) {
    track.entry = std::move(entry);
    track.shown = false;
    track.mixTime = 0;
}

TrackHandle Tracks::Set(int number, std::string_view animation, Play play) {
    Track& track = tracks[number];
    track.queue.clear();
    Start(track, Make(animation, play));
    return track.entry;
}

TrackHandle Tracks::Queue(int number, std::string_view animation, Play play, float delay) {
    Track& track = tracks[number];
    if (!track.entry) return Set(number, animation, play);
    track.queue.emplace_back(Make(animation, play), delay);
    return track.queue.back().first;
}

void Tracks::Clear(int number) { tracks[number] = {}; }

void Tracks::Advance(float seconds) {
    wasSeen = std::exchange(isSeen, false);
    for (Track& track : tracks) {
        if (!track.entry) continue;
        TrackEntry& entry = *track.entry;
        entry.trackTime += seconds * entry.timeScale;
        if (track.shown) track.mixTime += seconds;

        if (track.queue.empty()) {
            StayInTheSecondRound(entry);
            continue;
        }
        const auto [next, delay] = track.queue.front();
        const float end = (entry.animation ? entry.animation->length : 0) + delay;
        if (entry.trackTime < end) continue;
        next->trackTime += entry.timeScale > 0 ? (entry.trackTime - end) / entry.timeScale : 0;
        track.queue.erase(track.queue.begin());
        Start(track, next);
    }
}

void Tracks::Apply(std::vector<float>& channels) {
    for (Track& track : tracks) {
        if (!track.entry || track.shown) continue;
        track.shown = true;
        track.before.clear();
        if (wasSeen || isSeen) track.before = channels;
    }
    isSeen = true;

    std::fill(channels.begin(), channels.end(), 0.f);
    for (const Track& track : tracks) {
        if (!track.entry) continue;
        const float mix = FindMix(track);
        // The first track controls the whole body: parts that its animation does not move return to rest.
        if (mix < 1 && &track == &tracks[0]) {
            for (std::size_t i = 0; i < channels.size(); ++i) channels[i] = track.before[i] * (1 - mix);
        }
        if (track.entry->animation) Sample(*track.entry, channels, mix, track.before);
    }
}

// Returns how much of the new animation is visible: from 0 to 1, changing slowly at both ends.
float Tracks::FindMix(const Track& track) {
    if (track.mixTime >= track.entry->mixDuration || track.before.empty()) return 1;
    const float part = track.mixTime / track.entry->mixDuration;
    return part * part * (3 - 2 * part);
}
