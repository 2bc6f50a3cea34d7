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
    std::string designEvent;  // "ADS:ROULETTE": counted unless the player has bought the videos away
};
enum class NoReward {
    NotLoaded,  // there is no video, or it failed; the player has been told
    Closed,     // he turned away, or asked for another one
};

// The one way to offer something for a video:
//
//     WatchVideo(*this, {"Roulette_Ad", "ADS:ROULETTE"}, [this] { Spin(); }, [this](NoReward) { Unlock(); });
//
// `pay` is called at most once, and never within the same frame; `unpaid` may be called at once. Both fall
// silent when `owner` is destroyed, so it should be a manager. A video pays who asked last before its end. A
// service that tells of its reward after that makes `pay` follow `unpaid`, whatever is asked for meanwhile;
// and if `owner` is gone by then, the next request is paid without a video.
void WatchVideo(const Tracked& owner, const VideoRequest& request, std::function<void()> pay,
                std::function<void(NoReward)> unpaid = {});

// From a request until its video, or the word that there is none, has left the screen.
bool IsAdShowing();
// The player has bought the videos away: every request is paid at once.
bool HasNoAds();

// Talks to the service that has the videos. Lives through all changes of mode.
class AdsManager : public Component {
public:
    // Behind every payment, whoever asked.
    static Event<>& OnRewardedAdCompletedCallback();
    // For what counts videos on the main screen: once for each paid one; for those paid in other modes, when
    // the main screen is back.
    static Event<>& OnVideoCounted();

    Event<> OnGivePlayerRewards;  // these two hold the last requester alone, until he has been told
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
        int video = 0;          // its number at the service
        std::string placement;  // as the service told it with the reward
        bool isOnScreen = false, rewardIncoming = false;
        VideoRevenue revenue;
        Event<> requester;  // from its end on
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
    std::map<int, Show> unrewarded;  // by number: they are closed, and their rewards may still come
    std::vector<Show> unspent;       // the rewards came after he had left the mode: each pays his next wish
    int retryCount = 0;
    RoutineHandle bypass;
};

// Stands on the main screen, and counts there the videos that were paid in other modes.
class AdsWatchedAwayFromLandingUpdaterAction : public Component {
public:
    void Start() override { StartRoutine(CatchUp()); }

private:
    Routine CatchUp();
};

// The manager and its two screens, below the root of what lives for the whole run.
void BuildVideos(Object& root);
