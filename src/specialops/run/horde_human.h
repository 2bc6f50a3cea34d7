#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class HumanAnimationExecutor;
class HumanUnitSO;
class RescueSign;

// A survivor in either mode. The soldier rescues him by coming close. While zombies that bite are near him,
// his infection grows until he becomes a zombie. Each mode decides how he arrives and where he goes.
class HordeHuman : public Component {
public:
    static constexpr float HumanInfectRate = 0.02f;  // each tenth of a second
    static constexpr float HumanInfectRange = 4, HumanSavingRange = 3.75f;
    static constexpr int rescueHeal = 10;

    const HumanUnitSO* humanUnit = nullptr;
    float HumanInfectAmount = 0;  // up to 1
    Event<> OnHumanSaved, OnHumanTransformed;

    void Start() override;

protected:
    virtual Routine Come() = 0;
    virtual Routine GoToBase() = 0;
    void SetDirection(float side);

    Ref<Object> body;
    Ref<HumanAnimationExecutor> humanAnimationExecutor;

private:
    Routine SaveZoneSequence();
    bool IsBeingInfected() const;
    void Rescue();

    Ref<RescueSign> sign;
    RoutineHandle coming;
};
