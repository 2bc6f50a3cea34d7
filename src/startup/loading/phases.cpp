#include "startup/loading/phases.h"

void PhaseManager::Start() {
    if (_autoStart) StartPhaseSequence();
}

void PhaseManager::StartPhaseSequence() {
    Setup();
    OnStartPhaseSequence.Raise();
    StartPhase(currentPhaseIndex);
}

void PhaseManager::Setup() {
    gamePhases.clear();
    Collect(GetObject());
}

void PhaseManager::Collect(Object& object) {
    if (!object.IsActive()) return;
    object.VisitOwnComponents([this](Component& component) {
        auto* phase = component.As<IPhase>();
        if (!phase) return;
        gamePhases.push_back(phase);
        phase->OnPhaseEnd.Remove(*this, &PhaseManager::JumpToNextPhase);
        phase->OnPhaseEnd.Add(*this, &PhaseManager::JumpToNextPhase);
    });
    for (Object* child : object.GetChildren()) Collect(*child);
}

void PhaseManager::StartPhase(int phase) {
    if (phase >= static_cast<int>(gamePhases.size())) {
        OnEndPhaseSequence.Raise();
        return;
    }
    _currentPhase = gamePhases[phase];
    if (_currentPhase) _currentPhase->StartPhase();
}

void PhaseManager::JumpToNextPhase() { StartPhase(++currentPhaseIndex); }

void PhaseManager::NextPhase() {
    if (_currentPhase) _currentPhase->GetObject().SetActive(false);
    JumpToNextPhase();
}
