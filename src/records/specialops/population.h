#pragma once

#include "framework/serializable_data_asset.h"

class ResourceConfigurationSO;

// What rescued people add to the soldier's attack.
class PopulationBonusDataSO : public SerializableDataAsset {
public:
    ResourceConfigurationSO* populationResourceSO = nullptr;
    std::vector<int> popAmountData;   // people, rising
    std::vector<float> popBonusData;  // percent from that many on

    int FindStep(int people) const;    // -1 below the first amount
    float GetBonus(int people) const;  // 0 below the first amount

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
