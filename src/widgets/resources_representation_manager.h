#pragma once

#include "engine/interface/label.h"
#include "records/player/resources.h"

// Keeps the purse's counters up to date, with any number of labels for each resource. Rounds the player's
// gold and ore to whole numbers while they are below 1000; all other amounts are only read.
class ResourcesRepresentationManager : public Component {
public:
    ResourceConfigurationSO* goldResource = nullptr;
    ResourceConfigurationSO* gemsResource = nullptr;
    ResourceConfigurationSO* partsResource = nullptr;
    ResourceConfigurationSO* oreResource = nullptr;
    ResourceConfigurationSO* pickaxesResource = nullptr;
    std::vector<Ref<Label>> goldRepresentations, gemsRepresentations, partsRepresentations,
        pickaxesRepresentations, oreRepresentations;

    void UpdateResourcesRepresentations();

    void Wake() override;  // finds the resources that are not set yet
    void Enabled() override { Listen(); }
    void Start() override;
    void Disabled() override;

private:
    void Listen();
};
