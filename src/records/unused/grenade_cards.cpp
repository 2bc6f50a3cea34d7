#include "records/unused/grenade_cards.h"

#include "records/cards/card_grades.h"

const AssetClasses<GrenadeSO, GrenadeModelListSO> grenadeCardClasses;

ICardModel::Facts GrenadeSO::GetCardFacts() const {
    if (!grenadeType) return {CardKind::Grenade, nameGrenade, grenadeSprite, "", grenadeFormulaSO};
    return {CardKind::Grenade,           nameGrenade,      grenadeSprite,
            grenadeType->GearTypeSprite, grenadeFormulaSO, grenadeType->GearTypeValue};
}

std::shared_ptr<ICard> GrenadeSO::GetNewCard() { return GetNewInstance(); }

std::shared_ptr<GrenadeInstance> GrenadeSO::GetInstance() {
    auto grenade = std::make_shared<GrenadeInstance>();
    grenade->Level = MakeLevel(levelAttributeSO);
    return grenade;
}

void GrenadeSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    GearCardFields(fields);
    fields("nameGrenade", nameGrenade);
    fields("grenadeSprite", grenadeSprite);
    fields("grenadeSpriteView", grenadeSpriteView);
    fields("grenadeType", grenadeType);
    fields("grenadeFormulaSO", grenadeFormulaSO);
    fields("explosionParticlesTemplate", explosionParticlesTemplate);
}

void GrenadeSO::Check(const ContentComplaint& complain) const { CheckGrade(*this, complain); }

IdleNumber GrenadeInstance::GetEquippedEffectAmount() const {
    return GetModel()->GrowWithLevel(GetModel()->percentageEquippedStatsMultiplier, *Level);
}
