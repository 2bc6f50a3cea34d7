#pragma once

#include "platform/services/service.h"

// Videos that pay a reward to who watches them to the end.

struct VideoSettings {
    std::string appKey, userId;
    ServiceFields metaData;  // about the audience
};
struct VideoRevenue {
    std::string country, adUnit, network;
    double dollars = 0;
};
// Of a watched video, `rewarded` comes before `closed` as a rule.
struct VideoListener {
    std::function<void()> started, opened, available, unavailable, clicked;
    std::function<void(const std::string& error)> showFailed;
    std::function<void(const std::string& placement, int video)> rewarded;
    std::function<void(const VideoRevenue&)> closed;
};

void StartVideos(const VideoSettings& settings);
void SetVideoListener(VideoListener listener);  // an empty one: nobody listens
void PauseVideos(bool paused);                  // the app goes to the background or comes back

void LoadVideo();
bool IsVideoAvailable();
// Answers the number by which `rewarded` names this video.
int ShowVideo(const std::string& placement);

// The placement whose video covers the game, or empty. Game time stands still meanwhile.
const std::string& GetVideoOnScreen();
constexpr double videoSeconds = 5;
// The player turns away before the end: no reward.
void CloseVideoEarly();
