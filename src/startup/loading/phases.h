#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// One step in the start of a mode. It does its work in a routine, and calls `EndPhase` when it is done.
class IPhase : public Component {
public:
    Event<> OnPhaseStart, OnPhaseEnd;

    void StartPhase() {
        OnPhaseStart.Raise();
        PhaseLogic();
    }
    void PhaseLogic() { StartRoutine(PhaseLogicSequence()); }
    // Starts the next phase before it returns.
    void EndPhase() { OnPhaseEnd.Raise(); }

protected:
    virtual Routine PhaseLogicSequence() = 0;
};

// Runs the phases on its own object and below it, one after the other.
class PhaseManager : public Component {
public:
    bool _autoStart = true;
    Event<> OnStartPhaseSequence, OnEndPhaseSequence;

    void Start() override;
    void StartPhaseSequence();
    void StartPhase(int phase);
    void JumpToNextPhase();
    void NextPhase();  // like `JumpToNextPhase`, but also switches off the current phase's object
    bool HasEnded() const { return currentPhaseIndex > 0 && currentPhaseIndex >= std::ssize(gamePhases); }

private:
    void Setup();
    void Collect(Object& object);

    int currentPhaseIndex = 0;
    std::vector<Ref<IPhase>> gamePhases;
    Ref<IPhase> _currentPhase;
};
