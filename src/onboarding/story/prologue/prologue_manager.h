#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class AudioChannel;
class BattleUnitController;
class CutsceneManager;
class DialoguesManager;
class FadeSystem;
class PrologueScreen;
class PrologueSO;

// The timeline of the prologue: out of the camp, through two waves, then against the bosses. It cannot be
// won, and ends when the soldier falls.
class PrologueManager : public Component {
public:
    explicit PrologueManager(const PrologueSO& prologue) : prologue(prologue) {}

    Ref<PrologueScreen> screen;
    Ref<DialoguesManager> chatter;
    Ref<CutsceneManager> cutscenes;

    Event<> OnFirstDialogueCompleted, OnBossWaveSpawned, PrologueFinished;

    void Wake() override;
    void Start() override;

private:
    Routine StartPrologueSequence();
    Routine LeaveCamp();
    Routine FightWaves();
    Routine FightBosses();
    BattleUnitController& SpawnBoss();
    Routine MeetBoss(Ref<BattleUnitController> boss);

    Routine PlayerDeadTransitionSequence();
    Routine EndTransitionSequence();

    Routine Greet();
    void Say(const std::string& line);
    Routine CloseDialogueWhenTapped();

    const PrologueSO& prologue;
    Ref<FadeSystem> fadeSystem;
    Ref<AudioChannel> audioHeli1, audioTank;
    RoutineHandle timeline, dialogueOpen;
};

// For scenes with a battlefield. Also builds the skill bar and everything else around the fight.
PrologueManager& BuildPrologueManager(const PrologueSO& prologue);
