// Everything that brings players back: daily quests, the daily challenge, the login calendar, mail, wheels,
// the reward track and leaderboards.

#include <fmt/format.h>

#include <algorithm>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "liveops/leaderboards/leaderboards.h"
#include "liveops/logincalendar/first_daily_login_manager.h"
#include "liveops/quests/daily_challenge_manager.h"
#include "liveops/roulette/roulette_manager.h"
#include "records/liveops/calendars.h"
#include "records/liveops/daily_quests.h"
#include "records/liveops/progression_rewards.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float longestShowSeconds = 60;  // for a video, a spin, or many dealt cards
constexpr float secondsToSettle = 0.8f;   // rows move after a claim
constexpr double secondsToRedDots = 2.1;

// --- Habits ---

bool IsOnTop(const std::string& window) {
    const std::vector<ISimplePanel*> open = ListOpenWindows();
    return !open.empty() && open.back()->GetName() == window;
}

// Gets back to this window, past the video or the prizes that a claim has opened.
Routine ComeBackTo(std::string window) {
    co_await Seconds(secondsToSettle);
    while (IsScreenOpen(window) && !IsOnTop(window)) {
        const std::string above = ListOpenWindows().back()->GetName();
        co_await WaitFor([=] { return CanPress(above + "/OK") || CanPress(above + "/Close"); },
                         longestShowSeconds);
        co_await Press(above + (CanPress(above + "/OK") ? "/OK" : "/Close"));
    }
    co_await WaitFor([=] { return CanPress(window + "/Close"); }, longestShowSeconds);
}

Routine PressAll(std::string window, std::string control) {
    co_await Seconds(secondsToSettle);
    while (CanPress(window + "/" + control)) {
        co_await Press(window + "/" + control);
        co_await ComeBackTo(window);
    }
}

// Watches only one video. If it fails, its row stays, and a loop might never end.
Routine WatchForRow(std::string window) {
    if (!WatchesVideos() || !CanPress(window + "/Video")) co_return;
    co_await Press(window + "/Video");
    co_await ComeBackTo(window);
}

Routine ClaimDailyQuests() {
    co_await Press("Shelf/Daily quests");
    co_await PressAll("Daily quests", "Claim");
    co_await WatchForRow("Daily quests");
}

Routine ClaimChallenge() {
    co_await Press("Shelf/Daily challenge");
    for (int day = 0; day < GetDailyChallenge().dayInstances.GetCount(); ++day) {
        if (!IsBadgeOn(DailyChallengeManager::NameDayBadge(day))) continue;
        co_await Press(fmt::format("Daily challenge/Day {}", day + 1));
        co_await PressAll("Daily challenge", "Claim");
    }
    co_await PressAll("Daily challenge", "Prize");
}

Routine FetchMail() {
    co_await Press("Right edge/Mailbox");
    co_await Press("Mailbox/Claim all");
    co_await ComeBackTo("Mailbox");
    co_await Press("Mailbox/Delete read");
    co_await WatchForRow("Mailbox");
}

Routine SpinWheels() {
    co_await Press("Shelf/Wheel");
    for (const Roulette wheel : {Roulette::Daily, Roulette::Vip}) {
        const SpinOffer offer = RouletteManager::GetOffer(wheel);
        if (offer != SpinOffer::Free && !(offer == SpinOffer::Video && WatchesVideos())) continue;
        co_await Press(wheel == Roulette::Daily ? "Wheel/Daily" : "Wheel/VIP");
        co_await Press("Wheel/Spin");
        co_await WaitFor([] { return !IsOnTop("Wheel"); }, longestShowSeconds);
        co_await ComeBackTo("Wheel");
    }
}

Routine ClaimTrack() {
    co_await Press("Reward track");
    co_await PressAll("Reward track", "Claim");
}

Routine WatchCalendar() {
    co_await Seconds(3);
    co_await PressIfThere("Login calendar/OK");
}

