#pragma once

#include "framework/instance.h"

class FunelUnitInstance;

// One guided lesson.
class FunelUnitSO : public ModelSO<FunelUnitInstance> {};

class FunelUnitInstance : public Instance<FunelUnitSO> {
public:
    bool funelPassed = false;
};
