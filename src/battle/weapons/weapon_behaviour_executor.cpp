#include "battle/weapons/weapon_behaviour_executor.h"

#include "battle/spawn_manager.h"
#include "battle/units/battle_unit_controller.h"
#include "battle/weapons/shots.h"
#include "engine/random.h"
#include "platform/log.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "visuals/figure_templates.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"
#include "visuals/show_hide_helmet.h"
#include "widgets/sounds.h"

namespace {

const NamedAsset<WeaponBehaviourTypeSO> linear("linear"), burst("burst"), continuous("continuous");

constexpr float reloadPart = 0.5f;                   // share of the pause between two shots
constexpr float burstAnimationPart = 0.5f;           // share of burst and rest that the animations take
constexpr float caneSeconds = 0.5f;                  // a whole blow; the flash comes half-way
constexpr float raisedCane = 50, loweredCane = -65;  // degrees
constexpr float lostTargetSeconds = 0.05f;           // until a continuous weapon looks for a target again
constexpr float disabledSeconds = 0.3f;              // until a weapon that may not fire checks again
constexpr float overheatSeconds = 1;
constexpr float coldShare = 0.7f, shareOfEachStep = 0.2f;  // parts of the damage: hot weapons hit harder

constexpr std::size_t mostTapBullets = 100;  // with more, the oldest one is removed

constexpr IdleNumber hundred = {100, 0};

float RollHundred() { return RandomFloat(0, 100); }

bool Happens(const std::shared_ptr<StatisticInstance>& chance, float roll) {
    return chance && !chance->locked && chance->CurrentValue.value >= roll;
}

}  // namespace

// --- The weapon in his hands ---

Object& WeaponBehaviourExecutor::ChangeWeapon(const Prefab& weapon, Object& parent) {
    const bool takesCane = TakesWalkingCane();
    isWalkingCaneActivated = takesCane || (walkingCanePrefab && weapon == walkingCanePrefab);
    Object& object = Create("Weapon", &parent, takesCane ? walkingCanePrefab : weapon);

    if (currentWeapon) {
        if (currentContinuousImplementation) currentContinuousImplementation->StopWeapon(EndSound::Heard);
        Destroy(currentWeapon->GetObject());
    }
    currentWeapon = object.Get<WeaponUnitController>();
    muzzleIndex = 0;
    currentStep = 0;
    if (playerWeaponDynamicStabilization && currentWeapon) {
        playerWeaponDynamicStabilization->supportHandTransform_R = currentWeapon->triggerHandTransform;
        playerWeaponDynamicStabilization->SetCurrentWeapon(currentWeapon->supportHandTransform.Get(),
                                                           nullptr);
    }
    SetupWeaponBehaviour();
    OnWeaponChanged.Raise();
    return object;
}

bool WeaponBehaviourExecutor::TakesWalkingCane() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return walkingCanePrefab && player && player->currentPlayerCharacter &&
           SwingsWalkingCane(*player->currentPlayerCharacter->GetModel());
}

void WeaponBehaviourExecutor::RestartExecutor(FollowGameSpeed follow) {
    useTarselTimeScale = follow == FollowGameSpeed::Yes;
    SetupWeaponBehaviour();
}

void WeaponBehaviourExecutor::StopExecutor() {
    behaviourCoroutine.Stop();
    StopCurrentWeapon();
    // A shot that is still charging must not leave the gun of a fallen soldier.
    if (currentContinuousImplementation) currentContinuousImplementation->StopAllRoutines();
}

void WeaponBehaviourExecutor::StopCurrentWeapon() {
    if (currentContinuousImplementation) currentContinuousImplementation->StopWeapon(EndSound::Silent);
}

void WeaponBehaviourExecutor::SetupWeaponBehaviour() {
    StopExecutor();
    currentContinuousImplementation = nullptr;
    if (!currentWeapon) return LogWarning("WEAPON EXECUTOR: CURRENT WEAPON IS NULL!!!");
    const WeaponBehaviourTypeSO* behaviour = currentWeapon->behaviourTypeSO;
    if (behaviour == continuous) {
        currentContinuousImplementation = currentWeapon->GetObject().Get<ContinuousWeaponImplementation>();
        behaviourCoroutine = StartRoutine(FireContinuously());
    } else if (behaviour == linear) {
        behaviourCoroutine = StartRoutine(FireLinear());
    } else if (behaviour == burst) {
        behaviourCoroutine = StartRoutine(FireBursts());
    } else {
        LogWarning("WEAPON EXECUTOR: NO COMPATIBLE WEAPON BEHAVIOUR WITH CURRENT EQUIPPED WEAPON");
    }
}

