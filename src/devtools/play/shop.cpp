// The shop's offers, the store behind them, and the season pass.

#include <fmt/format.h>

#include <algorithm>

#include "ads/ads_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "platform/files.h"
#include "platform/preferences.h"
#include "platform/services/store.h"
#include "player/resources_manager.h"
#include "records/liveops/shop.h"
#include "records/player/resource_kinds.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/badges.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"

namespace {

constexpr int richTokens = 247;  // enough for level 12 of the season pass

// --- The shop ---

std::optional<Reading> ReadPurchases(const Words& words) {
    const InAppPurchaseInstance* offer = words.empty() ? nullptr : FindProductOffer(words[0]);
    if (!offer) return {};
    return offer->totalTimesBuyed;
}

std::string Lack(const Words& words) {
    auto* kind = FindAsset<ResourceConfigurationSO>(words[0]);
    if (!kind) return "there is no resource " + words[0];
    GetWallet().OnResourceMissing.Raise(kind);
    return {};
}

std::string PayInStore(const Words& words) {
    if (!FindProductOffer(words[0])) return "there is no offer " + words[0];
    BuyProduct(words[0]);
    PayForProductOnScreen();
    return {};
}

// Deletes the save and the preferences. The script must then use `kill`, because the game notices this only
// when it starts.
std::string Uninstall(const Words&) {
    PersistencyManager* saves = PersistencyManager::get();
    if (!saves) return "the game has not started";
    saves->allowSave = false;
    saves->DeleteAll();
    preferences::DeleteAll();
    preferences::Flush();
    FinishWriting();
    return {};
}

bool HasFreeGems() {
    return IsBadgeOn("Shop/Periodic/Free gems") && FindAsset<MainButtonSO>("Shop")->IsOpen();
}

Routine TakeFreeGems() {
    co_await Press("Tabs/Shop");
    co_await Press("Shop/Periodic");
    co_await Press("daily_gems/Buy");
    co_await Press("Shop/Summon");
}

bool WantsGemVideo() { return WatchesVideos() && IsBadgeOn("Gems video/Big summon"); }

Routine WatchGemVideo() {
    co_await Press("More gems");
    co_await Press("Promotion/Video");
    co_await WaitFor([] { return !IsAdShowing(); }, 2 * videoSeconds);
}

// --- The season pass ---

std::string FindPassReward() {
    for (int level = 1; level <= SeasonPassManager::lastLevel; ++level) {
        if (SeasonPassManager::CanClaim(PassTrack::Free, level))
            return fmt::format("Level {}/Free/Claim", level);
        if (SeasonPassManager::CanClaim(PassTrack::Premium, level))
            return fmt::format("Level {}/Premium/Claim", level);
    }
    return SeasonPassManager::CanClaimChest() ? "Extra chests/Open" : "";
}

Routine ClaimThePass() {
    co_await Press("Shelf/Season pass");
    co_await Press("Season pass/Quests");
    for (const auto& quest : GetSeasonPass().QuestList.GetItems()) {
        if (!SeasonPassManager::CanClaim(*quest)) continue;
        co_await Seconds(1);  // the rows are moving
        co_await Press(quest->GetModel()->ID + "/Claim");
    }
    co_await Press("Season pass/Rewards");
    while (!FindPassReward().empty()) {
        co_await Press(FindPassReward());
        if (IsScreenOpen("Rewards obtained")) co_await Press("Rewards obtained/OK");
        if (!IsScreenOpen("Results")) continue;
        co_await WaitFor([] { return CanPress("Results/Close"); }, 30);
        co_await Press("Results/Close");
    }
}

std::string CountForPass(const Words& words) {
    const EnumNames names = NamesOf(SeasonPassQuestType{});
    const auto name = std::ranges::find(names, words[0]);
    const std::optional<double> amount = ReadNumber(words[1]);
    auto* manager = Singleton<SeasonPassManager>::get();
    if (name == names.end() || !amount || !manager)
        return "say, on the main screen: passquest Clear_Stages 1";
    manager->UpdateQuestsCounters(static_cast<SeasonPassQuestType>(name - names.begin()),
                                  static_cast<int>(*amount));
    return {};
}

const RegisteredReading readings[] = {
    {"purchases", "how often an offer has been bought: purchases gems_1", ReadPurchases},
    {"adfree", "1 if the player has bought No Ads", [] { return HasNoAds(); }},
    {"premium", "1 if the player has the Premium Pass", [] { return GetSeasonPass().playerHasPremium; }},
    {"seasondays", "days until the season ends",
     [] { return GetSeasonPass().GetSecondsLeft().value_or(0) / DateTime::secondsPerDay; }},
    {"seasonminutes", "minutes until the season ends",
     [] { return GetSeasonPass().GetSecondsLeft().value_or(0) / 60; }},
};
const RegisteredCommand commands[] = {
    {"lack gems", "shows what the player sees when this runs short", Lack},
    {"pay gems_1", "buys this offer at the store, without opening the shop", PayInStore},
    {"redeliver", "makes the store report all purchases again",
     [](const Words&) {
         DeliverAllPurchasesAgain();
         return std::string();
     }},
    {"uninstall", "deletes the game's files on the device; must be followed by `kill`", Uninstall},
    {"passquest Clear_Stages 1", "adds this to the season pass quests of this kind", CountForPass},
};

const RegisteredRichShare pass("season pass", [] {
    SubstractResources(GetOwned(kinds::seasonTokens));
    AddResource({kinds::seasonTokens, richTokens});
});

const RegisteredHabit habits[] = {
    {"free gems", 60, HasFreeGems, TakeFreeGems},
    {"gems for a video", 120, WantsGemVideo, WatchGemVideo},
    {"season pass", 60, [] { return IsBadgeOn("Season pass") && CanPress("Shelf/Season pass"); },
     ClaimThePass},
};

}  // namespace
