#include "records/cards/grenade_cards.h"

#include "records/stats/statistics.h"

const AssetClasses<GrenadeSO, GrenadeModelListSO> grenadeCardClasses;

ICardModel::Facts GrenadeSO::GetCardFacts() const {
    Facts facts = {CardKind::Grenade, nameGrenade, grenadeSprite, "", rarity, grade, grenadeFormulaSO};
    if (grenadeType) {
        facts.typeSprite = grenadeType->GearTypeSprite;
        facts.gearTypeValue = grenadeType->GearTypeValue;
    }
    return facts;
}

std::shared_ptr<ICard> GrenadeSO::GetNewCard() { return GetNewInstance(); }

std::shared_ptr<GrenadeInstance> GrenadeSO::GetInstance() {
    auto grenade = std::make_shared<GrenadeInstance>();
    grenade->Level = MakeLevel(levelAttributeSO);
    return grenade;
}

void GrenadeSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("nameGrenade", nameGrenade);
    fields("grenadeSprite", grenadeSprite);
    fields("grenadeSpriteView", grenadeSpriteView);
    fields("grenadeType", grenadeType);
    fields("levelAttributeSO", levelAttributeSO);
    fields("percentageOwnedStatsMultiplier", percentageOwnedStatsMultiplier);
    fields("percentageEquippedStatsMultiplier", percentageEquippedStatsMultiplier);
    fields("itemLevelMultiplierListSO", itemLevelMultiplierListSO);
    fields("rarity", rarity);
    fields("grade", grade);
    fields("grenadeFormulaSO", grenadeFormulaSO);
    fields("explosionParticlesTemplate", explosionParticlesTemplate);
    fields("statsToRise", statsToRise);
}

void GrenadeSO::Check(const ContentComplaint& complain) const {
    if (!grenadeType) complain("has no grenadeType");
}

IdleNumber GrenadeInstance::GetOwnedEffectAmount() const {
    return GrowWithLevel(GetModel()->percentageOwnedStatsMultiplier, GetModel()->itemLevelMultiplierListSO,
                         *Level);
}

IdleNumber GrenadeInstance::GetEquippedEffectAmount() const {
    return GrowWithLevel(GetModel()->percentageEquippedStatsMultiplier, GetModel()->itemLevelMultiplierListSO,
                         *Level);
}
