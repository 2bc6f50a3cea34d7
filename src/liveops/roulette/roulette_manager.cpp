#include "liveops/roulette/roulette_manager.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "engine/content/named_asset.h"
#include "engine/objects/create_manager.h"
#include "engine/random.h"
#include "player/resources_manager.h"
#include "records/liveops/calendars.h"
#include "records/liveops/vip.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/badges.h"
#include "widgets/show_claim_reward_panel_action.h"

namespace {

constexpr int restSeconds = 300;      // between two spins of the daily wheel, by the server's clock
constexpr float gloatSeconds = 0.7f;  // the winning slot shines before the reward panel covers it

const AssetClasses<RouletteSO> rouletteClasses;
const NamedAsset<RouletteSO> dailyPrizes("daily_wheel"), vipPrizes("vip_wheel");

// The first row whose `above` is lower than the draw wins. The last row takes the rest.
struct Chance {
    float above;
    int slot;
};
using Odds = std::array<Chance, prizeSlots>;
constexpr Odds dailyOdds = {{{98.5f, 6}, {93.5f, 3}, {88.5f, 5}, {80, 7}, {70, 8}, {50, 4}, {25, 1}, {0, 2}}};
constexpr Odds vipOdds = {
    {{87.5f, 1}, {75, 2}, {62.5f, 3}, {50, 4}, {37.5f, 5}, {25, 6}, {12.5f, 7}, {0, 8}}};

ResourceAmount GetPrize(Roulette wheel, int slot) {
    return ResourceAmount(RouletteManager::GetPrizes(wheel).slotPrices[slot - 1]);
}

int& SpinsLeft(Roulette wheel) {
    return wheel == Roulette::Daily ? GetPlayerData()->totalRouletteDaily : GetPlayerData()->totalRouletteVip;
}

}  // namespace

void RouletteSO::Fields(FieldList& fields) { fields("slotPrices", slotPrices); }

void RouletteManager::Start() {
    if (!GetPlayerData()) return;
    OnVipCalculated().Add(*this, &RouletteManager::Refresh);
    StartRoutine(WatchOffers());
}

const RouletteSO& RouletteManager::GetPrizes(Roulette wheel) {
    return wheel == Roulette::Daily ? *dailyPrizes : *vipPrizes;
}

int RouletteManager::CountSpinsLeft(Roulette wheel) { return std::max(SpinsLeft(wheel), 0); }

SpinOffer RouletteManager::GetOffer(Roulette wheel) {
    if (SpinsLeft(wheel) <= 0) return SpinOffer::None;
    if (wheel == Roulette::Vip || SpinsLeft(wheel) == rouletteSpinsPerDay) return SpinOffer::Free;
    const bool rests = GetPlayerData()->timeTillNextRoulette > TarselDateTimeParser::DateTimeUtcNow();
    return rests ? SpinOffer::Resting : SpinOffer::Video;
}

int RouletteManager::ChoosePrizeSlot(Roulette wheel, float draw) {
    const Odds& odds = wheel == Roulette::Daily ? dailyOdds : vipOdds;
    for (const auto& [above, slot] : odds) {
        if (draw > above) return slot;
    }
    return odds.back().slot;
}

void RouletteManager::RequestSpin(Roulette wheel) {
    if (spinning || !MaySpend()) return;
    const SpinOffer offer = GetOffer(wheel);
    if (offer == SpinOffer::Free) StartSpin(wheel);
    if (offer == SpinOffer::Video)
        WatchVideo(*this, {"Roulette_Ad", "ADS:ROULETTE"}, [this, wheel] { StartSpin(wheel); });
}

// Pays and saves the prize before the wheel stops. Otherwise, players could quit the game and spin again
// until they like the prize.
void RouletteManager::StartSpin(Roulette wheel) {
    if (CountSpinsLeft(wheel) == 0) return;
    const int prizeSlot = ChoosePrizeSlot(wheel, RandomFloat(0, 100));
    --SpinsLeft(wheel);
    if (wheel == Roulette::Daily) {
        GetPlayerData()->timeTillNextRoulette = TarselDateTimeParser::DateTimeUtcNow() + restSeconds;
    }
    AddResource(GetPrize(wheel, prizeSlot));
    ForceSaveAll();
    StartRoutine(ShowSpin(wheel, prizeSlot));
}

Routine RouletteManager::ShowSpin(Roulette wheel, int prizeSlot) {
    while (spinning) co_await Frames(1);  // two videos may pay late, and at the same time
    spinning = wheel;
    OnSpinStarted.Raise(prizeSlot);
    Refresh();

    co_await Seconds(rouletteSpinSeconds);
    OnSpinStopped.Raise(prizeSlot);

    co_await Seconds(gloatSeconds);
    spinning.reset();
    ShowRewardsObtained({GetPrize(wheel, prizeSlot)});
    Refresh();
}

Routine RouletteManager::WatchOffers() {
    while (GetPlayerData()) {
        DateTime& restsUntil = GetPlayerData()->timeTillNextRoulette;
        const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
        restsUntil = std::min(restsUntil, now + restSeconds);  // the clock may have been set back
        Refresh();
        co_await Seconds(1);
    }
}

void RouletteManager::Refresh() {
    const SpinOffer daily = GetOffer(Roulette::Daily);
    SetBadge("Wheel/Daily", daily == SpinOffer::Free);
    SetBadge("Wheel/VIP", GetOffer(Roulette::Vip) == SpinOffer::Free);
    SetBadge("Daily wheel video", daily == SpinOffer::Video);
    SetBadge("Wheel video", daily == SpinOffer::Video && !IsBadgeOn("Wheel"));
    OnChanged.Raise();
}

void BuildRoulettes() { CreateManager<RouletteManager>("Roulette manager"); }