// --- What the owner sets ---

void WeaponBehaviourExecutor::RefreshEnemyTarget(BattleEntityController* target) {
    enemyTargetUnit = target && !target->isInvincible ? target : nullptr;
    if (!target) StopCurrentWeapon();
}

void WeaponBehaviourExecutor::RefreshExecutorValues(PlayerAimIK* aim, IdleNumber attackSpeed,
                                                    IdleNumber attack, IdleNumber criticalChance,
                                                    IdleNumber criticalDamage,
                                                    std::shared_ptr<StatisticInstance> doubleShot,
                                                    std::shared_ptr<StatisticInstance> tripleShot,
                                                    std::shared_ptr<StatisticInstance> normalEnemyDamage) {
    playerAimIK = aim;
    if (aim && currentWeapon) aim->SetCurrentWeaponAnimation(currentWeapon->weaponAnimationSO);
    attackSpeedValue = attackSpeed;
    attackDamageValue = attack;
    criticalChanceValue = criticalChance;
    criticalDamageValue = criticalDamage;
    doubleShotInstance = std::move(doubleShot);
    tripleShotInstance = std::move(tripleShot);
    normalEnemyDamageInstance = std::move(normalEnemyDamage);
}

float WeaponBehaviourExecutor::AtItsPace(float seconds) const {
    return useTarselTimeScale ? BattleSeconds(seconds) : seconds;
}

float WeaponBehaviourExecutor::GetAttackSpeed() const {
    return attackSpeedValue.value > 0 ? attackSpeedValue.value : 1;
}

// --- Linear: one shot after the other ---

Routine WeaponBehaviourExecutor::FireLinear() {
    Rhythm rhythm;
    while (currentWeapon && currentWeapon->fireRate > 0) {
        if (!IsGameRunning()) co_await Until(IsGameRunning);
        const float period = 1 / currentWeapon->fireRate / GetAttackSpeed();
        if (enemyTargetUnit) {
            currentWeaponTimeScale = period;
            if (currentWeapon->isShellWeaponPart) StartRoutine(Reload(period * reloadPart));
            DoAttack(*enemyTargetUnit);
            if (enemyTargetUnit && enemyTargetUnit->isInvincible) enemyTargetUnit = nullptr;
        } else {
            StopRecoil();
        }
        co_await rhythm.Next(AtItsPace(period));
    }
}

Routine WeaponBehaviourExecutor::Reload(float seconds) {
    co_await Seconds(AtItsPace(seconds));
    ShowLoaded();
}

// --- Burst: some shots, then a rest ---

Routine WeaponBehaviourExecutor::FireBursts() {
    Rhythm rhythm;
    while (currentWeapon && currentWeapon->fireRate > 0) {
        if (!IsGameRunning()) co_await Until(IsGameRunning);
        const float firing = 1 - currentWeapon->burstHoldingTime;
        const float step = firing / currentWeapon->fireRate;
        for (float time = 0; time < firing && enemyTargetUnit; time += step) {
            currentWeaponTimeScale = burstAnimationPart / currentWeapon->fireRate / GetAttackSpeed();
            DoAttack(*enemyTargetUnit);
            co_await rhythm.Next(AtItsPace(step / GetAttackSpeed()));
        }
        StopRecoil();
        co_await rhythm.Next(AtItsPace(currentWeapon->burstHoldingTime / GetAttackSpeed()));
    }
}

// --- Continuous: hotter and hotter, until it must cool down ---

Routine WeaponBehaviourExecutor::FireContinuously() {
    Rhythm rhythm;
    while (currentWeapon && currentContinuousImplementation) {
        if (!IsGameRunning()) co_await Until(IsGameRunning);
        while (enemyTargetUnit) {
            const int steps = currentWeapon->stepAmount;
            if (!isEnabled || enemyTargetUnit->isInvincible) {
                currentContinuousImplementation->StopWeapon(EndSound::Heard);
                co_await rhythm.Next(AtItsPace(disabledSeconds));
            } else if (currentStep < steps - 1) {
                ShowLoaded();
                for (int i = 0; i < currentWeapon->continousImpactsMax && enemyTargetUnit; ++i) {
                    DoContinuousAttack(*enemyTargetUnit);
                    co_await rhythm.Next(AtItsPace(1 / static_cast<float>(steps)));
                }
                if (!enemyTargetUnit) currentContinuousImplementation->StopWeapon(EndSound::Heard);
                ++currentStep;
            } else {
                Overheat();
                co_await rhythm.Next(AtItsPace(overheatSeconds));
            }
            if (enemyTargetUnit && enemyTargetUnit->isInvincible) enemyTargetUnit = nullptr;
        }
        currentContinuousImplementation->StopWeapon(EndSound::Heard);
        currentStep = 0;
        co_await rhythm.Next(AtItsPace(lostTargetSeconds));
    }
}

