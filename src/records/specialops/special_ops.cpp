#include "records/specialops/special_ops.h"

#include "records/new_instances.h"

const AssetClasses<InteractiveLevelSO, InteractiveZoneSO, InteractiveMapSO> specialOpsClasses;

void InteractiveLevelSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("levelIndex", levelIndex);
}

std::shared_ptr<InteractiveZoneInstance> InteractiveZoneSO::GetInstance() {
    auto zone = std::make_shared<InteractiveZoneInstance>();
    zone->ZoneLevelsInstances = GetNewInstances(levels);
    return zone;
}

void InteractiveZoneSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("zoneName", zoneName);
    fields("levels", levels);
}

std::shared_ptr<InteractiveMapInstance> InteractiveMapSO::GetInstance() {
    auto map = std::make_shared<InteractiveMapInstance>();
    map->MapZonesInstances = GetNewInstances(zones);
    return map;
}

void InteractiveMapSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("zones", zones);
}
