#pragma once

#include <string>
#include <vector>

#include "engine/content/content.h"

// Something that is drawn on a field any number of times. All in world units.
struct FieldProp {
    std::string picture;
    float width = 0;      // of the whole drawing; 0: its own
    bool isFlat = false;  // lies on the ground, around its place; others stand on it
    Vec2 blocks;          // the ground that it keeps walkers from, behind its foot; without size: none
    std::vector<Vec2> places;

    void Fields(FieldList& fields);
};

// The ground that a survival level is fought on, around the soldier's first place.
class HordeSurvivalMapData : public Asset {
public:
    Vec2 size;          // within its fence
    std::string fence;  // a picture, repeated along the edge
    std::vector<FieldProp> props;
    std::vector<Vec2> enemySpawnList, civilianSpawnList;
    std::vector<Vec2> gemList;  // lie there from the start

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
