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

// The timeline of the prologue: out of the camp, through two waves, into the bosses. There is no victory; it
// ends when the soldier falls.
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

// For a scene with a battlefield; brings the skill bar and all else that is seen.
PrologueManager& BuildPrologueManager(const PrologueSO& prologue);
