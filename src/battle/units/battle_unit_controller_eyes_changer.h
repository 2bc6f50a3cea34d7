#pragma once

#include <vector>

#include "engine/objects/object.h"

// Shows one of several pairs of eyes, drawn by lot.
class BattleUnitControllerEyesChanger : public Component {
public:
    std::vector<Ref<Object>> eyes;

    void Start() override { SetEyes(); }
    void SetEyes();
};