void WeaponBehaviourExecutor::Overheat() {
    currentContinuousImplementation->OverheatWeapon();
    ShowEmpty();
    LookWhereHeFaces();
    DropShell(currentWeapon->bulletShellPrefab, currentWeapon->shellPoint.Get(), facing);
    currentStep = 0;
}

// --- A shot ---

// Rolls for a critical hit and for more bullets. A triple shot takes precedence over a double one.
WeaponBehaviourExecutor::Shot WeaponBehaviourExecutor::Roll(IdleNumber damage) const {
    const float critical = RollHundred(), twice = RollHundred(), thrice = RollHundred();
    Shot shot{damage, criticalChanceValue.value >= critical};
    if (shot.isCritical) shot.damage = damage * (criticalDamageValue / hundred);
    shot.bullets = Happens(tripleShotInstance, thrice) ? 3 : Happens(doubleShotInstance, twice) ? 2 : 1;
    return shot;
}

void WeaponBehaviourExecutor::DoAttack(BattleEntityController& enemy) {
    if (!isEnabled || enemy.isInvincible) return;
    LookWhereHeFaces();
    if (playerAnimationExecutor) playerAnimationExecutor->Shoot(currentWeaponTimeScale);
    const Shot shot = Roll(attackDamageValue / Big(currentWeapon->fireRate));
    AdvanceMuzzle();
    OnPlayerAttacked.Raise();
    if (isWalkingCaneActivated) {
        StartRoutine(StrikeWithCane(enemy, shot));
        return;
    }
    if (!enemy.IsAlive() || !playerAimIK || !playerAimIK->canShot) return;
    ShowFlashes();
    PlayOneShotWeapons(currentWeapon->muzzleAudioClip);
    ShowEmpty();
    DropShell(currentWeapon->bulletShellPrefab, currentWeapon->shellPoint.Get(), facing);
    Launch(&enemy, shot);
}

// Fires one bullet, even for a double or triple shot: it looks more powerful, and does the damage of all.
void WeaponBehaviourExecutor::Launch(BattleEntityController* enemy, const Shot& shot) {
    if (!currentMuzzlePoint) return;
    if (shot.bullets > 1) enemy = enemyTargetUnit.Get();
    if (shot.bullets > 1 && !enemy) return;
    const auto* spawner = Singleton<SpawnManager>::get();
    auto* bullet = CreateBullet(currentWeapon->bulletAttackPrefab[shot.bullets - 1], *currentMuzzlePoint,
                                spawner ? spawner->allyBulletsTransform.Get() : nullptr);
    if (!bullet) return;
    bullet->OnPlayerBulletHitEnemy.Add(*this, [this] { OnPlayerHittedEnemy.Raise(); });
    bullet->Attack(enemy, shot.damage * Big(static_cast<float>(shot.bullets)), shot.isCritical, bulletSpread);
}

Routine WeaponBehaviourExecutor::StrikeWithCane(Ref<BattleEntityController> enemy, Shot shot) {
    if (!enemy || !playerAimIK || !playerAimIK->canShot) co_return;
    const Ref<Object> cane = currentWeapon->GetObject();
    tween::Rotate(*cane, raisedCane, caneSeconds / 2);
    co_await Seconds(caneSeconds / 2);
    if (!cane) co_return;
    ShowFlashes();
    tween::Rotate(*cane, loweredCane, caneSeconds / 2).SetEase(Ease::InCubic);
    co_await Seconds(caneSeconds / 2);
    if (!cane) co_return;
    tween::Rotate(*cane, 0, caneSeconds / 2);
    if (!behaviourCoroutine.IsRunning()) co_return;  // the soldier has fallen in the meantime
    PlayOneShotWeapons(currentWeapon->muzzleAudioClip);
    Launch(enemy.Get(), shot);
}

