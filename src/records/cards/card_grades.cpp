#include "records/cards/card_grades.h"

#include <fmt/format.h>

#include "engine/content/content.h"

void CheckGrade(const ICardModel& model, const ContentComplaint& complain) {
    if (!model.rarity) return;
    const ICardModel::Facts own = model.GetCardFacts();
    for (const ICardModel* other : AllAssets<ICardModel>()) {
        if (other == &model || other->rarity != model.rarity || other->grade != model.grade) continue;
        const ICardModel::Facts facts = other->GetCardFacts();
        if (facts.kind != own.kind || facts.gearTypeValue != own.gearTypeValue) continue;
        complain(fmt::format("grade {} of this rarity is taken by \"{}\"", model.grade, facts.name));
    }
}
