#include "platform/services/videos.h"

#include "platform/finished_work.h"
#include "platform/services/stand_in.h"

namespace {

constexpr double loadSeconds = 0.5;
constexpr double lateRewardSeconds = 2;  // after the video's end

StandIn service("videos");
VideoListener listener;
bool isLoaded = false;
std::string onScreen;
int shown = 0;  // counts the videos, to tell the end of one from the end of the next

template <class... Args>
void Tell(std::function<void(Args...)> VideoListener::* event, const std::type_identity_t<Args>&... args) {
    if (const auto hear = listener.*event) hear(args...);
}

void Close() {
    onScreen.clear();
    Tell(&VideoListener::closed, VideoRevenue{"ES", "local_rewarded", "LocalNetwork", 0.01});
}

void End(int video) {
    if (video != shown || onScreen.empty()) return;
    if (service.mood == StandIn::Mood::IsLate) {
        FinishAfter(lateRewardSeconds,
                    [placement = onScreen, video] { Tell(&VideoListener::rewarded, placement, video); });
    } else {
        Tell(&VideoListener::rewarded, onScreen, video);
    }
    Close();
}

}  // namespace

void StartVideos(const VideoSettings& settings) {
    service.Note("user " + settings.userId);
    service.Answer([](const ServiceOutcome& outcome) {
        if (outcome.IsCompleted()) Tell(&VideoListener::started);
    });
}

void SetVideoListener(VideoListener heard) { listener = std::move(heard); }
void PauseVideos(bool paused) { service.Note(paused ? "paused" : "resumed"); }

void LoadVideo() {
    FinishAfter(loadSeconds, [] {
        isLoaded = service.mood != StandIn::Mood::Fails;
        Tell(isLoaded ? &VideoListener::available : &VideoListener::unavailable);
    });
}

bool IsVideoAvailable() { return isLoaded; }

int ShowVideo(const std::string& placement) {
    service.Note("show " + placement);
    if (!isLoaded || !onScreen.empty() || service.mood == StandIn::Mood::Fails) {
        FinishAfter(0, [] { Tell(&VideoListener::showFailed, "no video to show"); });
        return 0;
    }
    isLoaded = false;
    onScreen = placement;
    ++shown;
    Tell(&VideoListener::opened);
    if (service.mood == StandIn::Mood::Cancels) {
        FinishAfter(videoSeconds / 2, CloseVideoEarly);
    } else {
        FinishAfter(videoSeconds, [video = shown] { End(video); });
    }
    return shown;
}

const std::string& GetVideoOnScreen() { return onScreen; }

void CloseVideoEarly() {
    if (!onScreen.empty()) Close();
}
