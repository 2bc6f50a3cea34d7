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

// He has not even his first gun. A device that lost its preferences, or never came to write them, must not
// take from any other player what he has.
bool HasNothingYet();

// Brings the other scenes of the current mode.
class LoadGameplayScenes : public IPhase {
    Routine PhaseLogicSequence() override;
};

// Gives a new player his first strengths, gear and money, once on each installation.
class InitializeGameplayPhase : public IPhase {
public:
    std::string _alreadyExecutedKey = "IsAlreadyExecuted";

private:
    Routine PhaseLogicSequence() override;
};

// What every way of playing needs to save and to notice when the player or the internet is away; and, for the
// main one, the phases in which it begins.
void BuildSaving(Object& object);
void BuildGameplayStart(Object& object);
