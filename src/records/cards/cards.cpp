#include "records/cards/cards.h"

#include <algorithm>

const AssetClasses<RaritySO, LevelAttributeSO, CardFormulaSO, ItemLevelMultiplierListSO> cardClasses;

void RaritySO::Fields(FieldList& fields) {
    fields("nameRarity", nameRarity);
    fields("colorRarity", colorRarity);
    fields("raritySprite", raritySprite);
    fields("tierRarity", tierRarity);
}

std::shared_ptr<LevelAttributeInstance> LevelAttributeSO::GetInstance() {
    auto record = std::make_shared<LevelAttributeInstance>();
    record->currentLevel = baseLevel;
    record->targetAmount = targetAmount;
    return record;
}

void LevelAttributeSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("baseLevel", baseLevel);
    fields("targetAmount", targetAmount);
    fields("maxLevel", maxLevel);
    fields("promotesLevelCap", promotesLevelCap);
    fields("promotionTargetAmount", promotionTargetAmount);
    fields("maxPromotionLevel", maxPromotionLevel);
    fields("fuseAmount", fuseAmount);
}

std::shared_ptr<LevelAttributeInstance> MakeLevel(LevelAttributeSO* model) {
    return model ? model->GetNewInstance() : std::make_shared<LevelAttributeInstance>();
}

void CardFormulaUnit::Fields(FieldList& fields) {
    fields("level", level);
    fields("cardsNeeded", cardsNeeded);
}

int CardFormulaSO::CheckNextLevelCards(int level) const {
    int needed = 0;
    for (const CardFormulaUnit& unit : formulaUnits) {
        if (unit.level <= level) needed = unit.cardsNeeded;
    }
    return needed;
}

void CardFormulaSO::Fields(FieldList& fields) { fields("formulaUnits", formulaUnits); }

void ItemLevelMultiplierListSO::Fields(FieldList& fields) {
    fields("itemLevelMultiplier", itemLevelMultiplier);
}

IdleNumber GrowWithLevel(IdleNumber percentage, const ItemLevelMultiplierListSO* growth,
                         const LevelAttributeInstance& level) {
    if (!growth || growth->itemLevelMultiplier.empty()) return percentage;
    const std::vector<float>& factors = growth->itemLevelMultiplier;
    const int entry = std::clamp(level.currentLevel - 1, 0, static_cast<int>(factors.size()) - 1);
    return percentage * IdleNumber::CreateIdleNumberFrom(factors[entry]);
}
