#pragma once

#include "engine/interface/build.h"

// What lies around the island, and over it.

void AddSea(Parent parent);

class MapClouds : public Component {
public:
    void Wake() override;
    // They cover the map again, and drift apart.
    void ResetCloudMovement();

private:
    std::vector<Object*> clouds;
};
MapClouds& AddClouds(Parent parent);
