// The world boss in play scripts.

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/objects/scenes.h"
#include "modes/worldboss/world_boss_manager.h"
#include "records/shared.h"
#include "records/stats/rankings.h"
#include "widgets/badges.h"

namespace {

constexpr float longestChange = 20;

WorldBossManager* Manager() { return Singleton<WorldBossManager>::get(); }

std::optional<Reading> ReadStage() {
    constexpr const char* names[] = {"choosing", "fighting", "paying", "paid"};
    return Manager() ? names[static_cast<int>(Manager()->GetStage())] : "none";
}

std::optional<Reading> CountRefills() {
    if (!Manager() || !Manager()->boss) return {};
    return Manager()->boss->timesDefeated;
}

const RegisteredReading readings[] = {
    {"worldboss", "the state of this try: none, choosing, fighting, paying or paid", ReadStage},
    {"refills", "how often the world boss has lost his whole life in this try", CountRefills},
    {"trophies", "this week's world boss score", [] { return Shared<RankableVariablesSO>().worldBossScore; }},
    {"bossdamage", "this week's best damage to the world boss",
     [] { return Shared<RankableVariablesSO>().worldBossRecordDmg.ToDouble(); }},
};

Routine WalkIn() {
    co_await GoBack();
    co_await Press("Tabs/Camp");
    co_await Press("Camp/World Boss");
    co_await WaitFor([] { return CanPress("Party/Autofill"); }, longestChange);
}

Routine FightToTheEnd() {
    while (Manager()) {
        co_await PressIfThere("Boss fight/Air strike");
        co_await PressIfThere("Retry connection");
        co_await PressIfThere("Boss result/OK");
        co_await Seconds(0.5f);
    }
    co_await WaitFor([] { return IsSceneLoaded("Landing"); }, longestChange);
    co_await Seconds(1);
}

Routine UseTicket() {
    co_await WalkIn();
    co_await Press("Party/Autofill");
    co_await Press("Party/Fight");
    co_await WaitFor([] { return Manager()->GetStage() != WorldBossManager::Stage::Choosing; }, 1);
    co_await FightToTheEnd();
}

const RegisteredHabit habits[] = {
    {"world boss", 300, [] { return IsBadgeOn("Camp/World Boss"); }, UseTicket},
    {"world boss fight", RegisteredHabit::reflex,
     [] { return Manager() && Manager()->GetStage() != WorldBossManager::Stage::Choosing; }, FightToTheEnd},
};

Routine LookIn(int /*visit*/) {
    co_await WalkIn();
    co_await Press("Party/Autofill");
    co_await Press("Party/Close");
    co_await WaitFor([] { return !Manager() && IsSceneLoaded("Landing"); }, longestChange);
    co_await Seconds(1);
}

const RegisteredCommand commands[] = {
    {"giant", "goes to the world boss by touch", [](const Words&) { return Perform(WalkIn()); }},
    {"gianttrips 50", "goes to the world boss and back this many times",
     [](const Words& words) { return PerformOften(words[0], LookIn); }},
};

const RegisteredVisit visits[] = {RegisteredVisit("World Boss"), RegisteredVisit("Boss result")};

}  // namespace
