#include "battle/units/enemy_controller.h"

#include <algorithm>

#include "battle/blows.h"
#include "battle/map/dynamic_map_manager.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/clock.h"
#include "engine/random.h"
#include "records/visuals/skins.h"
#include "stats/owned_effects_manager.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/figure_templates.h"
#include "visuals/force.h"
#include "visuals/unit_avatar.h"
#include "widgets/sounds.h"

namespace {

constexpr float hitShakeSeconds = 0.1f;
constexpr float hitShakeStrength = 0.15f;

constexpr float hitFlash = 0.8f, hitFlashSeconds = 0.13f;
constexpr float hitKnock = 0.3f, hitLean = -10;  // backwards, in world units and degrees
constexpr float hitKnockSeconds = 0.04f, hitReturnSeconds = 0.2f;
constexpr float hitKnockSpeed = 16;  // world units a second at most, if a zombie is hit in mid-leap
// Factors for how strongly a hit shows. Bosses are under fire all the time, and must stay visible.
constexpr float scratchForce = 0.45f, criticalForce = 1.7f, bossForce = 0.55f;

constexpr float ordinaryHeight = 2.65f;  // of a zombie, in world units
constexpr float headHeight = 1.3f;
constexpr float highestBar = 4.05f;       // no health bar is higher above the feet, to leave room for notices
constexpr float belowTheShelf = 2.55f;    // damage numbers start no higher, so that no button hides them
constexpr Vec3 bossNumbers = {2.25f, 1};  // a boss's damage numbers start behind him, clear of his health bar

constexpr IdleNumber scratchShare = {0.25f, 0};  // share of the soldier's attack; most new companions do less

constexpr int mostEndlessBars = 1000;  // one hit empties at most this many health bars

OwnedEffectsManager* Totals() { return Singleton<OwnedEffectsManager>::get(); }

// Returns the height of a figure up to the top of its head, for giants as well as crawling zombies.
float MeasureHeight(Figure& figure) {
    figure.ApplyPose();
    const float size = figure.GetModel().bones.front().rest.scale.y;
    const Vec2 neck = figure.GetBone(std::max(0, figure.GetModel().FindBone("head"))) * Vec2{};
    return neck.y + headHeight * size;
}

const Sound criticalSound("impact_critical");
constexpr double criticalPauseSeconds = 0.3;

// Every critical hit is shown, but not every one is heard: the fast hits of a laser would rattle.
void ShowCriticalHit(const Object& center) {
    Create(Prefab("critical_hit"), center.GetWorldPosition());
    static double heardAt = -criticalPauseSeconds;
    if (std::abs(Now().gameTime - heardAt) < criticalPauseSeconds) return;
    heardAt = Now().gameTime;
    PlayOneShotImpacts(criticalSound);
}

}  // namespace

// --- Set-up ---

void EnemyController::SetupEnemy(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                                 IdleNumber powerDivisor) {
    JoinCampaign(model, position, powerDivisor);
    showLifeText = model.IsBoss && !model.IsGunDropped;
    if (model.IsGunDropped) SetAttack(IdleNumber());
    if (model.IsGunDropped && model.IsBoss) SetHealth({1, 0});
    if (model.IsBoss) SetNumbersToHealthBar();
    StartWalking();
}

void EnemyController::SetupZombieKing(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                                      IdleNumber powerDivisor) {
    JoinCampaign(model, position, powerDivisor);
    if (model.IsBoss) SetNumbersToHealthBar();
    StartRoutine(AppearSoundSequence());
    StartRoutine(AppearAndShowOff());
}

void EnemyController::SetupBlockade(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                                    IdleNumber powerDivisor) {
    JoinCampaign(model, position, powerDivisor);
    showLifeText = true;
    if (model.IsBoss) SetNumbersToHealthBar();
    StartRoutine(AppearSoundSequence());
    PlaceAsBlockade(GetObject());
}

// Takes looks, strength and gold from this stage of the campaign. A blockade has no figure, and so no skin.
void EnemyController::JoinCampaign(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                                   IdleNumber powerDivisor) {
    const GlobalLevelDifficultySO& difficulty = *position.currentLevelDifficulty;
    const int row = position.GetTableRow();
    Become(model);
    if (!model.IsBlockade) WearSkin(GiveRandomEnemySkin(difficulty));
    TakeStrength(difficulty, row, powerDivisor);
    SetGold(difficulty, row);
}

void EnemyController::PlaceAsBlockade(Object& object) {
    ScrollWithGround(object);
    object.scale = {blockadeSize, blockadeSize};
    object.position.y = blockadeY;
}

