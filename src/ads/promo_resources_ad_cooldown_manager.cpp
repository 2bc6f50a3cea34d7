#include "ads/promo_resources_ad_cooldown_manager.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "framework/remote_config_manager.h"
#include "records/liveops/shop.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"

namespace {

using Record = PromoResourcesAdSO;

constexpr float shortestRestSeconds = 1;  // long enough for the tries of a new day to arrive

struct Offer {
    const kinds::Kind& kind;
    int Record::* baseCooldown;
    DateTime Record::* date;
    int Record::* tries;
    const char* remoteTries;
};
const Offer offers[] = {
    {kinds::gems, &Record::gemsAdBaseCooldown, &Record::gemsAdDateTime, &Record::gemsAdTries, "GemsNER_Ads"},
    {kinds::pickaxes, &Record::pickaxesAdBaseCooldown, &Record::pickaxesAdDateTime, &Record::pickaxesAdTries,
     "PickaxesNER_Ads"},
    {kinds::shards, &Record::experienceShardsAdBaseCooldown, &Record::experienceAdDateTime,
     &Record::experienceShardsAdTries, "ExpShardsNER_Ads"},
    {kinds::energy, &Record::energyAdBaseCooldown, &Record::energyAdDateTime, &Record::energyAdTries,
     "EnergyNER_Ads"},
};

// Returns the offer's place in the table, or -1.
int FindOffer(const ResourceConfigurationSO* kind) {
    for (int offer = 0; offer < std::ssize(offers); ++offer) {
        if (offers[offer].kind.Get() == kind) return offer;
    }
    return -1;
}

}  // namespace

bool PromoResourcesAdCooldownManager::IsAdAvailable(const ResourceConfigurationSO* kind) const {
    const int offer = FindOffer(kind);
    return offer >= 0 && timers[offer].isAvailable;
}

void PromoResourcesAdCooldownManager::UseTry(const ResourceConfigurationSO* kind) {
    const int offer = FindOffer(kind);
    if (offer < 0) return;
    Record& record = Shared<Record>();
    int& tries = record.*offers[offer].tries;
    tries = std::max(tries - 1, 0);  // may already be 0 if the rewards of two videos came late
    record.*offers[offer].date = TarselDateTimeParser::DateTimeUtcNow() + record.*offers[offer].baseCooldown;
    timers[offer].isAvailable = false;
    timers[offer].counting.Stop();
    RefreshTimers();
}

void PromoResourcesAdCooldownManager::RefreshTimers() {
    for (int offer = 0; offer < std::ssize(offers); ++offer) {
        Timer& timer = timers[offer];
        if (timer.isAvailable || timer.counting.IsRunning()) continue;
        Record& record = Shared<Record>();
        const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
        DateTime& end = record.*offers[offer].date;
        end = std::min(end, now + record.*offers[offer].baseCooldown);  // the clock may have gone back
        timer.counting = StartRoutine(AdAvailabilityTimer(offer, end - now));
    }
}

Routine PromoResourcesAdCooldownManager::AdAvailabilityTimer(int offer, std::int64_t seconds) {
    co_await Seconds(std::max(static_cast<float>(seconds), shortestRestSeconds));
    timers[offer].isAvailable = Shared<Record>().*offers[offer].tries > 0;
    OnTimerEnded.Raise();
}

void PromoResourcesAdCooldownManager::ResetNotEnoughResourcesAdTries() {
    for (const Offer& offer : offers) {
        Shared<Record>().*offer.tries = RemoteConfigManager::GetCount(offer.remoteTries);
    }
}

bool IsResourceAdAvailable(const ResourceConfigurationSO* kind) {
    const auto* cooldowns = Singleton<PromoResourcesAdCooldownManager>::get();
    return cooldowns && cooldowns->IsAdAvailable(kind);
}

void BuildVideoOffers() {
    Create("Video offers", nullptr, [](Object& object) {
        object.Add<PromoResourcesAdCooldownManager>();
        object.Add<AdsWatchedAwayFromLandingUpdaterAction>();
    });
}
