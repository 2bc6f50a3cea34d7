#include "records/characters/companions.h"

#include "engine/art_files.h"
#include "engine/content/content.h"
#include "engine/figures/figure_model.h"
#include "records/cards/card_grades.h"
#include "records/player/unlocking.h"

const AssetClasses<CompanionSO, CompanionSlotSO> companionClasses;

ICardModel::Facts CompanionSO::GetCardFacts() const {
    return {CardKind::Companion, companionName, companionSprite, companionTypeSprite, companionFormulaSO};
}

std::shared_ptr<ICard> CompanionSO::GetNewCard() { return GetNewInstance(); }

std::shared_ptr<CompanionInstance> CompanionSO::GetInstance() {
    auto companion = std::make_shared<CompanionInstance>();
    companion->Level = MakeLevel(level);
    return companion;
}

void CompanionSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    CardFields(fields);
    fields("companionName", companionName);
    fields("companionSprite", companionSprite);
    fields("companionTypeSprite", companionTypeSprite);
    fields("level", level);
    fields("companionFormulaSO", companionFormulaSO);
    fields("attackBase", attackBase);
    fields("attackSpeed", attackSpeed);
    fields("companionBehaviour", companionBehaviour);
    fields("basicAttackPrefab", basicAttackPrefab);
    fields("figure", figure);
}

void CompanionSO::Check(const ContentComplaint& complain) const {
    CheckGrade(*this, complain);
    if (IsWholeGame() && HasArt() && !FindFigureModel("companion").FindSkin(figure))
        complain("figure: art/visuals/companion.json has no skin \"" + figure + "\"");
}

void CompanionSlotSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("unlockeableSlotSO", unlockeableSlotSO);
}