void EnemyController::SetupSwarmEnemy(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                                      IdleNumber atkPowerMultiplier, IdleNumber hpPowerMultiplier) {
    const GlobalLevelDifficultySO& difficulty = *position.currentLevelDifficulty;
    const int row = position.GetTableRow();
    isSwarmEnemy = true;
    Become(model);
    WearSkin(GiveRandomEnemySkin(difficulty));
    SetAttack(difficulty.bossAtkAmounts[row] * atkPowerMultiplier);
    SetHealth(difficulty.bossLifeAmounts[row] * model.HPMinorMultiplier * hpPowerMultiplier);
    SetGold(difficulty, row);
    if (model.IsBoss) SetNumbersToHealthBar();
    StartRoutine(AppearSoundSequence());
    StartWalking();
}

void EnemyController::SetupBossRushBoss(EnemyUnitModelSO& model, IdleNumber attackValue,
                                        IdleNumber lifeValue) {
    Become(model);
    WearSkin(model.ModularSkinSO.front());
    SetAttack(attackValue);
    SetHealth(lifeValue);
    showLifeText = true;
    SetNumbersToHealthBar();
    StartWalking();
}

void EnemyController::SetupGoldRushBoss(EnemyUnitModelSO& model, IdleNumber lifeValue) {
    Become(model);
    WearSkin(model.ModularSkinSO.front());
    SetAttack(IdleNumber());
    SetHealth(lifeValue);
    showLifeText = true;
    SetNumbersToHealthBar();
    moveCoroutine = StartRoutine(MoveTowardsPlayerAndRunaway());
}

void EnemyController::SetupPrologueEnemy(EnemyUnitModelSO& model, GlobalLevelDifficultySO& levelDifficulty,
                                         int tableRow, IdleNumber powerDivisor, FinalBoss isFinalBoss) {
    Become(model);
    WearSkin(GiveRandomEnemySkin(levelDifficulty));
    TakeStrength(levelDifficulty, tableRow, powerDivisor);
    droppedResourceInstance->amountIdleNumber = levelDifficulty.bossGoldAmounts[tableRow];
    if (model.IsBoss) {
        showLifeText = true;
        SetNumbersToHealthBar();
    }
    StartWalking();
    if (isFinalBoss == FinalBoss::Yes) enemyAnimationExecutor->SetAnimSpeed(0.5f, Force::Yes);
}

void EnemyController::Become(EnemyUnitModelSO& model) {
    enemyModelSO = &model;
    speedEnemy = model.walkingSpeed;
    if (const AllyController* soldier = PlayerBattleManager::GetSoldier()) {
        scratch = soldier->atkInstance.CurrentValue * scratchShare;
    }
    if (model.IsBoss && healthBar) healthBar->ShowAsBoss();
    highestNumbers = belowTheShelf;
    if (model.IsBoss) textDamagePosition->position = bossNumbers;
}

// Each family of zombies has bones of its own, so the figure comes with the skin.
void EnemyController::WearSkin(ModularZombieSkinSO* skin) {
    if (skin->projectileAttack) projectileAttack = skin->projectileAttack;
    Object& figure = AddZombieFigure(*unitBody, skin->figure);
    avatar = figure.Get<UnitAvatar>();
    enemyAnimationExecutor = figure.Get<EnemyAnimationExecutor>();
    enemyAnimationExecutor->SetSkeleton(avatar->SkeletonAnimation()->figure, skin,
                                        enemyModelSO->ModularZombieAnimationSO, {}, FollowGameSpeed::Yes);
    const float height = MeasureHeight(avatar->SkeletonAnimation()->figure);
    float& barHeight = healthBar->GetObject().position.y;
    barHeight = std::min(barHeight + height - ordinaryHeight, highestBar / GetObject().scale.y);
    if (!enemyModelSO->IsBoss) textDamagePosition->position.y *= height / ordinaryHeight;
}

ModularZombieSkinSO* EnemyController::GiveRandomEnemySkin(const GlobalLevelDifficultySO& difficulty) const {
    return ::GiveRandomEnemySkin(*enemyModelSO, difficulty.skinProbabilityData);
}

// The zombies of a wave share the stage's strength. A boss has all of it.
void EnemyController::TakeStrength(const GlobalLevelDifficultySO& difficulty, int row,
                                   IdleNumber powerDivisor) {
    const IdleNumber divisor = enemyModelSO->IsBoss ? IdleNumber{1, 0} : powerDivisor;
    SetAttack(difficulty.bossAtkAmounts[row] / divisor);
    SetHealth(difficulty.bossLifeAmounts[row] * enemyModelSO->HPMinorMultiplier / divisor);
}

void EnemyController::SetAttack(IdleNumber attack) {
    atkInstance.RealValue = atkInstance.CurrentValue = attack;
}

void EnemyController::SetHealth(IdleNumber health) {
    healthInstance.RealValue = healthInstance.CurrentValue = health;
}

// Each zombie pays as much as the stage's boss, however many there are.
void EnemyController::SetGold(const GlobalLevelDifficultySO& difficulty, int row) {
    const IdleNumber gold = difficulty.bossGoldAmounts[row] * difficulty.bossGoldMultiplierDifficulty;
    droppedResourceInstance->amountIdleNumber =
        Totals() ? Totals()->CalculateTotalGoldEarningOwnedAndEquippedEffect(gold) : gold;
}

