#include "engine/sound/audio_clip.h"

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/content/content.h"

namespace {

constexpr float longestShortSound = 10;  // seconds
constexpr float mostMusicSeconds = 170;  // about 30 MB: the songs of the battle and of its bosses

// Keeps a piece of music for the next time. If that is too much, drops the pieces that were used longest ago.
// The mixer holds on to pieces that it is still playing.
void KeepMusic(const std::shared_ptr<ClipSamples>& samples, float seconds) {
    using Piece = std::pair<std::shared_ptr<ClipSamples>, float>;
    static std::vector<Piece> pieces;  // the latest first
    std::erase_if(pieces, [&](const Piece& piece) { return piece.first == samples; });
    float sum = seconds;
    std::erase_if(pieces, [&sum](const Piece& piece) { return (sum += piece.second) > mostMusicSeconds; });
    pieces.insert(pieces.begin(), {samples, seconds});
}

// Does one job after another on a thread of its own.
class Workshop {
public:
    Workshop() : thread([this](const std::stop_token& stop) { Work(stop); }) {}

    void Add(std::function<void()> job) {
        const std::lock_guard lock(mutex);
        jobs.push_back(std::move(job));
        news.notify_one();
    }

private:
    void Work(const std::stop_token& stop) {
        while (true) {
            std::unique_lock lock(mutex);
            if (!news.wait(lock, stop, [this] { return !jobs.empty(); }) || stop.stop_requested()) return;
            const std::function<void()> job = std::move(jobs.front());
            jobs.pop_front();
            lock.unlock();
            job();
        }
    }

    std::mutex mutex;
    std::condition_variable_any news;
    std::deque<std::function<void()>> jobs;
    std::jthread thread;  // last, so that it ends before the members that it uses
};

}  // namespace

void AudioClip::Fields(FieldList& fields) {
    fields("volume", volume);
    fields("pitchSpread", pitchSpread);
    fields("climb", climb);
}

void AudioClip::Check(const ContentComplaint& complain) const {
    if (volume <= 0) complain("volume must be above 0");
    if (pitchSpread < 0 || pitchSpread > 0.5f) complain("pitchSpread must be between 0 and 0.5");
    if (GetSeconds() <= 0) complain("lasts no time");
}

std::shared_ptr<const ClipSamples> AudioClip::GetSamples() {
    if (kept) return kept;
    const std::shared_ptr<ClipSamples> found = samples.lock(), made = found ? found : MakeSamples();
    samples = made;
    if (GetSeconds() <= longestShortSound) return kept = made;
    KeepMusic(made, GetSeconds());
    return made;
}

std::shared_ptr<ClipSamples> AudioClip::MakeSamples() const {
    const auto samples = std::make_shared<ClipSamples>();
    static Workshop workshop;
    workshop.Add([samples, recipe = GetRecipe(), volume = volume] {
        const std::vector<float> made = recipe();
        samples->values.reserve(made.size());
        for (const float value : made) {
            samples->values.push_back(
                static_cast<std::int16_t>(std::lround(std::clamp(value * volume, -1.0f, 1.0f) * 32767)));
        }
        samples->isReady = true;
    });
    return samples;
}
