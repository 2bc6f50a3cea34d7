#include "records/cards/card_pool.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "engine/content/content.h"
#include "framework/variables_validation_manager.h"
#include "records/characters/gear.h"

namespace {

int TierOf(const ICardModel* model) { return model->rarity->tierRarity; }

}  // namespace

bool CardPool::Holds(const ICardModel& model) const {
    const ICardModel::Facts facts = model.GetCardFacts();
    if (facts.kind != kind || !model.rarity) return false;
    return gearTypes.empty() || std::ranges::any_of(gearTypes, [&](const GearTypeSO* type) {
               return type && type->GearTypeValue == facts.gearTypeValue;
           });
}

CardModels CardPool::GetModels() const {
    CardModels models = AllAssets<ICardModel>();
    std::erase_if(models, [this](const ICardModel* model) { return !Holds(*model); });
    return models;
}

void CardPool::Fields(FieldList& fields) {
    fields("kind", kind);
    fields("gearTypes", gearTypes);
}

CardModels GetCandidates(const CardModels& models, const RaritySO* rarity) {
    if (models.empty()) return {};
    const int wanted = rarity ? rarity->tierRarity : RaritySO::Common;
    const int nearest = TierOf(std::ranges::min(models, {}, [wanted](const ICardModel* model) {
        return std::pair(TierOf(model) > wanted, std::abs(TierOf(model) - wanted));
    }));
    CardModels candidates = models;
    std::erase_if(candidates, [nearest](const ICardModel* model) { return TierOf(model) != nearest; });
    return candidates;
}

std::shared_ptr<ICard> GetRandomObjectOfType(const CardModels& models, const RaritySO* rarity) {
    const CardModels candidates = GetCandidates(models, rarity);
    if (candidates.empty()) return nullptr;
    return candidates[GetRandomIntValue(0, static_cast<int>(candidates.size()) - 1)]->GetNewCard();
}
