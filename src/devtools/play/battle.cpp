#include <bit>

#include "battle/campaign/global_level_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/clock.h"
#include "framework/game_speed.h"
#include "platform/preferences.h"
#include "records/player/player.h"
#include "records/preference_names.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "skills/ultimate_skill_manager.h"
#include "stats/total_power.h"
#include "widgets/lock_cover.h"
#include "widgets/simple_panel.h"

namespace {

// After losing to a boss again, the player waits until his power has grown by this factor, or for this many
// seconds: he may be luckier then.
constexpr double strongEnough = 1.02, patience = 90;
constexpr float secondsBetweenTaps = 0.2f, longestCallOfBoss = 10;

// --- The state of the fight ---

// FNV-1a, one word at a time.
class Hash {
public:
    void Add(std::uint32_t value) { sum = (sum ^ value) * 16777619u; }
    void Add(int value) { Add(static_cast<std::uint32_t>(value)); }
    void Add(float value) { Add(std::bit_cast<std::uint32_t>(value)); }
    void Add(IdleNumber number) {
        Add(number.value);
        Add(number.exponent);
    }
    void Add(const BattleUnitController& unit) {
        const Vec3 place = unit.GetObject().GetWorldPosition();
        Add(place.x);
        Add(place.y);
        Add(unit.healthInstance.CurrentValue);
        Add(unit.atkInstance.CurrentValue);
    }
    std::uint32_t Get() const { return sum; }

private:
    std::uint32_t sum = 2166136261u;
};

std::uint32_t HashFight() {
    Hash hash;
    if (const GlobalLevelProgression* position = PlayerBattleManager::GetPosition()) {
        for (int part : {position->currentRound, position->currentStage, position->currentWave})
            hash.Add(part);
    }
    if (const PlayerGameplayDataInstance* player = GetPlayerData()) {
        for (const auto& statistic : player->Statistics) hash.Add(statistic->level);
    }
    for (const auto& held : Shared<ResourceInstanceListSO>().GetItems()) {
        hash.Add(held->amountInteger);
        hash.Add(held->amountIdleNumber);
    }
    if (const AllyController* soldier = PlayerBattleManager::GetSoldier()) hash.Add(*soldier);
    if (const auto* spawner = Singleton<SpawnManager>::get()) {
        for (const Ref<BattleUnitController>& enemy : spawner->currentSpawnedEnemies) {
            if (enemy) hash.Add(*enemy);
        }
    }
    return hash.Get();
}

// --- Readings ---

template <auto part>
Reading GetPosition(const PlayerGameplayDataInstance& player) {
    return player.globalLevelProgression.*part;
}

std::optional<Reading> CountEnemies() {
    const auto* spawner = Singleton<SpawnManager>::get();
    if (!spawner) return {};
    return spawner->currentSpawnedEnemies.size();
}

const RegisteredReading readings[] = {
    {"position", "where the player fights: normal-3-7", OfPlayer([](const auto& player) -> Reading {
         return player.globalLevelProgression.GetCurrentDifficultyString();
     })},
    {"best", "the furthest stage that the player has reached", OfPlayer([](const auto& player) -> Reading {
         return player.maxGlobalLevelProgression.GetCurrentDifficultyString();
     })},
    {"round", "the round that the player is in; also: stage, wave",
     OfPlayer(GetPosition<&GlobalLevelProgression::currentRound>)},
    {"stage", "", OfPlayer(GetPosition<&GlobalLevelProgression::currentStage>)},
    {"wave", "", OfPlayer(GetPosition<&GlobalLevelProgression::currentWave>)},
    {"enemies", "how many enemies are on the field", CountEnemies},
    {"motion", "whether the fight is running or stopped",
     [] { return IsGameRunning() ? "running" : "stopped"; }},
    {"state", "a number for all that decides the fight: equal seeds and scripts give equal ones",
     [] { return HashFight(); }},
};

// --- Habits ---

struct {
    std::string place;
    double power = 0, time = 0;
} lastTry;

std::string NamePlace() { return GetPlayerData()->globalLevelProgression.GetCurrentDifficultyString(); }

double MeasurePower() { return CalculateTotalPower(PowerFor::Player).ToDouble(); }

bool IsBossWorthATry() {
    return CanPress("Retry boss") &&
           (NamePlace() != lastTry.place || MeasurePower() >= lastTry.power * strongEnough ||
            Now().gameTime >= lastTry.time + patience);
}

Routine RetryBoss() {
    lastTry = {NamePlace(), MeasurePower(), Now().gameTime};
    co_await Press("Retry boss");
}

Routine RetryIfWorthIt() {
    co_await GoBack();
    if (IsBossWorthATry()) co_await RetryBoss();
}

bool IsFightingBoss() {
    const auto* campaign = Singleton<GlobalLevelManager>::get();
    return campaign && campaign->fightingBoss && IsGameRunning() && ListOpenWindows().empty();
}

// Tries the boss again, but now also uses the ultimate, and taps as a tip after a defeat advises.
Routine TakeRevenge() {
    co_await RetryBoss();
    co_await WaitFor(IsFightingBoss, longestCallOfBoss);
    while (IsFightingBoss()) {
        const auto* ultimate = Singleton<UltimateSkillManager>::get();
        if (ultimate && ultimate->CanBeUsed()) co_await PressIfThere("Skill bar/Ultimate");
        co_await Tap(amidEnemies);
        co_await RealSeconds(secondsBetweenTaps);
    }
}

const RegisteredHabit boss("boss", 5, IsBossWorthATry, TakeRevenge);
const RegisteredWayBack afterDefeat("Back to the fight"), noRating("Later");
const RegisteredRichShare hasRated("rating", [] { preferences::SetInt(preferences::wasAskedToRate, 1); });

// --- Commands ---

std::string GoToStage(const std::string& place) {
    const auto [round, stage] = ReadRoundAndStage(place).value_or(RoundAndStage());
    if (round < 1 || round > roundsPerDifficulty || stage < 1 || stage > stagesPerRound)
        return "there is no stage " + place;
    auto* spawner = Singleton<SpawnManager>::get();
    auto* map = Singleton<DynamicMapAction>::get();
    GlobalLevelProgression* position = PlayerBattleManager::GetPosition();
    if (!spawner || !map || !position) return "there is no fight";
    if (position->IsAtBoss()) return "a boss stands in the way";
    // Right after the start, the first wave is still on its way: stop it.
    if (auto* campaign = Singleton<GlobalLevelManager>::get(); campaign && IsGameRunning()) {
        campaign->StopAllRoutines();
    }
    spawner->CleanTracks();
    position->currentRound = round;
    position->currentStage = stage;
    position->currentWave = 1;
    position->canAdvanceWave = true;
    map->RefreshMap();
    return {};
}

std::string Reach(const Words& words) {
    const std::optional<RoundAndStage> place = ReadRoundAndStage(words[0]);
    if (!GetPlayerData() || !place) return "needs a player and a place";
    GetPlayerData()->maxGlobalLevelProgression.currentRound = place->round;
    GetPlayerData()->maxGlobalLevelProgression.currentStage = place->stage;
    return PlayFor(2 * lockCheckSeconds);
}

std::string SetMotion(const std::string& state) {
    auto* stopper = Singleton<TarselTimeStopper>::get();
    if (!stopper) return "there is no fight";
    if (state == "off") {
        stopper->StopGameMotion();
    } else if (state == "on") {
        stopper->ResumeGameMotion();
    } else {
        return "say on or off";
    }
    return {};
}

std::string SetGameSpeed(const std::string& speed) {
    auto* manager = Singleton<TarselTimeScaleManager>::get();
    if (!manager) return "there is no fight";
    if (speed != "1" && speed != "2") return "say 1 or 2";
    manager->SetTarselTimeScale(speed == "2" ? 2 : 1);
    return {};
}

std::string LetSoldierFall() {
    AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!soldier) return "there is no fight";
    soldier->TakeDamage(soldier->healthInstance.CurrentValue, false);
    return soldier->isPlayerAlreadyDead ? "" : "he stands";
}

