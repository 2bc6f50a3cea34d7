#include <fmt/format.h>

#include <algorithm>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "devtools/play/special_ops_steering.h"
#include "engine/clock.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/liveops/quest_types.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/defense/horde_defense_enemy_manager.h"
#include "specialops/map/interactive_maps_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"
#include "startup/scenes/game_modes.h"
#include "widgets/badges.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"

namespace {

using State = HordeManager::State;
using enum DecisionKind;

constexpr float steeringSeconds = 20, longestChange = 30;
constexpr int richLevels = 14, richStars = 2;
constexpr int milestonesOfAZone = 3, cardsOfADeal = 3;
constexpr int firstRoundWithTimeForOps = 3;
// The player's favourite cards come first.
constexpr DecisionKind liking[] = {NewWeapon, NewCharacter, Attack,  LevelUp,       AttackSpeed, CritDamage,
                                   CritRate,  AutoRecover,  MaxLife, MovementSpeed, Heal};

HordeManager* FindRun() {
    HordeManager* run = Singleton<HordeManager>::get();
    return run && run->startingCharacter && !IsChangingGameMode() ? run : nullptr;
}

bool IsUndecided() {
    const State state = FindRun() ? GetRun().GetState() : State::Defeated;
    return state != State::Dying && state != State::Defeated && state != State::Won;
}

// --- In a run ---

// Returns the index of the card to take, or -1 if there is none.
int ChooseCard(const HordeManager& run) {
    const DecisionManager& decisions = run.GetDecisions();
    const bool isHurt = run.GetLevelStars() == 1;
    int best = -1;
    std::ptrdiff_t bestRank = 0;
    for (int i = 0; i < std::ssize(decisions.deal.cards); ++i) {
        const Decision& card = decisions.deal.cards[i];
        if (!decisions.CanTake(i) || (card.isAd && !WatchesVideos())) continue;
        const auto rank = isHurt && card.kind == Heal ? -1 : std::ranges::find(liking, card.kind) - liking;
        if (best >= 0 && rank >= bestRank) continue;
        best = i;
        bestRank = rank;
    }
    return best;
}

Routine Fight(float longestSeconds, Thumb thumb) {
    const HordeManager& run = GetRun();
    if (run.CanSteer()) {
        co_await SteerRun(longestSeconds, thumb);
    } else if (const int card = ChooseCard(run); card >= 0) {
        co_await RealSeconds(0.5f);
        co_await PressIfThere(fmt::format("Card {}", card + 1));
    }
    co_await Frames(2);
}

Routine PlayRun() {
    co_await Fight(steeringSeconds, HasOrdinaryThumb() ? Thumb::Ordinary : Thumb::Practised);
    co_await PressIfThere(WatchesVideos() && CanPress("Revive offer/Revive") ? "Revive offer/Revive"
                                                                             : "Give up");
    co_await PressIfThere("Run/Continue");
}

Routine FightUntilTheEnd(double seconds, Thumb thumb) {
    for (const double end = Now().realTime + seconds; IsUndecided() && Now().realTime < end;) {
        co_await Fight(static_cast<float>(end - Now().realTime), thumb);
    }
}

// --- On the map ---

InteractiveZoneInstance& GetNextZone() {
    return *GetSpecialOpsMap()->MapZonesInstances[GetSpecialOpsMap()->GiveLastPlayeableZone()];
}

bool IsMapOpen() { return GetSpecialOpsMap() && FindAsset<MainButtonSO>("Ops")->IsOpen(); }

Routine OpenZone(int number) {
    co_await Press("Tabs/Ops");
    co_await RealSeconds(1);
    co_await Press(fmt::format("Special Ops/Zone {}", number));
}

bool WantsLevel() {
    if (!IsMapOpen()) return false;
    const InteractiveZoneInstance& zone = GetNextZone();
    return InteractiveMapsManager::CanEnter(
        *zone.GetModel(), *zone.ZoneLevelsInstances[zone.FindNextPlayableLevel()]->GetModel());
}

// In the first rounds of the campaign, the player is busy enough, unless a boss holds him up.
bool HasTimeForOps() {
    const PlayerGameplayDataInstance& player = *GetPlayerData();
    const GlobalLevelProgression& best = player.maxGlobalLevelProgression;
    return !player.globalLevelProgression.canAdvanceWave || best.currentRound >= firstRoundWithTimeForOps ||
           best.currentLevelDifficulty != player.GetModel()->defaultDifficulty;
}

bool IsSentByMission() {
    const auto* mission = GetCurrentQuestType<GameplayQuestClearSOPSLevelSO>();
    return mission && WantsLevel() && !GetSpecialOpsMap()->FindLevel(mission->sopsLevel)->isCompleted;
}

Routine EnterNextLevel() {
    co_await OpenZone(GetNextZone().GetModel()->zoneIndex);
    co_await Press("Special Ops/Enter");
    co_await WaitFor(FindRun, longestChange);
}

Routine ClaimMilestones() {
    const auto& zones = GetSpecialOps().map->mapZones;
    const auto zone =
        std::ranges::find_if(zones, [](const auto* zone) { return IsBadgeOn("Ops/" + zone->ID); });
    co_await OpenZone((*zone)->zoneIndex);
    for (int milestone = 1; milestone <= milestonesOfAZone; ++milestone)
        co_await PressIfThere(fmt::format("Milestone {}", milestone));
}

// --- For scripts ---

// Selects this level, and marks all levels before it as won, with at least this many stars each.
void OpenLevel(const InteractiveLevelSO* wanted, int stars) {
    auto& data = Shared<HordeDefenseDataSO>();
    for (const auto& zone : GetSpecialOpsMap()->MapZonesInstances) {
        for (const auto& level : zone->ZoneLevelsInstances) {
            data.InteractiveZoneModel = zone->GetModel();
            data.InteractiveLevelModel = level->GetModel();
            if (level->GetModel() == wanted) return;
            level->isCompleted = true;
            level->starsGetted = std::max(level->starsGetted, stars);
        }
    }
}

std::string GoToLevel(const Words& words) {
    const auto* level = FindAsset<InteractiveLevelSO>(words[0]);
    if (!level) return "no such level";
    // A run that is still going on fades out first. No more zombies may appear in it, as they would be those
    // of the new level.
    if (const HordeManager* run = FindRun()) run->GetEnemies().StopHordeEnemies();
    OpenLevel(level, 1);
    AddResource(ResourceAmount(GetChosenZone().energyNeeded));
    InteractiveMapsManager::EnterLevelPressed();
    return PlayFor(longestChange, [] { return CanPress("Run away"); });
}

void GiveRichProgress() {
    const auto levels = AllAssets<InteractiveLevelSO>();
    OpenLevel(levels[std::min<std::size_t>(richLevels, levels.size() - 1)], richStars);
}

// Makes a command that needs a run and a number.
template <class Act>
auto InRun(Act act) {
    return [act](const Words& words) -> std::string {
        const std::optional<double> number = ReadSeconds(words[0]);
        return !FindRun() ? "no run is under way" : number ? act(*number) : "not a number: " + words[0];
    };
}

std::string Steer(double seconds) {
    return Perform(FightUntilTheEnd(seconds, Thumb::Practised), seconds + longestChange);
}

// Plays as most people do, and revives when the soldier or base falls.
Routine PlayUntilTheEnd(double seconds) {
    const double end = Now().realTime + seconds;
    co_await FightUntilTheEnd(seconds, Thumb::Ordinary);
    if (GetRun().GetState() != State::Dying) co_return;
    co_await Press("Revive offer/Revive");
    co_await WaitFor(IsUndecided, longestChange);
    co_await FightUntilTheEnd(end - Now().realTime, Thumb::Ordinary);
}
std::string PlayOrdinarily(double seconds) {
    return Perform(PlayUntilTheEnd(seconds), seconds + longestChange);
}

// Takes cards, but never touches the stick.
Routine StandUntilTheEnd(double seconds) {
    for (const double end = Now().realTime + seconds; IsUndecided() && Now().realTime < end;) {
        if (!GetRun().CanSteer()) co_await Fight(0, Thumb::Practised);
        co_await Frames(2);
    }
}
std::string Stand(double seconds) { return Perform(StandUntilTheEnd(seconds), seconds + longestChange); }

// Plays like a newcomer: takes cards from one place after another, whatever they are, and always revives.
Routine FumbleUntilTheEnd(double seconds) {
    int place = 0;
    for (const double end = Now().realTime + seconds; IsUndecided() && Now().realTime < end;) {
        if (GetRun().CanSteer()) co_await SteerRun(static_cast<float>(end - Now().realTime), Thumb::Clumsy);
        co_await RealSeconds(1);
        co_await PressIfThere(fmt::format("Card {}", ++place % cardsOfADeal + 1));
        if (GetRun().GetState() == State::Dying) co_await Press("Revive offer/Revive");
    }
}
std::string Fumble(double seconds) { return Perform(FumbleUntilTheEnd(seconds), seconds + longestChange); }

std::string Hit(double damage) {
    GetRun().TakeHit(Big(damage));
    return {};
}

std::string Empower(double percent) {
    DecisionManager::GiveDecision({Attack, static_cast<int>(percent)});
    GetRun().AugmentMaxHealBase(Big(percent));
    GetRun().HealBase(Big(percent));
    return {};
}

// Wins all levels of a zone with a player who is much too strong, to test that each of them comes to its end.
std::string WinZone(const Words& words) {
    constexpr double boost = 200000, longestRun = 600;
    const auto* zone = FindAsset<InteractiveZoneSO>(words[0]);
    if (!zone) return "no such zone";
    for (const InteractiveLevelSO* level : zone->zoneLevels) {
        std::string fault = GoToLevel({level->ID});
        if (fault.empty()) fault = Empower(boost) + Steer(longestRun);
        if (fault.empty()) fault = PlayFor(longestChange, [] { return CanPress("Won/Continue"); });
        if (fault.empty()) fault = Perform(Press("Won/Continue"));
        if (fault.empty()) fault = PlayFor(longestChange, [] { return IsScreenOpen("Special Ops"); });
        if (!fault.empty()) return level->ID + ": " + fault;
    }
    return {};
}

// Plays until one of the cards is offered for a video, and takes that one.
Routine PressVideoCard() {
    const DecisionManager& decisions = GetRun().GetDecisions();
    while (IsUndecided()) {
        const auto card = std::ranges::find_if(decisions.deal.cards, &Decision::isAd);
        if (decisions.phase == DecisionManager::Phase::Shown && card != decisions.deal.cards.end()) {
            co_await RealSeconds(0.5f);
            co_await Press(fmt::format("Card {}", card - decisions.deal.cards.begin() + 1));
            co_return;
        }
        co_await Fight(steeringSeconds, Thumb::Practised);
    }
}

template <class Read>
auto OfRun(Read read) {
    return [read]() -> std::optional<Reading> {
        if (!FindRun()) return {};
        return read(GetRun());
    };
}

std::optional<Reading> ReadState() {
    constexpr const char* names[] = {"starting", "running",    "choosing", "dying",
                                     "reviving", "recovering", "defeated", "won"};
    return FindRun() ? names[static_cast<int>(GetRun().GetState())] : "none";
}

std::optional<Reading> ReadZombiesLeft() {
    const auto* enemies = FindRun() ? GetRun().GetEnemies().As<HordeDefenseEnemyManager>() : nullptr;
    if (!enemies) return {};
    return enemies->enemiesWaveToKill;
}

std::optional<Reading> ReadStars(const Words& words) {
    const InteractiveMapInstance* map = GetSpecialOpsMap();
    if (!map) return {};
    if (words.empty()) return map->CountStars();
    const InteractiveLevelInstance* level = map->FindLevel(FindAsset<InteractiveLevelSO>(words[0]));
    if (!level) return {};
    return level->starsGetted;
}

Reading CountWonLevels(const PlayerGameplayDataInstance& player) {
    int count = 0;
    for (const auto& map : player.specialOpsMapsInstancesList) {
        for (const auto& zone : map->MapZonesInstances) {
            for (const auto& level : zone->ZoneLevelsInstances) count += level->isCompleted;
        }
    }
    return count;
}

const RegisteredReading readings[] = {
    {"ops", "the state of the Special Ops run: none, running, choosing, dying, defeated, won ...", ReadState},
    {"opslife", "life of the soldier or base in Special Ops",
     OfRun([](auto& run) { return run.lifeCurrent.ToDouble(); })},
    {"opswave", "wave of the run in Special Ops", OfRun([](auto& run) { return run.GetWave(); })},
    {"opscards", "how many cards were taken in this Special Ops run",
     OfRun([](auto& run) { return run.decisionsTaken; })},
    {"opszombies", "how many zombies are alive in Special Ops",
     OfRun([](auto& run) { return run.GetEnemies().HordeDefenseEnemiesList.size(); })},
    {"opsleft", "how many zombies are left in a defense's wave, counting those yet to come", ReadZombiesLeft},
    {"opsx", "how far to the right of the middle the Special Ops soldier is",
     OfRun([](auto& run) { return PlaceOf(*run.startingCharacter).x; })},
    {"opsattack", "attack of the soldier in Special Ops",
     OfRun([](auto& run) { return run.startingCharacter->damage.ToDouble(); })},
    {"opsstars", "stars of a level of Special Ops: opsstars IM1_Z1_L1", ReadStars},
    {"opswon", "how many levels of Special Ops are won", OfPlayer(CountWonLevels)},
};
const RegisteredCommand commands[] = {
    {"ops IM1_Z1_L6", "enters this Special Ops level, as if all earlier ones were won", GoToLevel},
    {"steer 5m", "plays Special Ops for this long or to the end of the run: holds the stick and takes cards",
     InRun(Steer)},
    {"opsplay 5m", "like `steer`, but as most people play: reacts late, rests at times, and revives",
     InRun(PlayOrdinarily)},
    {"opsstand 5m", "like `steer`, but never touches the stick", InRun(Stand)},
    {"opsfumble 5m", "like `steer`, but as a newcomer plays: late, hesitant, taking any card", InRun(Fumble)},
    {"opszone IM1_Z1", "wins all levels of this Special Ops zone in turn", WinZone},
    {"opsvideocard", "plays on until a card is offered for a video, and presses it",
     [](const Words&) { return FindRun() ? Perform(PressVideoCard()) : "no run is under way"; }},
    {"opshit 30", "takes this much life from the soldier or base", InRun(Hit)},
    {"opsboost 1000", "adds this percentage of attack, and as many points of life", InRun(Empower)},
};
const RegisteredRichShare progress("Special Ops", GiveRichProgress);
const RegisteredHabit habits[] = {
    {"special ops run", RegisteredHabit::reflex, [] { return FindRun() && !IsAdShowing(); }, PlayRun},
    {"special ops", 300, [] { return HasTimeForOps() && WantsLevel(); }, EnterNextLevel},
    {"special ops mission", 120, IsSentByMission, EnterNextLevel},
    {"special ops milestones", 60, [] { return IsMapOpen() && IsBadgeOn("Ops"); }, ClaimMilestones},
};
const RegisteredWayBack waysBack[] = {RegisteredWayBack("Run away"), RegisteredWayBack("Give up"),
                                      RegisteredWayBack("Run/Continue")};

}  // namespace
