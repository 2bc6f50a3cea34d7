#pragma once

#include <vector>

#include "engine/objects/object.h"

// Shows one of several pairs of eyes, chosen at random.
class BattleUnitControllerEyesChanger : public Component {
public:
    std::vector<Ref<Object>> eyes;

    void Start() override { SetEyes(); }
    void SetEyes();
};