void WeaponBehaviourExecutor::DoContinuousAttack(BattleEntityController& enemy) {
    if (!isEnabled || enemy.isInvincible) return;
    // Before every hit: since the last one, the weapon may have lost its target and stopped.
    currentContinuousImplementation->StartWeapon(*playerAnimationExecutor);
    LookWhereHeFaces();
    AdvanceMuzzle();
    const auto steps = static_cast<float>(currentWeapon->stepAmount);
    const auto impacts = static_cast<float>(currentWeapon->continousImpactsMax);
    const float heat = coldShare + shareOfEachStep * static_cast<float>(currentStep);
    const Shot shot = Roll(attackDamageValue * Big(steps / (steps - 1) * heat / impacts));
    OnPlayerAttacked.Raise();
    if (!enemy.IsAlive() || !playerAimIK || !playerAimIK->canShot) {
        // While he turns to a new target, a ray would still end where the last one was.
        return currentContinuousImplementation->HideEffect();
    }
    ShowFlashes();

    const ContinuousImpact impact = {shot.damage, shot.isCritical,    &enemy,
                                     facing,      currentMuzzlePoint, muzzleIndex};
    ContinuousWeaponImplementation& weapon = *currentContinuousImplementation;
    if (shot.bullets == 3) {
        weapon.DealDamageTripleShoot(impact);
    } else if (shot.bullets == 2) {
        weapon.DealDamageDoubleShoot(impact);
    } else {
        weapon.DealDamage(impact);
    }
}

void WeaponBehaviourExecutor::DoAttackFromTap(Vec3 worldPoint, const Template& tapProjectile,
                                              const Template& tapFeedback, IdleNumber tapMultiplier) {
    const Vec3 place = {worldPoint.x, worldPoint.y, GetObject().GetWorldPosition().z};
    auto* bullet = Create(tapProjectile, place).Get<AutoAttackImplementation>();
    if (bullet) bullet->OnPlayerTapBulletHitEnemy.Add(*this, [this] { OnPlayerTapHittedEnemy.Raise(); });
    const bool isCritical = criticalChanceValue.value >= RollHundred();
    // At double speed a boss's time runs out twice as fast, but a finger taps no faster.
    IdleNumber damage = attackDamageValue * tapMultiplier * Big(GetTarselTimeScale());
    if (isCritical) damage = damage * (criticalDamageValue / hundred);
    if (tapFeedback) Create(tapFeedback, place);
    OnPlayerTapAttacked.Raise();
    if (!bullet) return;
    bullet->Attack(enemyTargetUnit.Get(), damage, isCritical);
    tapBullets.push_back(bullet);
    std::erase_if(tapBullets, [](const auto& tapped) { return !tapped; });
    if (tapBullets.size() > mostTapBullets) Destroy(tapBullets.front()->GetObject());
}

// --- How the weapon looks ---

void WeaponBehaviourExecutor::LookWhereHeFaces() {
    const auto* owner = GetObject().Get<BattleEntityController>();
    const Object* character = owner ? owner->CharacterUnitObject.Get() : nullptr;
    if (!character || character->scale.x == 0) return;
    facing = character->scale.x > 0 ? Facing::Right : Facing::Left;
}

// Chooses the muzzle of this shot. The flashes are shown at the next one.
void WeaponBehaviourExecutor::AdvanceMuzzle() {
    const auto& muzzles = currentWeapon->muzzlePointList;
    if (muzzles.empty()) return;
    currentMuzzlePoint = muzzles[muzzleIndex];
    muzzleIndex = (muzzleIndex + 1) % static_cast<int>(muzzles.size());
}

void WeaponBehaviourExecutor::ShowFlashes() const {
    const auto show = [this](const Prefab& flash, const std::vector<Ref<Object>>& points) {
        if (flash && muzzleIndex < static_cast<int>(points.size())) ShowFlash(flash, *points[muzzleIndex]);
    };
    show(currentWeapon->muzzleVFXPrefab, currentWeapon->muzzleVFXPointList);
    show(currentWeapon->muzzleBackVFXPrefab, currentWeapon->muzzleBackVFXPointList);
}

void WeaponBehaviourExecutor::ShowLoaded() const {
    if (!currentWeapon || !currentWeapon->isShellWeaponPart) return;
    for (const auto& part : currentWeapon->weaponList) part->picture = currentWeapon->weaponWithShell;
}
void WeaponBehaviourExecutor::ShowEmpty() const {
    const std::vector<std::string>& pictures = currentWeapon->weaponWithoutShellSprite;
    if (!currentWeapon->isShellWeaponPart || muzzleIndex >= static_cast<int>(pictures.size())) return;
    for (const auto& part : currentWeapon->weaponList) part->picture = pictures[muzzleIndex];
}

void WeaponBehaviourExecutor::StopRecoil() const {
    const auto& parts = currentWeapon->weaponList;
    if (parts.empty()) return;
    const int part = muzzleIndex < static_cast<int>(parts.size()) ? muzzleIndex : 0;
    tween::Kill(parts[part]->GetObject());
    parts[part]->GetObject().angle = 0;
}
