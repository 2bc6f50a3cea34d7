// How fast a sensible player gets on who plays half an hour a day and watches no videos, beside what we aim
// at.

#include <fmt/format.h>

#include <cstdio>
#include <map>

#include "devtools/play/script/conditions.h"
#include "devtools/play/script/play_script.h"
#include "devtools/play/shares.h"
#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "player/feature_lock.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"

namespace {

constexpr double firstHour = 3600;
constexpr int daysOfLongestStay = 100;

const NamedAsset<UnlockeableSlotSO> mainFightLock("landing");

// The longest that something has stayed as it was.
struct LongestStay {
    std::string now, longestAt;
    double since = 0, longest = 0;

    void Note(const std::string& state, double time) {
        if (state != now) now = state, since = time;
        if (time - since > longest) longest = time - since, longestAt = now;
    }
};

class PaceLog : public Tracked {
public:
    int day = 1;

    void Look() {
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
        if (day <= daysOfLongestStay) stageInDays.Note(place, day);
        if (secondsPlayed > firstHour) return;
        // Who is away in a side mode is not held, and has enough to do.
        if (!IsSceneLoaded("MainGameplay")) return;
        ++secondsAtMainFight;
        stageInFirstHour.Note(place, secondsAtMainFight);
        lullInFirstHour.Note(Read("power") + Read("gems") + Read("mission"), secondsAtMainFight);
    }

    void TellDay() {
        std::string opened;
        for (UnlockeableSlotSO* lock : AllAssets<UnlockeableSlotSO>()) {
            if (FeatureLock{lock}.IsOpen() && openSince.emplace(lock, day).second) opened += " " + lock->ID;
        }
        fmt::print("day {:3}  {:<16} mission {:<4} power {:<9}{}\n", day, place, Read("mission"),
                   GetPlayerData()->totalPowerPlayer.ToString(), opened.empty() ? "" : "opens:" + opened);
        std::fflush(stdout);
    }

    void TellGoals() const {
        const auto tell = [](const char* what, const std::string& result, const char* goal) {
            fmt::print("{:<44} {:<26} goal: {}\n", what, result, goal);
        };
        tell("first boss", TellMinutes("first boss"), "1 to 3 minutes");
        tell("first defeat", TellMinutes("first defeat"), "8 to 20 minutes");
        tell("round 2", TellMinutes("round 2"), "25 to 60 minutes");
        tell("first hour: nothing to claim, buy or open for",
             fmt::format("{:.1f} minutes", lullInFirstHour.longest / 60), "at most 2");
        tell("first hour: longest stay on a stage",
             fmt::format("{:.1f} minutes, {}", stageInFirstHour.longest / 60, stageInFirstHour.longestAt),
             "at most 6");
        tell("Hard", TellDayOf("Hard"), "day 3 to 8");
        tell("Extreme", TellDayOf("Extreme"), "day 15 to 42");
        tell("Nightmare", TellDayOf("Nightmare"), "day 61 to 150");
        tell("100 days: longest stay on a stage",
             fmt::format("{} days, {}", stageInDays.longest, stageInDays.longestAt), "at most 2");
    }

private:
    struct Moment {
        int day, secondsPlayed;
    };

    static std::string Read(const char* reading) { return WriteReading(ReadGame({reading}).value_or("")); }

    void Reach(const std::string& point, bool isReached) {
        if (isReached) reached.try_emplace(point, Moment{day, secondsPlayed});
    }
    std::string TellMinutes(const std::string& point) const {
        return reached.contains(point) ? fmt::format("{:.1f} minutes", reached.at(point).secondsPlayed / 60.0)
                                       : "not reached";
    }
    std::string TellDayOf(const std::string& point) const {
        return reached.contains(point) ? fmt::format("day {}", reached.at(point).day) : "not reached";
    }

    double nextLook = 0;
    int secondsPlayed = 0;  // since the main fight opened
    int secondsAtMainFight = 0;
    std::string place;
    std::map<std::string, Moment> reached;
    std::map<const UnlockeableSlotSO*, int> openSince;
    LongestStay stageInFirstHour, lullInFirstHour, stageInDays;
};

std::string MeasurePace(const Words& words) {
    const std::optional<double> days = ReadNumber(words[0]);
    if (!days) return "no number of days: " + words[0];
    PaceLog log;
    OnFramePlayed().Add(log, &PaceLog::Look);
    for (; log.day <= *days; ++log.day) {
        if (std::string fault = RunCommand({"play", "30m"}); !fault.empty()) return fault;
        log.TellDay();
        if (std::string fault = RunCommand({"away", "23.5h"}); !fault.empty()) return fault;
    }
    log.TellGoals();
    return {};
}

std::string ChangeLuck(const Words& words) {
    const std::optional<double> seed = ReadNumber(words[0]);
    if (!seed || *seed < 0) return "no seed: " + words[0];
    SeedRandom(static_cast<std::uint64_t>(*seed));
    return {};
}

const RegisteredCommand luck("luck 7", "from now on he meets other cards and zombies", ChangeLuck);
const RegisteredCommand pace("pace 30", "plays half an hour on so many days, and tells how far he gets",
                             MeasurePace);

}  // namespace
