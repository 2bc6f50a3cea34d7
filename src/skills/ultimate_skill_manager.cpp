#include "skills/ultimate_skill_manager.h"

#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "records/battle/tap_power.h"
#include "records/player/player.h"
#include "skills/player_skills_gameplay_manager.h"

namespace {

constexpr float darknessDepth = 0.9f;
constexpr float duskSeconds = 1, afterglowSeconds = 1, dawnSeconds = 1.5f;
constexpr float fullCharge = 0.9999f;  // small shares do not add up to exactly 1

const Sound siren("ultimate_siren");

UltimateSkillInstance& GetCharge() { return *UltimateSkillManager::GetItem()->ultimateSkillInstance; }

}  // namespace

void UltimateSkillManager::Start() {
    darkness = GetObject().Add<DarkOverlay>();
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!soldier || !GetUltimate()) return;
    GetCharge().currentChargeUltimateSkill = std::min(1.0f, GetCharge().currentChargeUltimateSkill);
    soldier->WeaponBehaviourExecutor->OnPlayerTapHittedEnemy.Add(
        *this, &UltimateSkillManager::RechargeUltimateSkill);
    OnSkillsReset().Add(*this, &UltimateSkillManager::CallOff);
}

TapPowerItemInstance* UltimateSkillManager::GetItem() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? player->tapPowerItem.get() : nullptr;
}

const UltimateSkillSO* UltimateSkillManager::GetUltimate() {
    const TapPowerItemInstance* item = GetItem();
    return item && item->GetModel() ? item->GetModel()->ultimateSkill : nullptr;
}

// If the player leaves for another mode during the strike, its end does not come.
void UltimateSkillManager::Destroyed() {
    if (isOwed && GetItem()) EmptyCharge();
}

// --- Charging ---

bool UltimateSkillManager::CheckContinueRecharging() {
    return GetUltimate() && GetCharge().rechargeLevel < GetItem()->currentLevelItem;
}

void UltimateSkillManager::RechargeUltimateSkill() {
    if (!CheckContinueRecharging()) return;
    UltimateSkillInstance& charge = GetCharge();
    isCharging = true;
    charge.currentChargeUltimateSkill += GetUltimate()->rechargeAmountByEnemy;
    if (charge.currentChargeUltimateSkill >= fullCharge) {
        ++charge.rechargeLevel;
        charge.currentChargeUltimateSkill = CheckContinueRecharging() ? 0 : 1;
        OnLevelUp.Raise();
    }
    OnChargeChanged.Raise();
}

void UltimateSkillManager::RechargeFully() {
    if (!CheckContinueRecharging()) return;
    GetCharge().rechargeLevel = GetItem()->currentLevelItem - 1;
    GetCharge().currentChargeUltimateSkill = 1;
    RechargeUltimateSkill();
}

// --- The strike ---

bool UltimateSkillManager::CanBeUsed() const {
    return GetUltimate() && GetUltimate()->skill && GetCharge().rechargeLevel > 0 && !IsInUse();
}

void UltimateSkillManager::UseSkill() {
    if (!CanBeUsed()) return;
    isCharging = false;
    use = StartRoutine(UltimateSkillCooldown());
    OnChargeChanged.Raise();
}

// The waits here do not follow the game's speed.
Routine UltimateSkillManager::UltimateSkillCooldown() {
    const UltimateSkillSO& ultimate = *GetUltimate();
    PlayOneShotHigh(siren);
    darkness->FadeTo(darknessDepth, duskSeconds);
    co_await Seconds(duskSeconds);

    Singleton<PlayerSkillsGameplayManager>::get()->ExecuteUltimateSkill(ultimate, GetCharge().rechargeLevel);
    co_await Seconds(ultimate.skill->skillDuration + afterglowSeconds);

    darkness->FadeTo(0, dawnSeconds);
    EmptyCharge();
    OnChargeChanged.Raise();
}

void UltimateSkillManager::SpendCharge() { isOwed = IsInUse(); }

// The plane leaves the field with all other skills, for example because a boss appears.
void UltimateSkillManager::CallOff(Cooldowns /*cooldowns*/) {
    if (!IsInUse() || isOwed) return;
    use.Stop();
    darkness->FadeTo(0, dawnSeconds);
    OnChargeChanged.Raise();
}

void UltimateSkillManager::EmptyCharge() {
    isOwed = false;
    GetCharge().rechargeLevel = 0;
    GetCharge().currentChargeUltimateSkill = 0;
}