// Whether the button can be pressed and has a red dot, or a video mark if the player watches videos.
std::function<bool()> Beckons(std::string name) {
    return [name] {
        return (IsBadgeOn(name) || (WatchesVideos() && IsBadgeOn(name + " video"))) && CanPress(name);
    };
}

const RegisteredHabit habits[] = {
    {"daily quests", 60, Beckons("Daily quests"), ClaimDailyQuests},
    {"challenge", 60, Beckons("Daily challenge"), ClaimChallenge},
    {"mail", 60, Beckons("Mailbox"), FetchMail},
    {"wheels", 20, Beckons("Wheel"), SpinWheels},
    {"reward track", 60, Beckons("Reward track"), ClaimTrack},
    {"login calendar", RegisteredHabit::reflex, [] { return IsOnTop("Login calendar"); }, WatchCalendar},
};

// --- Ready and rich ---

// Skips the calendar on a new player's first day, or its window would open in the middle of a script.
bool PassCalendar() {
    if (!GetPlayerData()) return true;
    DailyLoginDataInstance& calendar = FirstDailyLoginManager::GetCalendar();
    if (!FirstDailyLoginManager::IsCalendarOffered()) calendar.TodayCanClaim = false;
    CloseScreen("Login calendar");
    return true;
}

void WalkTheTrack() {
    constexpr int leftToClaim = 2;
    const auto& track = GetPlayerData()->ProgressionRewardsLootInstancesList;
    for (int i = 0; i + leftToClaim < std::ssize(track); ++i) track[i]->isClaimed = true;
}

const RegisteredReadyShare calendar("the login calendar", PassCalendar);
const RegisteredRichShare track("reward track", WalkTheTrack);
const RegisteredVisit letter("Letter", [] { OpenScreen("Letter", "MDLetter"); });

// --- Readings and commands ---

template <class Records>
Reading CountClaimed(const Records& records) {
    return std::ranges::count_if(records, [](const auto& record) { return record->isClaimed; });
}

std::optional<Reading> ReadClaimed(const Words& words) {
    if (words.empty() || !GetPlayerData()) return {};
    if (words[0] == "quests") return CountClaimed(Shared<DailyQuestInstanceListSO>().GetItems());
    if (words[0] == "challenge") return CountClaimed(GetDailyChallenge().ListQuests());
    if (words[0] == "milestones") return CountClaimed(GetDailyChallenge().rewardInstances.GetItems());
    if (words[0] == "track") return CountClaimed(GetPlayerData()->ProgressionRewardsLootInstancesList);
    if (words[0] == "logins") return FirstDailyLoginManager::GetCalendar().rewardsClaimed;
    return {};
}

Reading CountOwnRows() {
    int rows = 0;
    for (int board = 0; board < leaderboardCount; ++board) {
        rows += std::ranges::any_of(Shared<LeaderboardsSO>().GetRows(static_cast<Leaderboard>(board)),
                                    &RankedUser::IsCurrentUser);
    }
    return rows;
}

std::string Fulfil(const Words& words) {
    if (words[0] == "quests") {
        for (const auto& quest : Shared<DailyQuestInstanceListSO>().GetItems())
            quest->SetCurrentAmount(quest->GetModel()->targetAmount);
    } else if (words[0] == "challenge") {
        for (auto* quest : GetDailyChallenge().ListQuests()) quest->SetValue(quest->GetModel()->targetAmount);
    } else {
        return "say quests or challenge";
    }
    return PlayFor(secondsToRedDots);
}

const RegisteredReading readings[] = {
    {"claimed", "how many rewards were taken: claimed quests; also challenge, milestones, logins, track",
     ReadClaimed},
    {"spins", "left today on the daily wheel",
     OfPlayer([](const auto&) -> Reading { return RouletteManager::CountSpinsLeft(Roulette::Daily); })},
    {"boards", "on how many leaderboards the player stands", CountOwnRows},
};
const RegisteredCommand fulfil("fulfil quests", "completes all daily quests; also: fulfil challenge", Fulfil);

}  // namespace
