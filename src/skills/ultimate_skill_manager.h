#pragma once

#include "battle/battle_events.h"
#include "engine/objects/object.h"

class DarkOverlay;
class TapPowerItemInstance;
class UltimateSkillSO;

// The big skill in the middle of the bar. Taps that hit charge it level by level; a press spends all levels
// on one strike, while the street goes dark.
class UltimateSkillManager : public Component {
public:
    Event<> OnChargeChanged;
    Event<> OnLevelUp;

    // Returns the item that holds the charge and the number of levels, or null without a player.
    static TapPowerItemInstance* GetItem();
    static const UltimateSkillSO* GetUltimate();  // the item's skill, or null
    static bool CheckContinueRecharging();        // whether another level can be gained
    bool IsInUse() const { return use.IsRunning(); }
    bool CanBeUsed() const;
    // Whether to show an empty charge: a strike is using it up, and no hit has added any since the strike
    // began.
    bool IsEmptied() const { return IsInUse() && !isCharging; }

    void RechargeUltimateSkill();  // adds the charge of one hit
    void RechargeFully();
    void UseSkill();
    void SpendCharge();  // called when the strike hits; if it is called off before that, it costs nothing

    void Start() override;
    void Destroyed() override;

private:
    Routine UltimateSkillCooldown();
    void CallOff(Cooldowns cooldowns);
    void EmptyCharge();

    Ref<DarkOverlay> darkness;
    RoutineHandle use;
    bool isCharging = false;  // charge was added since the last strike began
    bool isOwed = false;      // the strike has hit, and its charge is not yet taken
};
