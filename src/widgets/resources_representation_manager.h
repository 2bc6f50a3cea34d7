#pragma once

#include "engine/interface/label.h"
#include "records/player/resources.h"

// Keeps the counters of the top bar up to date: any number of labels for each kind. It rounds the player's
// gold and ore to whole numbers, and only reads all else.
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

    void Wake() override;  // takes the kinds from the content where none are set
    void Enabled() override { Listen(); }
    void Start() override;
    void Disabled() override;

private:
    void Listen();
};
