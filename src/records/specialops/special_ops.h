#pragma once

#include "framework/date_time.h"
#include "framework/instance.h"

class InteractiveLevelInstance;
class InteractiveMapInstance;
class InteractiveZoneInstance;

// A map of zones of levels, each with its saved record.
class InteractiveLevelSO : public ModelSO<InteractiveLevelInstance> {
public:
    int levelIndex = 1;
    void Fields(FieldList& fields) override;
};
class InteractiveLevelInstance : public Instance<InteractiveLevelSO> {
public:
    bool isCompleted = false;
    int starsGetted = 0;  // 0 to 3
};

class InteractiveZoneSO : public ModelSO<InteractiveZoneInstance> {
public:
    std::string zoneName;
    std::vector<InteractiveLevelSO*> levels;
    std::shared_ptr<InteractiveZoneInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class InteractiveZoneInstance : public Instance<InteractiveZoneSO> {
public:
    std::vector<std::shared_ptr<InteractiveLevelInstance>> ZoneLevelsInstances;
    bool zoneReward1Claimed = false, zoneReward2Claimed = false, zoneReward3Claimed = false;
};

class InteractiveMapSO : public ModelSO<InteractiveMapInstance> {
public:
    std::vector<InteractiveZoneSO*> zones;
    std::shared_ptr<InteractiveMapInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class InteractiveMapInstance : public Instance<InteractiveMapSO> {
public:
    std::vector<std::shared_ptr<InteractiveZoneInstance>> MapZonesInstances;
    bool isLocked = false;
};

// From when energy that grows back is counted.
class EnergyRechargeSO : public SerializableDataAsset {
public:
    DateTime lastUpdateDateTime;
};
