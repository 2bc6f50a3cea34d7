#include "records/specialops/population.h"

#include <algorithm>

#include "records/player/resources.h"

const AssetClasses<PopulationBonusDataSO> populationClasses;

int PopulationBonusDataSO::FindStep(int people) const {
    return static_cast<int>(std::ranges::upper_bound(popAmountData, people) - popAmountData.begin()) - 1;
}

float PopulationBonusDataSO::GetBonus(int people) const {
    const int step = FindStep(people);
    return step < 0 ? 0 : popBonusData[step];
}

void PopulationBonusDataSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("populationResourceSO", populationResourceSO);
    fields("popAmountData", popAmountData);
    fields("popBonusData", popBonusData);
}

void PopulationBonusDataSO::Check(const ContentComplaint& complain) const {
    if (popAmountData.size() != popBonusData.size())
        complain("popBonusData needs one for each of popAmountData");
    if (!std::ranges::is_sorted(popAmountData)) complain("popAmountData must rise");
}
