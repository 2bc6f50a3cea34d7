#include "specialops/run/horde_character_unit.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/interface/theme.h"
#include "engine/objects/tween.h"
#include "records/battle/weapons.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/player/player.h"
#include "records/visuals/figure_animations.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_manager.h"
#include "visuals/figure_templates.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"
#include "widgets/sounds.h"

namespace {

constexpr float aimSeconds = 0.2f;                     // between two searches for a target
constexpr float survivalPace = 1.3f;                   // speed of the animations in a survival run
constexpr float ringWidth = 2.9f, shadowWidth = 1.8f;  // world units
constexpr float leastTurn = 0.05f;  // running straight up or down does not turn the soldier
constexpr float hurtSeconds = 0.25f, standingOutSeconds = 2;
constexpr Color hurtTint = Color::Hex(0xFF5A5A);

// A soldier's level, written below his feet.
class LevelText : public Visual {
public:
    explicit LevelText(const Recruit& recruit) : recruit(recruit) { order = draw_order::corpses; }

    void Draw(Painter& painter) override {
        painter.transform = TurnedForPictures(painter.transform);
        painter.Write(fmt::format("Lv {}", recruit.level), {0, 0.72f}, {0.42f, theme::text}, Align::Center);
    }

private:
    const Recruit& recruit;
};

std::shared_ptr<GearInstance> FindOwnedCard(const GearSO* weapon) {
    const auto& owned = GetPlayerData()->gearPlayerConfiguration.instances;
    return *std::ranges::find(owned, weapon, [](const auto& gear) { return gear->GetModel(); });
}

}  // namespace

// --- Setup ---

void HordeCharacterUnit::Setup(const Recruit& who, Role role) {
    recruit = who;
    Object& unit = GetObject();
    if (role == Role::Soldier)
        AddSprite(unit, "horde/ring", {}, ringWidth, draw_order::shadows).color = theme::buy;
    AddGroundShadow(unit, shadowWidth);
    unit.Add<LevelText>(recruit);

    Object& figure = AddSoldierFigure(unit);
    CharacterUnitObject = figure;
    animation = figure.Get<PlayerAnimationExecutor>();
    animation->SetSkeleton(figure.Get<WorldFigure>()->figure, who.character->modularSkinSO,
                           who.character->modularAnimationCharacterSO, FollowGameSpeed::No,
                           isSurvival ? survivalPace : 1);
    if (isSurvival) figure.Get<PlayerAimIK>()->ForceAimingMovement();

    gun = unit.Add<WeaponBehaviourExecutor>();
    gun->playerAnimationExecutor = animation;
    gun->playerWeaponDynamicStabilization = figure.Get<PlayerWeaponDynamicStabilization>();
    TakeUpWeapon(FindOwnedCard(who.weapon));
    StartRoutine(AutoAttack());
}

// Lends the soldier this weapon for the run, at level 1, even if the player owns it at a higher level.
void HordeCharacterUnit::ChangeWeapon(const GearSO& weapon) {
    recruit.weapon = &weapon;
    const std::shared_ptr<GearInstance> lent = FindOwnedCard(&weapon)->GetModel()->GetNewInstance();
    lent->Level->currentLevel = 1;
    TakeUpWeapon(lent);
}

void HordeCharacterUnit::TakeUpWeapon(std::shared_ptr<GearInstance> weapon) {
    weaponEquipped = std::move(weapon);
    gun->ChangeWeapon(recruit.weapon->gearTemplate, *CharacterUnitObject->FindChild("Weapon"));
    Dress();
    RefreshWeaponBehaviourValues();
    gun->RestartExecutor(FollowGameSpeed::No);
}

void HordeCharacterUnit::Dress() {
    gait = Gait::Standing;
    animation->IsRunning = false;
    animation->IsRunningShooting = !isSurvival;
    animation->ResetTo(gun->GetCurrentWeapon()->weaponAnimationSO->animationType, "Off");
    gun->GetCurrentWeapon()->GetObject().SetActive(true);
}

void HordeCharacterUnit::AddLevel(int levels) {
    recruit.level = std::min(recruit.level + levels, highestLevel);
}

