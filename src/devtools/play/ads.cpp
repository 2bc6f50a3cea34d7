#include "ads/ads_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "platform/preferences.h"
#include "records/liveops/shop.h"
#include "records/player/player_tracking.h"
#include "records/preference_names.h"
#include "records/shared.h"

namespace {

// For a year: without its date the shop would take them back at the next start.
std::string BuyVideosAway(const Words& words) {
    Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime =
        TarselDateTimeParser::DateTimeUtcNow() + 365 * DateTime::secondsPerDay;
    preferences::SetInt(preferences::noAds, words[0] == "on" ? 1 : 0);
    return {};
}

// A video that is on the screen is watched to its end.
Routine SitThrough() {
    return WaitFor([] { return GetVideoOnScreen().empty(); }, 2 * videoSeconds);
}

const RegisteredReading readings[] = {
    {"videos", "how many videos were watched and paid for",
     [] { return Shared<PlayerTrackingDataInstance>().videosAds; }},
    {"watching", "1 while a video, or the word that there is none, holds up the lessons",
     [] { return IsAdShowing(); }},
};
const RegisteredCommand noAds("noads on", "as if the videos were bought away; off: they are back",
                              BuyVideosAway);
const RegisteredHabit watch(
    "watch the video", RegisteredHabit::reflex, [] { return !GetVideoOnScreen().empty(); }, SitThrough);
const RegisteredWayBack noVideo("No video OK");

}  // namespace
