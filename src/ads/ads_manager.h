#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "platform/services/videos.h"

struct VideoRequest {
    std::string placement;    // "Roulette_Ad"
    std::string designEvent;  // "ADS:ROULETTE"; not counted for players with an ad-free game
};
enum class NoReward {
    NotLoaded,  // there is no video, or it failed; the player has been told
    Closed,     // the video ended without its reward, or the player asked for another one
};

// The only way to offer something for a video:
//
//     WatchVideo(*this, {"Roulette_Ad", "ADS:ROULETTE"}, [this] { Spin(); }, [this](NoReward) { Unlock(); });
//
// `pay` is called at most once, and never within the same frame; `unpaid` may be called immediately. Neither
// is called after `owner` is destroyed, so it should be a manager. A video pays for the last request before
// its end. If the service reports the reward only after that, `pay` is called after `unpaid`, even if there
// were other requests in between. If `owner` is gone by then, the next request is paid without a video.
void WatchVideo(const Tracked& owner, const VideoRequest& request, std::function<void()> pay,
                std::function<void(NoReward)> unpaid = {});

// Returns whether a video, or the message that there is none, is on the screen.
bool IsAdShowing();
// Returns whether the player has bought an ad-free game. Then every request is paid without a video.
bool HasNoAds();

// Loads and shows the videos of the outside service. Lives through all changes of mode.
class AdsManager : public Component {
public:
    // Raised after every payment, no matter who asked for the video.
    static Event<>& OnRewardedAdCompletedCallback();
    // For features of the main screen that count videos. Raised once for each reward, even if it was paid
    // without a video. If the player was in another mode, it is raised when the main screen is back.
    static Event<>& OnVideoCounted();

    Event<> OnGivePlayerRewards;  // this and the next hold the last request's callbacks until its result
    Event<NoReward> OnNoReward;
    Event<> OnAdNotLoadedContainerShown;
    bool AdShowing = false;

    void Start() override;
    void Paused(bool paused) override { PauseVideos(paused); }
    void Destroyed() override { SetVideoListener({}); }

    void StartLoadShowSequence(const std::string& placement);
    void TellUnpaid(NoReward reason);
    void HideAdNotLoadedContainer();

private:
    struct Show {
        int video = 0;          // the service's number for this video
        std::string placement;  // as the service reported it with the reward
        bool isOnScreen = false, rewardIncoming = false;
        VideoRevenue revenue;
        Event<> requester;  // set once the video has ended
    };

    void Listen();
    void LoadRewarded();
    Routine LoadAfterBackOff();
    Routine NoAdsBypass();
    Routine PayForEarlierVideo();

    void ShowAdNotLoadedContainer();
    void HearReward(const std::string& placement, int video);
    void HearClose(const VideoRevenue& revenue);
    void PayForVideo(const Show& watched);
    void Pay(Event<> requester);

    Show show;
    std::map<int, Show> unrewarded;  // closed videos by number, whose rewards may still come
    // Videos whose rewards came after the player had left the mode. Each pays for the next request.
    std::vector<Show> unspent;
    int retryCount = 0;
    RoutineHandle bypass;
};

// Part of the main screen. Raises `OnVideoCounted` for the rewards that were paid in other modes.
class AdsWatchedAwayFromLandingUpdaterAction : public Component {
public:
    void Start() override { StartRoutine(CatchUp()); }

private:
    Routine CatchUp();
};

// Adds the manager and its two screens below `root`, which lives for the whole run.
void BuildVideos(Object& root);
