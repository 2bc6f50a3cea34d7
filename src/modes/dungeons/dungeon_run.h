#pragma once

#include "engine/objects/object.h"
#include "records/modes/dungeons.h"
#include "records/player/resources.h"

// One visit of a dungeon. It has one outcome and at most one payment, whatever comes together: the first of
// the clock, a death, the win and the exit decides, and the others are not heard.
class DungeonRun : public Component {
public:
    explicit DungeonRun(const DungeonSO& dungeon) : dungeon(dungeon) {}

    Event<> OnChanged;  // something that its screen shows
    Event<> OnWon;

    const DungeonSO& GetDungeon() const { return dungeon; }
    bool IsFighting() const { return stage == Stage::Fighting; }

    void Start() override;
    // Gives the fight up, which costs nothing. What is earned already is paid and shown first.
    void ForceExitDungeon();

protected:
    virtual Routine StartSequence() = 0;
    // The soldier has fallen, or the time is up.
    virtual void EndFight() = 0;

    void StartTimer();
    // Each decides the run, and is for one that is still fought.
    void Lose();
    void Earn();

    // In the frame in which the run's reward is booked.
    void SubstractKey();
    // The field has its moment before all is paid and shown, unless the player wants to go.
    Routine WaitForPrize(double prizeAt);
    void Exit();

    // "DUNGEON:COMPLETE:BossRush_007"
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

    const int level;  // its index

    ResourceAmount GetReward() const;

protected:
    // Asks the server what the level pays, and writes its answer into the dungeon's table.
    virtual Routine FetchReward() = 0;
    virtual Routine PlayerDeadTransitionSequence() = 0;

    // Pays, and shows the prize when the field has had its moment: so many real seconds.
    void Win(float secondsToPrize);

private:
    void EndFight() final;
    Routine DungeonCompletedSequence(float secondsToPrize);
    Routine LeaveDefeated();
};
