#include "liveops/shop/purchase_granting.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "cards/chests/chest_earnings.h"
#include "cards/summons/reward_summons.h"
#include "characters/player_character_gear_manager.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/offers.h"
#include "platform/preferences.h"
#include "platform/services/store.h"
#include "player/resources_manager.h"
#include "records/liveops/double_speed.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/preference_names.h"
#include "records/shared.h"
#include "records/skills/skills.h"
#include "records/stats/statistics.h"
#include "rewards/reward_pieces.h"
#include "upgrades/blessings/blessings_system_manager.h"

namespace {

constexpr std::int64_t longestDelay = 8 * 7 * DateTime::secondsPerDay;  // a season may be prolonged this much

DateTime& EndOfYearWithoutAds() { return Shared<NoAdsYearlyRemainingTimeSO>().noAdsYearlyRemainingTime; }

DateTime AddYear(DateTime start) {
    DateTime::Parts parts = start.GetParts();
    ++parts.year;
    if (parts.month == 2) parts.day = std::min(parts.day, 28);
    return DateTime::From(parts).value_or(start);
}

// Also counts the year without advertisements as bought, so that it is no longer offered.
void RemoveAdsForGood() {
    preferences::SetInt(preferences::noAds, 1);
    if (InAppPurchaseInstance& year = GetOffer(*offers::yearlyNoAds.Get()); year.timesBuyed <= 0)
        year.AddBuy();
}

void ActivateDoubleSpeed() {
    if (auto* speed = Singleton<TimeAccelerationManager>::get()) speed->ActivateAutoAcceleration();
}

void GiveWhatLasts(const InAppPurchaseSO& offer, DateTime boughtAt) {
    if (offer.characterToGive) GetNewCharacter(offer.characterToGive);
    switch (offer.entitlement) {
        case Entitlement::NoAds:
            return RemoveAdsForGood();
        case Entitlement::YearWithoutAds:
            EndOfYearWithoutAds() = AddYear(boughtAt);
            return preferences::SetInt(preferences::noAds, 1);
        case Entitlement::DoubleSpeed:
            return ActivateDoubleSpeed();
        case Entitlement::AutoBlessings:
            return Singleton<BlessingsSystemManager>::get()->ActivateAutoBlessings();
        case Entitlement::SeasonPass:
            return Singleton<SeasonPassManager>::get()->ActivatePremiumPass();
        case Entitlement::None:
            return;
    }
}

void Count(const InAppPurchaseSO& offer) {
    GetOffer(offer).AddBuy();
    if (!offer.IsFree()) Shared<FirstInAppPurchaseSO>().areRequisitesCompleted = true;
}

std::vector<ResourceAmount> ListAllResources(const InAppPurchaseSO& offer) {
    std::vector<ResourceAmount> resources = ListResources(offer);
    if (offer.idleGoldMinutes > 0)
        resources.emplace_back(kinds::gold.Get(),
                               CalculateSoldGold(static_cast<float>(offer.idleGoldMinutes)));
    if (offer.manualsOfEachRole > 0) {
        for (const RoleSO* role : AllAssets<RoleSO>())
            resources.emplace_back(role->promotionResource, offer.manualsOfEachRole);
    }
    return resources;
}

void GiveCards(const InAppPurchaseSO& offer, Goods& goods) {
    if (offer.skillToGive) {
        Give(CardCopies{offer.skillToGive, offer.skillCopies});
        goods.summary.emplace_back(offer.skillToGive->modularSkillSprite, std::to_string(offer.skillCopies));
    }
    if (offer.cardsToSummon <= 0) return;
    goods.summoned = DrawRandomCards(offer.cardsToSummon, ListStandardSections());
    GetPlayerData()->AddCard(goods.summoned);
    OnRecalculateTotalPower().Raise();
    goods.summary.emplace_back("icons/cards", std::to_string(offer.cardsToSummon));
}

void CheckNoAds() {
    if (GetOffer(*offers::noAds.Get()).timesBuyed > 0) return RemoveAdsForGood();

    InAppPurchaseInstance& year = GetOffer(*offers::yearlyNoAds.Get());
    const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    const bool isOver = EndOfYearWithoutAds() < now;
    if (year.timesBuyed > 0 && !HasNoAds()) {
        // The preferences were lost. If the game was saved after that, the end date is lost as well: start a
        // new year.
        if (isOver) EndOfYearWithoutAds() = AddYear(now);
        preferences::SetInt(preferences::noAds, 1);
    } else if (HasNoAds() && isOver) {
        year.Reset();
        // Store this together with the counter. If it reached the disk first, it would look like a lost
        // preference.
        preferences::SetWithSave(preferences::noAds, 0);
    }
}

// The note of a pass is the end of its season, as it was known when the player bought it.
bool IsOfThisSeason(const StorePurchase& pass) {
    const SeasonPassInstance& season = GetSeasonPass();
    // Compare the dates first, because `began` is too late if the clock was fast when it was set.
    if (pass.note == season.seasonPassLimitDate) return true;
    if (season.began.IsKnown()) return DateTime::FromUnixMilliseconds(pass.boughtAt) >= season.began;

    // In a player's first season, `began` is unknown. The season may have been prolonged since he bought the
    // pass, so when in doubt, the pass is valid.
    const auto endWhenBought = TarselDateTimeParser::CreateDateTimeFromString(pass.note);
    const auto end = TarselDateTimeParser::CreateDateTimeFromString(season.seasonPassLimitDate);
    if (!endWhenBought || !end) return false;
    return *endWhenBought > TarselDateTimeParser::DateTimeUtcNow() || *end - *endWhenBought < longestDelay;
}

bool IsStillValid(const InAppPurchaseSO& offer, const StorePurchase& purchase) {
    if (offer.entitlement == Entitlement::SeasonPass) return IsOfThisSeason(purchase);
    if (offer.entitlement == Entitlement::YearWithoutAds)
        return AddYear(DateTime::FromUnixMilliseconds(purchase.boughtAt)) >
               TarselDateTimeParser::DateTimeUtcNow();
    return offer.IsRestaurable();
}

}  // namespace

Goods GiveOffer(const InAppPurchaseSO& offer) {
    Count(offer);
    Goods goods;
    if (offer.entitlement != Entitlement::None)
        goods.summary.push_back(ObtainedReward::Named(offer.icon, offer.namePurchase));
    if (offer.characterToGive) goods.summary.push_back(Portray(*offer.characterToGive));
    for (const ResourceAmount& amount : ListAllResources(offer)) {
        AddResource(amount);
        goods.summary.emplace_back(amount);
    }
    GiveCards(offer, goods);
    GiveWhatLasts(offer, TarselDateTimeParser::DateTimeUtcNow());
    return goods;
}

bool RestoreEntitlement(const InAppPurchaseSO& offer, const StorePurchase& purchase) {
    if (GetOffer(offer).timesBuyed > 0 || !IsStillValid(offer, purchase)) return false;
    Count(offer);
    GiveWhatLasts(offer, DateTime::FromUnixMilliseconds(purchase.boughtAt));
    return true;
}

void CheckEntitlements() {
    CheckNoAds();
    if (GetOffer(*offers::permanentSpeedx2.Get()).isSoldOut &&
        !Shared<TimeAccelerationInstance>().permanentAcceleration)
        ActivateDoubleSpeed();
}
