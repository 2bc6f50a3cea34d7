#pragma once

#include <string>

#include "visuals/figure_templates.h"

class CharacterUnitSO;
class PlayerAnimationExecutor;
class SkinSO;

// Dresses and arms a soldier in the world who is only shown, and whom no battle drives: a trooper whom a
// skill calls, a model. For menus there is PlayerUIAvatar.
//
//     CharacterDefaultSkinSetter& trooper = AddShownSoldier(pack);
//     trooper.modularSkinSO = look;
//     trooper.SetCharacter("Medium");
//     trooper.Hold(*rifle);
class CharacterDefaultSkinSetter : public Component {
public:
    ModularSkinSO* modularSkinSO = nullptr;
    SkinSO* skinSO = nullptr;  // worn while there is no modular look
    Template muzzleVFX;

    // For this class of weapon, and breathing. A character brings his own look and motions.
    void SetCharacter(const std::string& aimMode, const CharacterUnitSO* characterModel = nullptr);
    // Each takes the place of what he had.
    void Hold(const WeaponDrawingSO& weapon);
    void Wear(const HelmetDrawingSO& helmet);

    void ShootVFX();

    PlayerAnimationExecutor& GetAnimation();
    Ref<Object> muzzle;  // of what he holds

private:
    std::string helmetMode = "Off";
};

CharacterDefaultSkinSetter& AddShownSoldier(Object& parent);
