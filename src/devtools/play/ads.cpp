#include "ads/ads_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "platform/preferences.h"
#include "records/liveops/shop.h"
#include "records/player/player_tracking.h"
#include "records/preference_names.h"
#include "records/shared.h"

namespace {

// Also sets the end of the year without videos. Otherwise, the next start would bring the videos back.
std::string BuyVideosAway(const Words& words) {
    Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime =
        TarselDateTimeParser::DateTimeUtcNow() + 365 * DateTime::secondsPerDay;
    preferences::SetInt(preferences::noAds, words[0] == "on" ? 1 : 0);
    return {};
}

// Watches the video on the screen to its end.
Routine SitThrough() {
    return WaitFor([] { return GetVideoOnScreen().empty(); }, 2 * videoSeconds);
}

const RegisteredReading readings[] = {
    {"videos", "how many videos have paid their reward",
     [] { return Shared<PlayerTrackingDataInstance>().videosAds; }},
    {"watching", "1 while a video, or the notice that there is none, is open", [] { return IsAdShowing(); }},
};
const RegisteredCommand noAds("noads on", "gives the player No Ads; off: takes it away", BuyVideosAway);
const RegisteredHabit watch(
    "watch the video", RegisteredHabit::reflex, [] { return !GetVideoOnScreen().empty(); }, SitThrough);
const RegisteredWayBack noVideo("No video OK");

}  // namespace
