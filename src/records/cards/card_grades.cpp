#include "records/cards/card_grades.h"

#include <fmt/format.h>

#include <typeinfo>

#include "engine/content/content.h"

void CheckGrade(const ICardModel& model, const ContentComplaint& complain) {
    if (!model.rarity) return;
    bool isReached = model.grade == 1;
    for (const auto& asset : AllAssets()) {
        const Asset& any = *asset;
        if (typeid(any) != typeid(model)) continue;  // much faster than casting every asset
        const auto& other = dynamic_cast<const ICardModel&>(any);
        if (&other == &model || other.rarity != model.rarity) continue;
        if (other.GetCardFacts().gearTypeValue != model.GetCardFacts().gearTypeValue) continue;
        if (other.grade == model.grade - 1) isReached = true;
        if (other.grade == model.grade)
            complain(fmt::format("grade {} of this rarity is taken by \"{}\"", model.grade, any.ID));
    }
    if (!isReached)
        complain(fmt::format("grade {} has none before it: grades count from 1 without a gap", model.grade));
}
