#include "modes/worldboss/world_boss_character.h"

#include <algorithm>

#include "battle/blows.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/content/named_asset.h"
#include "engine/figures/world_figure.h"
#include "engine/random.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/visuals/figure_animations.h"
#include "stats/owned_effects_manager.h"
#include "visuals/figure_templates.h"
#include "visuals/force.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"
#include "widgets/sounds.h"

namespace {

constexpr double attackPerLevel = 0.05;
constexpr int mostLevelsCounted = 200;
constexpr float aimSeconds = 0.2f;

constexpr Vec3 centerPlace = {0, 1.2f}, barPlace = {0, 2.85f}, numbersPlace = {0.5f, 2.4f};
constexpr float hitFlash = 0.8f, hitFlashSeconds = 0.2f, hitKnock = 0.3f, hitKnockSeconds = 0.07f;
constexpr Vec3 fallenPlace = {0.8f, 0};  // moves him so that he lies across his platform
constexpr float fallSeconds = 0.5f;

const NamedAsset<GearTypeSO> weaponGearType("weapon");

}  // namespace

double WorldBossCharacter::GetLevelFactor(int level) {
    return 1 + attackPerLevel * std::clamp(level - 1, 1, mostLevelsCounted);
}

// --- Before the fight ---

void WorldBossCharacter::Setup(const CharacterUnitSO& character, int level, double dmgBonusRole) {
    characterUnitModelSO = &character;
    isInvincible = true;
    damageColor = Color::Hex(0xFF7A6E);
    const auto& totals = *Singleton<OwnedEffectsManager>::get();
    healthInstance.RealValue = healthInstance.CurrentValue =
        totals.CalculateTotalLifeOwnedAndEquippedEffect();
    atkInstance.RealValue =
        totals.CalculateTotalAttackOwnedAndEquippedEffect(true) * Big(GetLevelFactor(level) * dmgBonusRole);
    AddBody();
    TakeUpWeapon();
    playerAnimationExecutor->Idle(Force::Yes);
}

void WorldBossCharacter::AddBody() {
    Object& unit = GetObject();
    unitBody = AddPoint(unit, "Body", {});
    entityCenterPosition = AddPoint(unit, "Center", centerPlace);
    textDamagePosition = AddPoint(unit, "Numbers", numbersPlace);
    healthBar = AddPoint(unit, "Health", barPlace).Add<HealthBars>();
    healthBar->order = draw_order::healthBars;
    healthBar->size = {1.5f, 0.28f};
    HideHealthBar();

    CharacterUnitObject = AddSoldierFigure(*unitBody);
    playerAnimationExecutor = CharacterUnitObject->Get<PlayerAnimationExecutor>();
    playerAnimationExecutor->SetSkeleton(
        CharacterUnitObject->Get<WorldFigure>()->figure, characterUnitModelSO->modularSkinSO,
        characterUnitModelSO->modularAnimationCharacterSO, FollowGameSpeed::No);
}

void WorldBossCharacter::TakeUpWeapon() {
    auto& gun = GetObject().Add<WeaponBehaviourExecutor>();
    weaponBehaviourExecutor = &gun;
    gun.playerAnimationExecutor = playerAnimationExecutor;
    gun.playerWeaponDynamicStabilization = CharacterUnitObject->Get<PlayerWeaponDynamicStabilization>();

    const auto slot =
        GetPlayerData()->gearPlayerConfiguration.GetGearSlotInstanceFilteredByType(weaponGearType);
    const GearSO* weapon = slot && slot->GetWorn() ? slot->GetWorn() : characterUnitModelSO->portraitWeapon;
    gun.ChangeWeapon(weapon->gearTemplate, *CharacterUnitObject->FindChild("Weapon"));
    gun.RefreshExecutorValues(CharacterUnitObject->Get<PlayerAimIK>(), Big(1), atkInstance.RealValue, {}, {},
                              {}, {}, {});
    playerAnimationExecutor->ResetTo(gun.GetCurrentWeapon()->weaponAnimationSO->animationType, "Off");
}

// --- The fight ---

void WorldBossCharacter::StartAttack(BattleEntityController& boss) {
    EnemyTarget = boss;
    isInvincible = false;
    SetNumbersToHealthBar();
    StartRoutine(AutoAttack());
}

Routine WorldBossCharacter::AutoAttack() {
    // Keeps the heroes from all firing in the same frame.
    co_await Seconds(RandomFloat(0, 2 * aimSeconds));
    weaponBehaviourExecutor->RefreshEnemyTarget(EnemyTarget.Get());
    weaponBehaviourExecutor->RestartExecutor(FollowGameSpeed::No);
    while (true) {
        co_await Seconds(aimSeconds);
        weaponBehaviourExecutor->RefreshEnemyTarget(EnemyTarget.Get());
    }
}

void WorldBossCharacter::TakeDamage(IdleNumber damage, bool isCritical) {
    if (isInvincible) return;
    ShowDamage(damage, isCritical);
    CharacterUnitObject->Get<WorldFigure>()->figure.Flash(hitFlash, hitFlashSeconds);
    tween::KillMoves(*unitBody);
    unitBody->position = {};
    IdleNumber& life = healthInstance.CurrentValue;
    life = life - damage;
    if (life.value > 0) {
        tween::MoveLocalX(*unitBody, -hitKnock, hitKnockSeconds).Yoyo(2);
        return SetNumbersToHealthBar();
    }
    life = {};
    isInvincible = true;
    HideHealthBar();
    OnBattleUnitDead.Raise(*this);
    DeathBehaviour();
}

void WorldBossCharacter::DeathBehaviour() {
    StopAllRoutines();
    EnemyTarget = nullptr;
    weaponBehaviourExecutor->StopExecutor();
    weaponBehaviourExecutor->GetCurrentWeapon()->GetObject().SetActive(false);
    PlayOneShotHigh(characterUnitModelSO->deadSoundAudioClip);
    playerAnimationExecutor->Death();
    tween::MoveLocal(*unitBody, fallenPlace, fallSeconds).SetEase(Ease::OutCubic);
    FeelBlow(Blow::Heavy);
}

const Object* WorldBossCharacter::GetTargetCenter() const {
    return EnemyTarget ? EnemyTarget->entityCenterPosition.Get() : nullptr;
}

const AnimationConstraintSO* WorldBossCharacter::GetAnimationConstraint() const {
    return characterUnitModelSO->animationConstraintSO;
}