void EnemyController::StartWalking() {
    moveCoroutine.Stop();
    moveCoroutine = StartRoutine(MoveTowardsPlayerAndAttack());
}

// --- Damage ---

void EnemyController::TakeDamage(IdleNumber damage, bool isCritical) {
    if (isInvincible) return;
    IdleNumber& health = healthInstance.CurrentValue;
    if (health > healthInstance.RealValue) health = healthInstance.RealValue;

    damage = ScaleByBonuses(damage);
    ShowDamage(damage, isCritical);
    if (isCritical) ShowCriticalHit(*entityCenterPosition);
    if (hasInfiniteHealth) totalDamageTaken = totalDamageTaken + damage;
    const bool emptied = (health - damage).value <= 0;
    if (emptied && !hasInfiniteHealth) return Die();
    if (emptied) {
        EmptyEndlessBars(damage);
    } else {
        const float force = isCritical ? criticalForce : damage < scratch ? scratchForce : 1;
        Flinch(enemyModelSO->IsBoss ? force * bossForce : force);
        health = health - damage;
        ShowWear();
        if (healthBar) ShowHealthBar();
    }
    if (healthBar) healthBar->UpdateHealth(health, healthInstance.RealValue, showLifeText);
}

IdleNumber EnemyController::ScaleByBonuses(IdleNumber damage) const {
    if (!Totals()) return damage;
    const IdleNumber hundred(100, 0);
    // Both bonuses are percentages. The one against bosses is added to the damage. The one against other
    // enemies multiplies it, so 100 changes nothing.
    return enemyModelSO->IsBoss ? damage + Totals()->CalculateTotalEnemyBossDamage() * (damage / hundred)
                                : damage * (Totals()->CalculateTotalEnemyNormalDamage() / hundred);
}

void EnemyController::Die() {
    isInvincible = true;  // ignores further hits
    healthInstance.CurrentValue = IdleNumber();
    HideHealthBar();
    DeathBehaviour();
    OnBattleUnitDead.Raise(*this);
}

void EnemyController::EmptyEndlessBars(IdleNumber damage) {
    IdleNumber& health = healthInstance.CurrentValue;
    for (int bars = 0; (damage - health).value > 0 && bars < mostEndlessBars; ++bars) {
        damage = damage - health;
        healthInstance.RealValue = health = healthInstance.RealValue * infiniteLifeFactor;
        atkInstance.RealValue = atkInstance.CurrentValue = atkInstance.RealValue * infiniteAtkFactor;
        ++timesDefeated;
        OnBattleUnitInfiniteHealthDefeated.Raise(totalDamageTaken, timesDefeated);
    }
    health = health - damage;
}

// The enemy is thrown back immediately, but takes a moment to return.
void EnemyController::Flinch(float force) {
    if (!unitBody) return;
    tween::Kill(*unitBody);
    unitBody->scale = scaleOriginal;
    const float way = hitKnock * force - unitBody->position.x;
    const float seconds = std::max(hitKnockSeconds, way / hitKnockSpeed);
    tween::MoveLocalX(*unitBody, hitKnock * force, seconds).OnComplete([this] {
        tween::MoveLocalX(*unitBody, 0, hitReturnSeconds).SetEase(Ease::InOutSine);
    });
    if (avatar) {
        avatar->skeletonAnimation->figure.Flash(std::min(hitFlash * force, 1.0f), hitFlashSeconds);
        if (force >= 1) enemyAnimationExecutor->Wince();
        unitBody->angle = hitLean * force;
        tween::Rotate(*unitBody, 0, hitReturnSeconds).SetDelay(hitKnockSeconds);
    }
    if (hitSplash) Create(hitSplash, entityCenterPosition->GetWorldPosition());
    tween::ShakeScale(*unitBody, hitShakeSeconds, {hitShakeStrength, hitShakeStrength}, 2).OnComplete([this] {
        unitBody->scale = scaleOriginal;
    });
}

// A blockade comes apart piece by piece.
void EnemyController::ShowWear() {
    if (damageStates.empty()) return;
    const auto states = static_cast<int>(damageStates.size());
    const double lost = 1 - (healthInstance.CurrentValue / healthInstance.RealValue).ToDouble();
    const int state = std::clamp(static_cast<int>(lost * states), 0, states - 1);
    if (damageStates[state]->IsActive()) return;
    for (int i = 0; i < states; ++i) damageStates[i]->SetActive(i == state);
    Create(deathParticlesPrefab, entityCenterPosition->GetWorldPosition());
    PlayOneShotMiddle(enemyModelSO->DeathSoundsList.empty() ? nullptr
                                                            : enemyModelSO->DeathSoundsList.front());
    FeelBlow(Blow::Light);
}
