// Measures the progress of a sensible player who plays half an hour a day, and prints it beside our goals.

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <map>
#include <set>

#include "devtools/play/script/conditions.h"
#include "devtools/play/script/play_script.h"
#include "devtools/play/shares.h"
#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "player/feature_lock.h"
#include "records/liveops/quest_types.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"

namespace {

constexpr double firstHour = 3600;
constexpr int daysOfFirstHour = 3, firstHundredDays = 100;
constexpr int firstCalmDay = 8;  // by then, players have passed the many missions of the first week
constexpr double never = 999;    // in minutes or days

const NamedAsset<UnlockeableSlotSO> mainFightLock("landing");

struct Goal {
    const char* what;
    double result, least, most;
    int daysNeeded = daysOfFirstHour;  // shorter runs leave this goal out
    std::string where = {};
};

// The longest time for which something has not changed.
struct LongestStay {
    std::string now, longestAt;
    double since = 0, longest = 0;

    void Note(const std::string& state, double time, const std::string& place) {
        if (state != now) now = state, since = time;
        if (time - since > longest) longest = time - since, longestAt = place;
    }
};

class PaceLog : public Tracked {
public:
    int day = 1;

    void Look() {
        if (IsLessonRunning()) seenLessons.insert(GetLessonState().currentFunelModel);
        const PlayerGameplayDataInstance* player = GetPlayerData();
        if (!player || Now().realTime < nextLook || !FeatureLock{mainFightLock}.IsOpen()) return;
        nextLook = Now().realTime + 1;
        ++secondsPlayed;

        const GlobalLevelProgression& best = player->maxGlobalLevelProgression;
        place = fmt::format("{} {}-{}", best.currentLevelDifficulty->difficultyName, best.currentRound,
                            best.currentStage);
        Reach("first boss", best.currentStage > 1);
        Reach("first defeat", !player->globalLevelProgression.canAdvanceWave);
        Reach("round 2", best.currentRound > 1);
        Reach(best.currentLevelDifficulty->difficultyName, true);
        if (day <= firstHundredDays) stageInDays.Note(place, day, place);
        Reach("last mission", GetCurrentQuest() == player->questConfiguration.instances.back().get());
        LookAtMission();
        if (secondsPlayed > firstHour) return;
        // Side modes do not count: there, the player is neither stuck nor idle.
        if (!IsSceneLoaded("MainGameplay")) return;
        ++secondsAtMainFight;
        stageInFirstHour.Note(place, secondsAtMainFight, place);
        lullInFirstHour.Note(Read("power") + Read("gems") + Read("ore") + Read("mission"), secondsAtMainFight,
                             place);
    }

    void CountClaim() { daysOfClaims.insert(day); }

    void CountStageMission() {
        const auto* stage = GetCurrentQuestType<GameplayQuestClearLevelSO>();
        if (!stage || !IsCalmDay()) return;
        ++stageMissions;
        lateStageMissions += stage->globalLevelContext.IsPassed(GetPlayerData()->maxGlobalLevelProgression);
    }

    void TellDay() {
        std::string opened;
        for (UnlockeableSlotSO* lock : AllAssets<UnlockeableSlotSO>()) {
            if (!FeatureLock{lock}.IsOpen() || !seenOpen.insert(lock).second) continue;
            opened += " " + lock->ID;
            ++openedOnDay[day];
        }
        fmt::print("day {:3}  {:<16} mission {:<4} power {:<9}{}\n", day, place, Read("mission"),
                   GetPlayerData()->totalPowerPlayer.ToString(), opened.empty() ? "" : "opens:" + opened);
        std::fflush(stdout);
    }

    // Prints the lessons that passed unseen: the player was faster than the lesson, or it shows nothing.
    void TellUnseenLessons() const {
        for (const FunelUnitSO* lesson : AllAssets<FunelUnitSO>()) {
            if (HasPassed(lesson) && !seenLessons.contains(lesson)) fmt::print("unseen {}\n", lesson->ID);
        }
    }