void HordeCharacterUnit::RefreshWeaponBehaviourValues() {
    const HordeManager& run = GetRun();
    damage = run.CalculateAttack(
        recruit, countsEquippedEffect ? weaponEquipped->GetEquippedEffectAmount() : IdleNumber());
    gun->RefreshExecutorValues(CharacterUnitObject->Get<PlayerAimIK>(), run.effects.decisionsOwnedASPD,
                               damage, run.effects.decisionsOwnedCritRate, run.effects.decisionsOwnedCritDmg,
                               {}, {}, {});
}

bool HordeCharacterUnit::FollowsAttackSpeed() const {
    return recruit.weapon->GetWeapon()->continuousKind == ContinuousKind::None;
}

// --- Aiming ---

Routine HordeCharacterUnit::AutoAttack() {
    for (;; co_await Seconds(aimSeconds)) Aim();
}

// Aims at the next zombie as soon as the target is dead. Otherwise, a gun that runs hot would stop and cool
// down at every kill.
void HordeCharacterUnit::Update() {
    if (EnemyTarget && EnemyTarget->isInvincible) Aim();
}

void HordeCharacterUnit::Aim() {
    const bool mayShoot = canShot && IsGameRunning();
    EnemyTarget = mayShoot ? GetRun().GetEnemies().FindNearest(PlaceOf(*this), rangeAttack) : nullptr;
    gun->RefreshEnemyTarget(EnemyTarget.Get());
}

const Object* HordeCharacterUnit::GetTargetCenter() const {
    return EnemyTarget ? EnemyTarget->entityCenterPosition.Get() : nullptr;
}

const AnimationConstraintSO* HordeCharacterUnit::GetAnimationConstraint() const {
    return recruit.character->animationConstraintSO;
}

void HordeCharacterUnit::StopAllBehaviours() {
    StopAllRoutines();
    EnemyTarget = nullptr;
    gun->RefreshEnemyTarget(nullptr);
    gun->isEnabled = false;
}

// After a revive, the character's gun also follows double speed.
void HordeCharacterUnit::ContinueAllBehaviours() {
    Dress();
    RefreshWeaponBehaviourValues();
    gun->isEnabled = true;
    gun->RestartExecutor(FollowGameSpeed::Yes);
    StartRoutine(AutoAttack());
}

// --- How he looks ---

void HordeCharacterUnit::ShowMovement(Vec2 way) {
    if (gait == Gait::Posing) return;
    way = DirectionOf(way);
    const float side = EnemyTarget ? PlaceOf(*EnemyTarget).x - PlaceOf(*this).x : way.x;
    float& facing = CharacterUnitObject->scale.x;
    if (std::abs(side) > leastTurn) facing = std::copysign(facing, side);

    const Gait next = way == Vec2{}                 ? Gait::Standing
                      : way.x * facing < -leastTurn ? Gait::Backwards
                                                    : Gait::Forwards;
    if (std::exchange(gait, next) == next) return;
    animation->IsRunningShooting = !isSurvival || next != Gait::Standing;
    if (next == Gait::Standing) return animation->Idle(Force::Yes);
    animation->IsRunning = false;
    animation->CanChangeDirection = true;
    next == Gait::Forwards ? animation->RunAiming() : animation->RunAimingBackwards();
}

void HordeCharacterUnit::DamageColorSequence() {
    WorldFigure& body = *CharacterUnitObject->Get<WorldFigure>();
    tween::Kill(body);
    body.figure.tint = hurtTint;
    tween::To(body, body.figure.tint, Color{}, hurtSeconds);
    // Draws the soldier in front of the crowd that is biting him, so that he stays visible.
    tween::Count(body, 0, 1, standingOutSeconds, [&body](float done) {
        body.order = done < 1 ? draw_order::fallenSoldier : draw_order::units;
    });
}

void HordeCharacterUnit::Fall() {
    if (std::exchange(gait, Gait::Posing) == Gait::Posing) return;
    gun->StopExecutor();
    gun->GetCurrentWeapon()->GetObject().SetActive(false);
    animation->Death();
    PlayOneShotHigh(recruit.character->deadSoundAudioClip);
}

void HordeCharacterUnit::Cheer() {
    StopAllBehaviours();
    gait = Gait::Posing;
    animation->StopAllRoutines();
    animation->ShowOff(0);
}