std::string WoundEnemies(const std::string& percent) {
    const auto* spawner = Singleton<SpawnManager>::get();
    const std::optional<double> lost = ReadNumber(percent);
    if (!lost) return "not a number: " + percent;
    if (!spawner) return "there is no fight";
    // Loops over a copy, because enemies that die leave the list.
    for (const Ref<BattleUnitController>& enemy : std::vector(spawner->currentSpawnedEnemies)) {
        if (enemy) enemy->TakeDamage(enemy->healthInstance.RealValue * Big(*lost / 100), false);
    }
    return {};
}

std::string GoToDifficulty(const std::string& name) {
    auto* difficulty = FindAsset<GlobalLevelDifficultySO>(name);
    GlobalLevelProgression* position = PlayerBattleManager::GetPosition();
    if (!difficulty || !position) return "no difficulty: " + name;
    position->currentLevelDifficulty = difficulty;
    return {};
}

std::string CallBoss() {
    auto* campaign = Singleton<GlobalLevelManager>::get();
    if (!campaign || campaign->fightingBoss) return "no boss can be called now";
    if (IsGameRunning()) campaign->StopAllRoutines();  // the first wave may still be on its way
    PlayerBattleManager::GetPosition()->currentWave = wavesPerStage - 1;
    campaign->RetryBoss();
    return {};
}

const RegisteredCommand commands[] = {
    {"difficulty hard", "sets the difficulty for the next `stage`",
     [](const Words& words) { return GoToDifficulty(words[0]); }},
    {"boss", "skips to the boss of this stage", [](const Words&) { return CallBoss(); }},
    {"wound 40", "takes this percentage of life from every enemy",
     [](const Words& words) { return WoundEnemies(words[0]); }},
    {"retry", "reads the tips after a defeat, and tries a lost boss again when stronger",
     [](const Words&) { return Perform(RetryIfWorthIt()); }},
    {"stage 3-7", "moves the player to the first wave of this stage",
     [](const Words& words) { return GoToStage(words[0]); }},
    {"reach 3-3", "unlocks all that this stage unlocks, without moving the player", Reach},
    {"motion off", "pauses the fight as a lesson does; on: resumes it",
     [](const Words& words) { return SetMotion(words[0]); }},
    {"speed 2", "sets the speed of the fight: 1 or 2",
     [](const Words& words) { return SetGameSpeed(words[0]); }},
    {"fall", "the soldier loses his last health", [](const Words&) { return LetSoldierFall(); }},
};

}  // namespace
