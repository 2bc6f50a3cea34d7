#include "ads/ads_manager.h"

#include <cmath>
#include <utility>

#include "engine/interface/screens.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "platform/services/analytics.h"
#include "platform/services/attribution.h"
#include "records/player/player_tracking.h"
#include "records/preference_names.h"
#include "records/shared.h"
#include "startup/server/client_server_connection.h"
#include "startup/services/build_settings.h"

namespace {

constexpr int loadsInARow = 5;  // the next `LoadRewarded` only resets the count, which ends the retries
constexpr int framesWithoutVideo = 4;
constexpr std::size_t lateRewardsAwaited = 10;  // most never come, because the player closed the video early
constexpr int framesForListeners = 4;           // until the main screen's features are listening

// The preference that counts the rewards paid in other modes, until the main screen is back.
constexpr const char* watchedAway = "AdsWatchedAwayFromLanding";

}  // namespace

void WatchVideo(const Tracked& owner, const VideoRequest& request, std::function<void()> pay,
                std::function<void(NoReward)> unpaid) {
    auto* ads = Singleton<AdsManager>::get();
    if (!ads) {
        if (unpaid) unpaid(NoReward::NotLoaded);
        return;
    }
    ads->TellUnpaid(NoReward::Closed);
    ads->OnGivePlayerRewards.Clear();
    ads->OnGivePlayerRewards.Add(owner, std::move(pay));
    if (unpaid) ads->OnNoReward.Add(owner, std::move(unpaid));
    if (!HasNoAds() && !request.designEvent.empty()) SendDesignEvent(request.designEvent);
    ads->StartLoadShowSequence(request.placement);
}

bool IsAdShowing() {
    const auto* ads = Singleton<AdsManager>::get();
    return ads && ads->AdShowing;
}

bool HasNoAds() { return preferences::GetInt(preferences::noAds) == 1; }

Event<>& AdsManager::OnRewardedAdCompletedCallback() {
    static Event<> event;
    return event;
}

Event<>& AdsManager::OnVideoCounted() {
    static Event<> event;
    return event;
}

// --- Loading a video ---

void AdsManager::Start() {
    Listen();
    const BuildSettingsSO& settings = GetBuildSettings();
    StartVideos({settings.videoAppKey,
                 ClientServerConnection::PublicID(),
                 {{"AdMob_TFCD", "false"},
                  {"AdMob_TFUA", "false"},
                  {"Google_Content_Mapping", settings.makersPage}}});
}

void AdsManager::Listen() {
    VideoListener listener;
    listener.started = [this] {
        LogInfo("SDK is Initialized!!");
        LoadRewarded();
    };
    listener.opened = [] { LogInfo("Rewarded video ad opened."); };
    listener.available = [] { LogInfo("Rewarded video ad available."); };
    listener.clicked = [] { LogInfo("Rewarded video ad clicked."); };
    listener.unavailable = [this] {
        LogInfo("Rewarded video ad unavailable.");
        StartRoutine(LoadAfterBackOff());
    };
    listener.showFailed = [this](const std::string& error) {
        LogWarning("Rewarded video ad failed to show: " + error);
        show = {};
        ShowAdNotLoadedContainer();
    };
    listener.rewarded = [this](const std::string& placement, int video) { HearReward(placement, video); };
    listener.closed = [this](const VideoRevenue& revenue) { HearClose(revenue); };
    SetVideoListener(std::move(listener));
}

void AdsManager::LoadRewarded() {
    if (retryCount >= loadsInARow) {
        retryCount = 0;
        return;
    }
    LoadVideo();
    ++retryCount;
}

Routine AdsManager::LoadAfterBackOff() {
    co_await Seconds(std::exp2(static_cast<float>(retryCount)));
    LoadRewarded();
}

// --- Showing it ---

void AdsManager::StartLoadShowSequence(const std::string& placement) {
    if (show.isOnScreen) return;  // a double tap: the running video pays for the last request
    bypass.Stop();
    if (HasNoAds()) {
        bypass = StartRoutine(NoAdsBypass());
        return;
    }
    if (!unspent.empty()) {
        bypass = StartRoutine(PayForEarlierVideo());
        return;
    }
    AdShowing = true;
    LoadRewarded();
    if (!IsVideoAvailable()) {
        LogInfo("Rewarded video not ready.");
        return ShowAdNotLoadedContainer();
    }
    LogInfo("Showing Rewarded Video Ad...");
    show.isOnScreen = true;
    show.video = ShowVideo(placement);
}

