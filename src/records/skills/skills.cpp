#include "records/skills/skills.h"

#include "records/player/unlocking.h"

const AssetClasses<SkillSO, SkillSlotSO, UltimateSkillSO> skillClasses;

ICardModel::Facts SkillSO::GetCardFacts() const {
    return {CardKind::Skill, nameSkill, modularSkillSprite, skillTypeSprite, rarity, grade, skillFormulaSO};
}

std::shared_ptr<ICard> SkillSO::GetNewCard() { return GetNewInstance(); }

std::shared_ptr<SkillInstance> SkillSO::GetInstance() {
    auto skill = std::make_shared<SkillInstance>();
    skill->Level = MakeLevel(levelAttributeSO);
    return skill;
}

void SkillSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("nameSkill", nameSkill);
    fields("modularSkillSprite", modularSkillSprite);
    fields("skillTypeSprite", skillTypeSprite);
    fields("levelAttributeSO", levelAttributeSO);
    fields("percentageOwnedStatsMultiplier", percentageOwnedStatsMultiplier);
    fields("itemLevelMultiplierListSO", itemLevelMultiplierListSO);
    fields("rarity", rarity);
    fields("grade", grade);
    fields("skillFormulaSO", skillFormulaSO);
}

IdleNumber SkillInstance::GetOwnedEffectAmount() const {
    return GrowWithLevel(GetModel()->percentageOwnedStatsMultiplier, GetModel()->itemLevelMultiplierListSO,
                         *Level);
}

void SkillSlotSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("unlockeableSlotSO", unlockeableSlotSO);
}
