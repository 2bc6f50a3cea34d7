/*
 * Dresses a displayed soldier and puts a weapon and a helmet on it. SetCharacter binds a skin to
 * the figure and resets its animation, Hold and Wear refill the "Weapon" and "Helmet" children,
 * and ShootVFX uses the muzzle that Hold found. The helmet mode is kept between calls, so a later
 * SetCharacter still suits the helmet.
 */
#include "visuals/character_default_skin_setter.h"

#include "records/characters/characters.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"

CharacterDefaultSkinSetter& AddShownSoldier(Object& parent) {
    return AddSoldierFigure(parent).Add<CharacterDefaultSkinSetter>();
}

PlayerAnimationExecutor& CharacterDefaultSkinSetter::GetAnimation() {
    return *GetObject().Get<PlayerAnimationExecutor>();
}

void CharacterDefaultSkinSetter::SetCharacter(const std::string& aimMode,
                                              const CharacterUnitSO* characterModel) {
    // The character's look replaces the stored one and stays for later calls without a character.
    if (characterModel) modularSkinSO = characterModel->modularSkinSO;
    Figure& figure = GetObject().Get<WorldFigure>()->figure;
    if (modularSkinSO) {
        GetAnimation().SetSkeleton(figure, modularSkinSO,
                                   characterModel ? characterModel->modularAnimationCharacterSO : nullptr,
                                   FollowGameSpeed::No);
    } else {
        GetAnimation().SetSkeleton(figure, skinSO);
    }
    GetAnimation().ResetTo(aimMode, helmetMode);
}

void CharacterDefaultSkinSetter::Hold(const WeaponDrawingSO& weapon) {
    Object& hands = *GetObject().FindChild("Weapon");
    // The old weapon has to go first, or both would be in the hands.
    DestroyChildren(hands);
    const WeaponPoints points = FurnishWeapon(Create(weapon.ID, &hands), weapon);
    auto& stabilization = *GetObject().Get<PlayerWeaponDynamicStabilization>();
    stabilization.supportHandTransform_R = points.triggerHand;
    stabilization.SetCurrentWeapon(&points.supportHand, nullptr);
    // The previous muzzle belonged to the weapon that was just destroyed.
    muzzle = points.muzzle;
}

void CharacterDefaultSkinSetter::Wear(const HelmetDrawingSO& helmet) {
    Object& head = *GetObject().FindChild("Helmet");
    DestroyChildren(head);
    FurnishHelmet(Create(helmet.ID, &head), helmet);
    helmetMode = helmet.GetAnimationType();
    // Keeps the current movement and changes only the helmet mode.
    GetAnimation().Dress(GetAnimation().currentMovementType, helmetMode);
}

void CharacterDefaultSkinSetter::ShootVFX() {
    // Does nothing before the first Hold, or if no effect was set.
    if (muzzle && muzzleVFX) Create(muzzleVFX, muzzle->GetWorldPosition(), muzzle.Get());
}
