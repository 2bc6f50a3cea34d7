#pragma once

#include <memory>

#include "engine/figures/world_figure.h"
#include "framework/idle_number.h"
#include "records/characters/companions.h"

// A companion, who stands beside the soldier and shoots at his own pace. He cannot be hurt, and does not
// shoot while the soldier is down.
class CompanionController : public Component {
public:
    std::shared_ptr<CompanionInstance> companionInstance;
    Ref<WorldFigure> body;
    Ref<Object> muzzle;

    void AssignCompanionInstance(std::shared_ptr<CompanionInstance> companion);
    void ResetAutoAttack();
    Routine AutoAttack();

    void Start() override;
    void Update() override;

private:
    void Fire();

    bool isRunning = false;
};
