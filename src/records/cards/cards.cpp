#include "records/cards/cards.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/content/content.h"

const AssetClasses<RaritySO, RankSO, LevelAttributeSO, CardFormulaSO, ItemLevelMultiplierListSO> cardClasses;

void RaritySO::Fields(FieldList& fields) {
    fields("nameRarity", nameRarity);
    fields("colorRarity", colorRarity);
    fields("raritySprite", raritySprite);
    fields("tierRarity", tierRarity);
    fields("isFuseForbidden", isFuseForbidden);
}

void RankSO::Fields(FieldList& fields) {
    fields("nameRank", nameRank);
    fields("colorRank", colorRank);
    fields("tierRank", tierRank);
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

std::string LevelAttributeInstance::GetLevelString() const { return fmt::format("LV{}", currentLevel); }

std::string LevelAttributeInstance::GetCurrentTargetString() const {
    return fmt::format("{}/{}", currentAmount, targetAmount);
}

std::shared_ptr<LevelAttributeInstance> MakeLevel(LevelAttributeSO* model) {
    if (model) return model->GetNewInstance();
    auto plain = std::make_shared<LevelAttributeInstance>();
    plain->currentLevel = 1;
    return plain;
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

int CardFormulaSO::CheckLevelUp(int level, int cards) const {
    const int needed = CheckNextLevelCards(level);
    return cards >= needed ? needed : 0;
}

void CardFormulaSO::UpgradeCard(LevelAttributeInstance& level) const {
    while (!level.IsMaxLevel()) {
        const int price = CheckLevelUp(level.currentLevel, level.currentAmount);
        if (price <= 0) return;
        level.currentAmount -= price;
        level.targetAmount = CheckNextLevelCards(++level.currentLevel);
    }
}

void CardFormulaSO::Fields(FieldList& fields) { fields("formulaUnits", formulaUnits); }

void CardFormulaSO::Check(const ContentComplaint& complain) const {
    if (formulaUnits.empty() || !std::ranges::all_of(formulaUnits, &CardFormulaUnit::cardsNeeded))
        complain("formulaUnits needs cardsNeeded for each level");
}

void ItemLevelMultiplierListSO::Fields(FieldList& fields) {
    fields("itemLevelMultiplier", itemLevelMultiplier);
    fields("levels", levels);
    fields("growthPerLevel", growthPerLevel);
}

void ItemLevelMultiplierListSO::Complete() {
    for (int level = static_cast<int>(itemLevelMultiplier.size()); level < levels; ++level) {
        itemLevelMultiplier.push_back(static_cast<float>(std::pow(growthPerLevel, level)));
    }
}

IdleNumber ICardModel::GrowWithLevel(IdleNumber percentage, const LevelAttributeInstance& level) const {
    if (!itemLevelMultiplierListSO || itemLevelMultiplierListSO->itemLevelMultiplier.empty())
        return percentage;
    const std::vector<float>& factors = itemLevelMultiplierListSO->itemLevelMultiplier;
    const int entry = std::clamp(level.currentLevel - 1, 0, static_cast<int>(factors.size()) - 1);
    return percentage * IdleNumber::CreateIdleNumberFrom(factors[entry]);
}

void ICardModel::CardFields(FieldList& fields) {
    fields.Optional("rarity", rarity);
    fields("grade", grade);
    fields("percentageOwnedStatsMultiplier", percentageOwnedStatsMultiplier);
    fields.Optional("itemLevelMultiplierListSO", itemLevelMultiplierListSO);
}

IdleNumber ICard::GetOwnedEffectAmount() const {
    return Model()->GrowWithLevel(Model()->percentageOwnedStatsMultiplier, *Level);
}

void ICard::UpgradeCard() {
    if (const CardFormulaSO* formula = CardFormula()) formula->UpgradeCard(*Level);
}

std::shared_ptr<ICard> FindCard(const Cards& cards, const ICardModel* model) {
    const auto found = std::ranges::find(cards, model, &ICard::Model);
    return found == cards.end() ? nullptr : *found;
}

Event<>& OnCardsAdded() {
    static Event<> event;
    return event;
}

Event<>& OnCardsChanged() {
    static Event<> event;
    return event;
}
