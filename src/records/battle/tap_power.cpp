#include "records/battle/tap_power.h"

const AssetClasses<TapPowerItemSO> tapPowerClasses;

std::shared_ptr<TapPowerItemInstance> TapPowerItemSO::GetInstance() {
    auto item = std::make_shared<TapPowerItemInstance>();
    if (ultimateSkill) item->ultimateSkillInstance = ultimateSkill->GetNewInstance();
    return item;
}

void TapPowerItemSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("ultimateSkill", ultimateSkill);
    fields("ultimateSkillButtonSprite", ultimateSkillButtonSprite);
    fields.Optional("particlesMaxCharge", particlesMaxCharge);
    fields("rechargeColor", rechargeColor);
    fields("maxChargeColor", maxChargeColor);
    fields("tapProjectile", tapProjectile);
    fields("tapAttackMultiplier", tapAttackMultiplier);
    fields.Optional("tapScreenFeedback", tapScreenFeedback);
}
