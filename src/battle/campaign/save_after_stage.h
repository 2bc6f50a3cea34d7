#pragma once

#include "engine/objects/object.h"

// A won stage is worth a save of its own.
class SaveAfterStage : public Component {
public:
    void Start() override;

private:
    void SaveSoon();
    Routine TryForceSaveAll();
    RoutineHandle SaveAllCoroutine;
};
