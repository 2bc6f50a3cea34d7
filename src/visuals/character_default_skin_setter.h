#pragma once

#include <string>

#include "visuals/figure_templates.h"

class CharacterUnitSO;
class PlayerAnimationExecutor;
class SkinSO;

// Dresses and arms a soldier who is only shown in the world and not controlled by a battle, such as a trooper
// that a skill calls. For menus, there is PlayerUIAvatar.
//
//     CharacterDefaultSkinSetter& trooper = AddShownSoldier(pack);
//     trooper.modularSkinSO = look;
//     trooper.SetCharacter("Medium");
//     trooper.Hold(*rifle);
class CharacterDefaultSkinSetter : public Component {
public:
    ModularSkinSO* modularSkinSO = nullptr;
    SkinSO* skinSO = nullptr;  // worn if there is no modular look
    Template muzzleVFX;

    // Dresses the soldier for this class of weapon and plays the idle animation. If a character is given,
    // uses its look and its animations.
    void SetCharacter(const std::string& aimMode, const CharacterUnitSO* characterModel = nullptr);
    // These replace the previous weapon or helmet.
    void Hold(const WeaponDrawingSO& weapon);
    void Wear(const HelmetDrawingSO& helmet);

    void ShootVFX();

    PlayerAnimationExecutor& GetAnimation();
    Ref<Object> muzzle;  // of the weapon

private:
    std::string helmetMode = "Off";
};

CharacterDefaultSkinSetter& AddShownSoldier(Object& parent);
