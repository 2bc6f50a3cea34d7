#pragma once

#include "engine/figures/figure.h"
#include "engine/objects/object.h"

class EnemySkinSetupExecutor;
class ModularZombieSkinSO;

// Dresses a zombie that is only shown and not controlled by a battle. Can hide it after a while. No feature
// uses this yet: `AddZombiePicture` (figure_templates.h) shows zombies in portraits and menus.
class EnemyDefaultSkinSetter : public Component {
public:
    Ref<EnemySkinSetupExecutor> skinSetupExecutor;  // found on the same object if it is not set
    Ref<Figure> skeleton;
    ModularZombieSkinSO* modularSkinSO = nullptr;
    bool hideAfterTime = false;
    float timeToHide = 0;  // seconds at normal game speed

    void Start() override;

private:
    Routine HideLater();
};
