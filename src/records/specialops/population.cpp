#include "records/specialops/population.h"

#include <algorithm>

#include "records/player/resources.h"

const AssetClasses<PopulationBonusDataSO> populationClasses;

float PopulationBonusDataSO::GetBonus(int people) const {
    float bonus = 0;
    for (std::size_t i = 0; i < popAmountData.size(); ++i) {
        if (people >= popAmountData[i]) bonus = popBonusData[i];
    }
    return bonus;
}

void PopulationBonusDataSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("populationResourceSO", populationResourceSO);
    fields("popAmountData", popAmountData);
    fields("popBonusData", popBonusData);
}

void PopulationBonusDataSO::Check(const ContentComplaint& complain) const {
    if (popAmountData.size() != popBonusData.size()) complain("needs a bonus for each amount of people");
    if (!std::ranges::is_sorted(popAmountData)) complain("popAmountData must rise");
}
