#include "specialops/map/map_territory.h"

#include "records/specialops/special_ops.h"

const AssetClasses<MapTerritorySO> territoryClasses;

void MapTerritorySO::Fields(FieldList& fields) {
    FieldScenery::Fields(fields);
    fields("zone", zone);
    fields("picture", picture);
    fields("lockedColor", lockedColor);
    fields("unlockedColor", unlockedColor);
    fields("completedColor", completedColor);
    fields("middle", middle);
    fields("levelPlaces", levelPlaces);
}

void MapTerritorySO::Check(const ContentComplaint& complain) const {
    if (zone && zone->zoneLevels.size() != levelPlaces.size())
        complain("levelPlaces needs one for each of its zone's levels");
}
