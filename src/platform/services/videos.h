#pragma once

#include "platform/services/service.h"

// Videos that pay a reward to players who watch them to the end.

struct VideoSettings {
    std::string appKey, userId;
    ServiceFields metaData;  // about the audience
};
struct VideoRevenue {
    std::string country, adUnit, network;
    double dollars = 0;
};
// For a watched video, `rewarded` usually comes before `closed`.
struct VideoListener {
    std::function<void()> started, opened, available, unavailable, clicked;
    std::function<void(const std::string& error)> showFailed;
    std::function<void(const std::string& placement, int video)> rewarded;
    std::function<void(const VideoRevenue&)> closed;
};

void StartVideos(const VideoSettings& settings);
void SetVideoListener(VideoListener listener);  // an empty one removes the last listener
void PauseVideos(bool paused);                  // when the app goes to the background or comes back

void LoadVideo();
bool IsVideoAvailable();
// Returns the number that identifies this video in `rewarded`.
int ShowVideo(const std::string& placement);

// The placement of the video that covers the game, or empty. Game time stands still while it plays.
const std::string& GetVideoOnScreen();
constexpr double videoSeconds = 5;
// Closes the video before its end, so the player gets no reward.
void CloseVideoEarly();
