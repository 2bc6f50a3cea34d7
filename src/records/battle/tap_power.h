#pragma once

#include "engine/content/prefab.h"
#include "framework/idle_number.h"
#include "records/skills/skills.h"

class TapPowerItemInstance;

// What a tap on the battlefield does.
class TapPowerItemSO : public ModelSO<TapPowerItemInstance> {
public:
    UltimateSkillSO* ultimateSkill = nullptr;  // charged by taps
    std::string ultimateSkillButtonSprite;
    Prefab particlesMaxCharge;
    Color rechargeColor, maxChargeColor;
    Prefab tapProjectile;
    IdleNumber tapAttackMultiplier = {1, 0};  // damage at normal speed, as a multiple of the soldier's attack
    Prefab tapScreenFeedback;

    std::shared_ptr<TapPowerItemInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};

class TapPowerItemInstance : public Instance<TapPowerItemSO> {
public:
    int currentLevelItem = 5;  // the ultimate skill can have this many full charges
    std::shared_ptr<UltimateSkillInstance> ultimateSkillInstance = std::make_shared<UltimateSkillInstance>();
};
