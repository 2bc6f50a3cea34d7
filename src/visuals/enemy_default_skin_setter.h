#pragma once

#include "engine/figures/figure.h"
#include "engine/objects/object.h"

class EnemySkinSetupExecutor;
class ModularZombieSkinSO;

// Dresses a zombie that stands in a scene by itself, and can hide it after a while.
class EnemyDefaultSkinSetter : public Component {
public:
    Ref<EnemySkinSetupExecutor> skinSetupExecutor;  // found on the same object when nobody sets it
    Ref<Figure> skeleton;
    ModularZombieSkinSO* modularSkinSO = nullptr;
    bool hideAfterTime = false;
    float timeToHide = 0;  // seconds at normal game speed

    void Start() override;

private:
    Routine HideLater();
};
