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
    // From now on, shows each change this many seconds late: when the reward's icons reach the counter.
    void SetDelay(float seconds);

    void Wake() override;  // finds the resources that are not set yet
    void Enabled() override { Listen(); }
    void Start() override;
    void Disabled() override;

private:
    void Listen();
    void Show(const std::vector<Ref<Label>>& labels, const std::string& text);

    float delay = 0;
};
