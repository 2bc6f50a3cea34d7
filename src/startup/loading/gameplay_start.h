#pragma once

#include "records/player/resources.h"
#include "startup/loading/phases.h"

class GearSO;

// What a new player owns.
class NewPlayerBelongingsSO : public Asset {
public:
    GearSO* firstEquipableGear = nullptr;
    std::vector<Specification> _initialResources;
    void Fields(FieldList& fields) override;
};

// Returns whether the player owns no gear yet, and has improved no statistic. The preferences alone do not
// prove that a player is new: a device may have lost them or never written them, and nobody may lose progress
// because of that.
bool HasNothingYet();

// Loads the other scenes of the current mode.
class LoadGameplayScenes : public IPhase {
    Routine PhaseLogicSequence() override;
};

// Gives each new player the starting statistics, gear and money, once.
class InitializeGameplayPhase : public IPhase {
public:
    std::string _alreadyExecutedKey = "IsAlreadyExecuted";

private:
    Routine PhaseLogicSequence() override;
};

// `BuildSaving` adds what every mode needs to save, and to notice when the player or the internet is away.
// `BuildGameplayStart` adds the same and, for the main mode, the phases in which it starts.
void BuildSaving(Object& object);
void BuildGameplayStart(Object& object);
