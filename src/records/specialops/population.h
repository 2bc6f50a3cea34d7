#pragma once

#include "framework/serializable_data_asset.h"

class ResourceConfigurationSO;

// What rescued people add to the soldier's attack.
class PopulationBonusDataSO : public SerializableDataAsset {
public:
    ResourceConfigurationSO* populationResourceSO = nullptr;
    std::vector<int> popAmountData;   // numbers of people, in ascending order
    std::vector<float> popBonusData;  // one bonus for each number above, in percent

    int FindStep(int people) const;    // -1 below the first amount
    float GetBonus(int people) const;  // 0 below the first amount

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
