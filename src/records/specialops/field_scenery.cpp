#include "records/specialops/field_scenery.h"

#include <algorithm>

const AssetClasses<FieldScenery, HordeSurvivalMapData> sceneryClasses;

void FieldProp::Fields(FieldList& fields) {
    fields("picture", picture);
    fields("size", size);
    fields("color", color);
    fields("isFlat", isFlat);
    fields("blocks", blocks);
    fields("places", places);
}

std::vector<Rect> HordeSurvivalMapData::ListWalls() const {
    std::vector<Rect> walls;
    for (const FieldProp& prop : props) {
        if (prop.blocks.x <= 0) continue;
        for (const Vec2 foot : prop.places) walls.push_back({foot - Vec2{prop.blocks.x / 2, 0}, prop.blocks});
    }
    return walls;
}

void HordeSurvivalMapData::Fields(FieldList& fields) {
    fields("size", size);
    fields("fence", fence);
    FieldScenery::Fields(fields);
    fields("enemySpawnList", enemySpawnList);
    fields("civilianSpawnList", civilianSpawnList);
    fields("gemList", gemList);
}

void HordeSurvivalMapData::Check(const ContentComplaint& complain) const {
    const auto isInside = [&](Vec2 point) { return GetGround().Contains(point); };
    if (enemySpawnList.size() < 2) complain("enemySpawnList needs two points: a wave comes from two sides");
    if (civilianSpawnList.empty()) complain("civilianSpawnList needs a point");
    if (!std::ranges::all_of(enemySpawnList, isInside) || !std::ranges::all_of(civilianSpawnList, isInside)) {
        complain("enemySpawnList or civilianSpawnList leads beyond the fence");
    }
}
