#pragma once

#include "engine/interface/build.h"

// The sea around the island, and the clouds over it.

void AddSea(Parent parent);

class MapClouds : public Component {
public:
    void Wake() override;
    // Puts the clouds back over the map, and lets them drift apart.
    void ResetCloudMovement();

private:
    std::vector<Object*> clouds;
};
MapClouds& AddClouds(Parent parent);