    // scripts/pace.awk reads these lines, and those of the days and the lessons.
    void TellGoals(int daysPlayed) {
        const double fewestOpened = std::min({openedOnDay[1], openedOnDay[2], openedOnDay[3]});
        double daysWithoutClaim = 0;
        for (int calmDay = firstCalmDay; calmDay <= firstHundredDays; ++calmDay) {
            daysWithoutClaim += !daysOfClaims.contains(calmDay);
        }
        const Goal goals[] = {
            {"minutes to the first boss", MinutesTo("first boss"), 1, 3},
            {"minutes to the first defeat", MinutesTo("first defeat"), 8, 20},
            {"minutes to round 2", MinutesTo("round 2"), 25, 60},
            {"first hour: minutes with nothing to claim, buy or open", lullInFirstHour.longest / 60, 0, 2,
             daysOfFirstHour, lullInFirstHour.longestAt},
            {"first hour: most minutes on one stage", stageInFirstHour.longest / 60, 0, 6, daysOfFirstHour,
             stageInFirstHour.longestAt},
            {"fewest things that open on one of days 1 to 3", fewestOpened, 1, never},
            {"day on which Hard begins", DayOf("Hard"), 3, 8, 8},
            {"day on which Extreme begins", DayOf("Extreme"), 15, 42, 42},
            {"day on which Nightmare begins", DayOf("Nightmare"), 61, 150, firstHundredDays},
            {"day on which the last mission begins", DayOf("last mission"), firstHundredDays + 1, never,
             firstHundredDays},
            {"days 8 to 100: % of stage missions after the win", Percentage(lateStageMissions, stageMissions),
             0, 40, firstHundredDays},
            {"days 8 to 100: % of time on enemies or research",
             Percentage(secondsOfWaiting, secondsOfMissions), 0, 20, firstHundredDays},
            {"days 8 to 100: days without a claimed mission", daysWithoutClaim, 0, 16, firstHundredDays},
            {"days 8 to 100: most days on one mission", missionInDays.longest, 0, 4, firstHundredDays,
             missionInDays.longestAt},
            {"first 100 days: most days on one stage", stageInDays.longest, 0, 2, firstHundredDays,
             stageInDays.longestAt},
        };
        for (const Goal& goal : goals) {
            if (daysPlayed < goal.daysNeeded) continue;
            fmt::print("goal | {:<54} | {:6.2f} | {} | {} | {}\n", goal.what, goal.result, goal.least,
                       goal.most, goal.where);
        }
    }

private:
    struct Moment {
        int day, secondsPlayed;
    };

    bool IsCalmDay() const { return day >= firstCalmDay && day <= firstHundredDays; }
    static double Percentage(double part, double whole) { return 100 * part / std::max(whole, 1.0); }

    void LookAtMission() {
        if (!IsCalmDay()) return;
        missionInDays.Note(Read("mission"), day, Read("mission"));
        ++secondsOfMissions;
        secondsOfWaiting += GetCurrentQuestType<GameplayQuestUpgradeDefeatEnemies>() ||
                            GetCurrentQuestType<GameplayQuestResearchSO>();
    }

    static std::string Read(const char* reading) { return WriteReading(ReadGame({reading}).value_or("")); }

    void Reach(const std::string& point, bool isReached) {
        if (isReached) reached.try_emplace(point, Moment{day, secondsPlayed});
    }
    double MinutesTo(const std::string& point) const {
        return reached.contains(point) ? reached.at(point).secondsPlayed / 60.0 : never;
    }
    double DayOf(const std::string& point) const {
        return reached.contains(point) ? reached.at(point).day : never;
    }

    double nextLook = 0;
    int secondsPlayed = 0;  // since the main fight opened
    int secondsAtMainFight = 0;
    std::string place;
    std::map<std::string, Moment> reached;
    std::set<const UnlockeableSlotSO*> seenOpen;
    std::map<int, int> openedOnDay;
    std::set<int> daysOfClaims;
    int stageMissions = 0, lateStageMissions = 0;  // late: the stage was won before its mission came
    int secondsOfMissions = 0, secondsOfWaiting = 0;
    std::set<const FunelUnitSO*> seenLessons;
    LongestStay stageInFirstHour, lullInFirstHour, missionInDays, stageInDays;
};

std::string MeasurePace(const Words& words) {
    const std::optional<double> days = ReadNumber(words[0]);
    if (!days) return "not a number of days: " + words[0];
    PaceLog log;
    OnFramePlayed().Add(log, &PaceLog::Look);
    OnQuestClaimed().Add(log, &PaceLog::CountClaim);
    OnNewQuestSetted().Add(log, &PaceLog::CountStageMission);
    Words play = {"play", "30m"};
    play.insert(play.end(), words.begin() + 1, words.end());
    for (; log.day <= *days; ++log.day) {
        if (std::string fault = RunCommand(play); !fault.empty()) return fault;
        log.TellDay();
        if (std::string fault = RunCommand({"away", "23.5h"}); !fault.empty()) return fault;
    }
    log.TellUnseenLessons();
    log.TellGoals(static_cast<int>(*days));
    return {};
}

std::string ChangeLuck(const Words& words) {
    const std::optional<double> seed = ReadNumber(words[0]);
    if (!seed || *seed < 0) return "not a seed: " + words[0];
    SeedRandom(static_cast<std::uint64_t>(*seed));
    return {};
}

const RegisteredCommand luck("luck 7", "sets the random seed, which decides cards and zombies", ChangeLuck);
const RegisteredCommand pace("pace 30 [videos] [ordinary]",
                             "plays half an hour a day for this many days, like `play`, and prints the "
                             "player's progress",
                             MeasurePace);

}  // namespace
