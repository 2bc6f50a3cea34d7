#pragma once

#include "engine/objects/event.h"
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

    // Holds the charge, and tells how many levels there are. None without a player.
    static TapPowerItemInstance* GetItem();
    static const UltimateSkillSO* GetUltimate();  // of that item, or none
    static bool CheckContinueRecharging();        // a level can still be gained
    bool IsInUse() const { return use.IsRunning(); }
    bool CanBeUsed() const;
    // The running strike has taken all there was, and no hit has added anything since.
    bool IsEmptied() const { return IsInUse() && !isCharging; }

    void RechargeUltimateSkill();  // by one hit
    void RechargeFully();
    void UseSkill();

    void Start() override;

private:
    Routine UltimateSkillCooldown();

    Ref<DarkOverlay> darkness;
    RoutineHandle use;
    bool isCharging = false;  // something was added since the last strike began
};
