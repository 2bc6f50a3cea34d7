// The dungeons in play scripts.

#include <algorithm>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/content/content.h"
#include "engine/objects/scenes.h"
#include "modes/dungeons/dungeon_manager.h"
#include "modes/dungeons/dungeon_run.h"
#include "modes/dungeons/dungeon_status.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "startup/scenes/game_modes.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float longestChange = 20, longestRun = 90, secondsToSettle = 0.6f;
constexpr int mostLossesInARow = 4, hoardOfKeys = 10;
constexpr int richLevels = 3;

// --- Readings and commands ---

auto OfDungeon(double (*read)(const DungeonInstance&)) {
    return [read](const Words& words) -> std::optional<Reading> {
        const DungeonSO* dungeon = words.empty() ? nullptr : FindAsset<DungeonSO>(words[0]);
        if (!dungeon || !GetPlayerData()) return {};
        return read(GetDungeonInstance(*dungeon));
    };
}

bool IsOnMainScreen() {
    return IsSceneLoaded("Landing") && !IsChangingGameMode() && Singleton<DungeonManager>::get();
}

std::optional<Reading> ReadRun() {
    const auto* run = Singleton<DungeonRun>::get();
    if (run) return run->IsFighting() ? "fighting" : "decided";
    return IsOnMainScreen() ? "home" : "away";
}

const RegisteredReading readings[] = {
    {"record",
     "how many levels of a dungeon are cleared, or the best round against the king: record boss_rush",
     OfDungeon([](const DungeonInstance& dungeon) -> double { return dungeon.GetRecord(); })},
    {"chosen", "the level that is chosen in a dungeon, from 1: chosen boss_rush",
     OfDungeon([](const DungeonInstance& dungeon) -> double { return dungeon.GetSelectedLevel() + 1; })},
    {"videoentries", "how often a video has paid for a dungeon today: videoentries boss_rush",
     OfDungeon([](const DungeonInstance& dungeon) -> double { return dungeon.adCount; })},
    {"dungeonstatus",
     "the result of a dungeon's last run that the main screen has yet to show: 0, 1 (paid) or 3 (failed)",
     OfDungeon([](const DungeonInstance& dungeon) -> double {
         return static_cast<int>(GetDungeonStatus(*dungeon.GetModel()));
     })},
    {"dungeonrun", "fighting or decided in a dungeon, home on the main screen, otherwise away", ReadRun},
};

void SetClearedLevels(DungeonInstance& record, int levels) {
    record.record = std::to_string(levels);
    record.SelectLevel(levels);
}

std::string SetDungeon(const Words& words) {
    const auto* dungeon = FindAsset<DungeonSO>(words[0]);
    const auto levels = ReadNumber(words[1]), keys = ReadNumber(words[2]);
    if (!dungeon || !levels || !keys || !GetPlayerData()) return "needs a dungeon and two numbers";
    SetClearedLevels(GetDungeonInstance(*dungeon), static_cast<int>(*levels));
    SubstractResources(GetOwned(dungeon->dungeonKeySO));
    AddResource({dungeon->dungeonKeySO, static_cast<int>(*keys)});
    return {};
}

// --- Habits ---

bool IsWorthAVisit(const DungeonSO& dungeon) {
    return GetDungeonInstance(dungeon).unlocked &&
           (DungeonManager::CanEnterDungeonWithKeys(dungeon) ||
            (WatchesVideos() && DungeonManager::CanEnterDungeonWithAds(dungeon)));
}

Routine OpenWindowOf(const DungeonSO& dungeon) {
    co_await Seconds(secondsToSettle);
    if (CanPress(dungeon.dungeonName + "/Enter")) co_return;
    co_await GoBack();
    co_await Press("Tabs/Dungeons");
    co_await Press("Dungeons/" + dungeon.ID + "/Enter");
}

Routine Enter(const DungeonSO& dungeon) {
    co_await OpenWindowOf(dungeon);
    co_await Press(dungeon.dungeonName + "/Enter");
    co_await WaitFor([] { return CanPress("Dungeon/Back"); }, longestRun);
}

// Fires every skill that is ready, and takes the prize.
Routine FightToTheEnd() {
    while (Singleton<DungeonRun>::get()) {
        if (Singleton<DungeonRun>::get()->IsFighting()) {
            for (int slot = 1; slot <= skillSlots; ++slot) co_await FireSkillIfReady(slot);
            co_await PressIfThere("Skill bar/Ultimate");
        }
        co_await PressIfThere("Retry connection");
        co_await PressIfThere("OK");
        co_await Seconds(1);
    }
    co_await WaitFor(IsOnMainScreen, longestChange);
    co_await Seconds(1);
}

// Starts at the highest level, and goes one level down after each defeat.
Routine UseKeysOf(const DungeonSO& dungeon) {
    const std::string window = dungeon.dungeonName;
    co_await OpenWindowOf(dungeon);
    while (CanPress(window + "/Next")) co_await Press(window + "/Next");
    for (int losses = 0; losses < mostLossesInARow && IsWorthAVisit(dungeon);) {
        co_await Enter(dungeon);
        const int keys = DungeonManager::CountKeys(dungeon);
        co_await FightToTheEnd();
        if (DungeonManager::CountKeys(dungeon) < keys) {
            if (keys > hoardOfKeys) break;  // saves such a large stock for several visits
            continue;
        }
        ++losses;
        if (!CanPress(window + "/Previous")) break;
        co_await Press(window + "/Previous");
    }
}

Routine UseKeys() {
    for (const DungeonSO* dungeon : AllAssets<DungeonSO>()) {
        if (IsWorthAVisit(*dungeon)) co_await UseKeysOf(*dungeon);
    }
}

bool HasKeysToUse() {
    return std::ranges::any_of(AllAssets<DungeonSO>(),
                               [](const DungeonSO* it) { return IsWorthAVisit(*it); });
}

const RegisteredHabit habits[] = {
    {"dungeons", 900, HasKeysToUse, UseKeys},
    {"dungeon fight", RegisteredHabit::reflex, [] { return Singleton<DungeonRun>::get() != nullptr; },
     FightToTheEnd},
};

std::string EnterByTouch(const Words& words) {
    const auto* dungeon = FindAsset<DungeonSO>(words[0]);
    return dungeon ? Perform(Enter(*dungeon)) : "there is no such dungeon";
}

// Enters the next dungeon in turn, and leaves it after a few seconds.
Routine LookIn(int visit) {
    const std::vector<DungeonSO*> dungeons = AllAssets<DungeonSO>();
    co_await Enter(*dungeons[visit % dungeons.size()]);
    co_await Seconds(3);
    co_await Press("Dungeon/Back");
    co_await FightToTheEnd();  // takes the prize if the fight is already won
}

const RegisteredCommand commands[] = {
    {"dungeon boss_rush 6 2", "sets the cleared levels and the keys of this dungeon", SetDungeon},
    {"enter boss_rush", "goes into this dungeon by touch", EnterByTouch},
    {"dungeontrips 200", "enters and leaves the dungeons in turn, this many times",
     [](const Words& words) { return PerformOften(words[0], LookIn); }},
};

const RegisteredRichShare clearedLevels("dungeons", [] {
    for (const LevelDungeonSO* dungeon : AllAssets<LevelDungeonSO>())
        SetClearedLevels(GetDungeonInstance(*dungeon), richLevels);
});

const RegisteredVisit kingsRansom("King's ransom");

}  // namespace
