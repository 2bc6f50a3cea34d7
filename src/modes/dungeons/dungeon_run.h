#pragma once

#include "engine/objects/object.h"
#include "records/modes/dungeons.h"
#include "records/player/resources.h"

// One visit to a dungeon. It has one outcome and at most one payment. Whatever happens first decides: the
// time runs out, the soldier dies, the run is won, or the player leaves. The rest is ignored.
class DungeonRun : public Component {
public:
    explicit DungeonRun(const DungeonSO& dungeon) : dungeon(dungeon) {}

    Event<> OnChanged;  // something on the dungeon's screen has changed
    Event<> OnWon;

    const DungeonSO& GetDungeon() const { return dungeon; }
    bool IsFighting() const { return stage == Stage::Fighting; }

    void Start() override;
    // Gives up the fight, which costs nothing. What the run has already earned is paid and shown first.
    void ForceExitDungeon();

protected:
    virtual Routine StartSequence() = 0;
    // Called when the soldier has died or the time is up.
    virtual void EndFight() = 0;

    void StartTimer();
    // `Lose` and `Earn` end the fight. Call them only while it runs.
    void Lose();
    void Earn();

    // Uses up the run's key. Call this in the frame in which the reward is recorded.
    void SubstractKey();
    // Waits until this real time, so that the end of the fight can be seen, unless the player wants to leave.
    Routine WaitForPrize(double prizeAt);
    void Exit();

    // Sends an event such as "DUNGEON:COMPLETE:BossRush_007".
    void Report(std::string_view outcome, int number) const;

private:
    enum class Stage { Fighting, Lost, Paying, Paid };

    Routine Begin();
    void Decide(Stage outcome);

    const DungeonSO& dungeon;
    Stage stage = Stage::Fighting;
    bool isExitWanted = false;
    RoutineHandle fight;
};

// A run of the boss rush or the gold rush: one level, won or lost.
class LevelDungeonRun : public DungeonRun {
public:
    explicit LevelDungeonRun(const LevelDungeonSO& dungeon);

    const int level;  // the level's index, from 0

    ResourceAmount GetReward() const;

protected:
    // Asks the server what the level pays, and writes its answer into the dungeon's table.
    virtual Routine FetchReward() = 0;
    virtual Routine PlayerDeadTransitionSequence() = 0;

    // Pays immediately, and leaves this many real seconds to see the end of the fight.
    void Win(float secondsToPrize);

private:
    void EndFight() final;
    Routine DungeonCompletedSequence(float secondsToPrize);
    Routine LeaveDefeated();
};