void AdsManager::ShowAdNotLoadedContainer() {
    OnGivePlayerRewards.Clear();
    OnAdNotLoadedContainerShown.Raise();
    TellUnpaid(NoReward::NotLoaded);
}

void AdsManager::HideAdNotLoadedContainer() {
    AdShowing = show.isOnScreen;
    LoadRewarded();
}

void AdsManager::HearReward(const std::string& placement, int video) {
    auto late = unrewarded.extract(video);
    if (!late && video != show.video) return;  // this video has already paid its reward
    LogInfo("Rewarded video ad completed. Rewarding the user.");
    Show& watched = late ? late.mapped() : show;
    watched.rewardIncoming = true;
    watched.placement = placement;
    if (!late) return;
    if (watched.requester.HasListeners()) return PayForVideo(watched);
    unspent.push_back(watched);
}

void AdsManager::HearClose(const VideoRevenue& revenue) {
    if (!show.isOnScreen) return;
    LogInfo("Rewarded video ad closed.");
    AdShowing = false;
    Show closed = std::exchange(show, {});
    closed.revenue = revenue;
    closed.requester = std::exchange(OnGivePlayerRewards, {});
    if (closed.rewardIncoming) {
        OnNoReward.Clear();
        return PayForVideo(closed);
    }
    unrewarded[closed.video] = closed;
    if (unrewarded.size() > lateRewardsAwaited) unrewarded.erase(unrewarded.begin());
    TellUnpaid(NoReward::Closed);
}

// --- Paying for it ---

void AdsManager::PayForVideo(const Show& watched) {
    ++Shared<PlayerTrackingDataInstance>().videosAdsViewed;
    Pay(watched.requester);
    LoadRewarded();
    SendAdRevenue({.network = watched.revenue.network,
                   .mediation = "LocalMediation",
                   .amount = watched.revenue.dollars,
                   .details = {{"country", watched.revenue.country},
                               {"ad_unit", watched.revenue.adUnit},
                               {"ad_type", "Rewarded"},
                               {"placement", watched.placement}}});
}

Routine AdsManager::NoAdsBypass() {
    co_await Frames(framesWithoutVideo);
    ++Shared<PlayerTrackingDataInstance>().videosAdsSkipped;
    OnNoReward.Clear();
    Pay(std::exchange(OnGivePlayerRewards, {}));
}

Routine AdsManager::PayForEarlierVideo() {
    co_await Frames(framesWithoutVideo);
    OnNoReward.Clear();
    Show watched = std::move(unspent.back());
    unspent.pop_back();
    watched.requester = std::exchange(OnGivePlayerRewards, {});
    PayForVideo(watched);
}

// Callers first take `requester` out of `OnGivePlayerRewards`, because its listeners may request the next
// video immediately.
void AdsManager::Pay(Event<> requester) {
    ++Shared<PlayerTrackingDataInstance>().videosAds;
    requester.Raise();
    OnRewardedAdCompletedCallback().Raise();
    if (Singleton<AdsWatchedAwayFromLandingUpdaterAction>::get()) {
        OnVideoCounted().Raise();
    } else {
        preferences::SetWithSave(watchedAway, preferences::GetInt(watchedAway) + 1);
    }
}

void AdsManager::TellUnpaid(NoReward reason) { std::exchange(OnNoReward, {}).Raise(reason); }

Routine AdsWatchedAwayFromLandingUpdaterAction::CatchUp() {
    co_await Frames(framesForListeners);
    for (int videos = preferences::GetInt(watchedAway); videos > 0;) {
        preferences::SetWithSave(watchedAway, --videos);
        AdsManager::OnVideoCounted().Raise();
    }
}

void BuildVideos(Object& root) {
    root.Add<AdsManager>();
    for (const char* screen : {"No video", "Video"}) CreateScreen(screen).SetParent(&root);
}
