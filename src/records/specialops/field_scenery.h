#pragma once

#include <string>
#include <vector>

#include "engine/content/content.h"

// One drawing in any number of places; it has its foot in its middle.
struct FieldProp {
    std::string picture;
    float size = 1;       // times its own
    Color color;          // multiplies its own
    bool isFlat = false;  // lies on the ground
    Vec2 blocks;          // the ground that it keeps walkers from, behind its foot; without size: none
    std::vector<Vec2> places;

    void Fields(FieldList& fields);
};

// What stands and lies on a field, in world units around its middle.
class FieldScenery : public Asset {
public:
    std::vector<FieldProp> props;

    void Fields(FieldList& fields) override { fields("props", props); }
};

// The ground that a survival level is fought on. The soldier begins in its middle.
class HordeSurvivalMapData : public FieldScenery {
public:
    Vec2 size;
    std::string fence;  // a picture, repeated along the edge
    std::vector<Vec2> enemySpawnList, civilianSpawnList;
    std::vector<Vec2> gemList;  // they lie there from the start, and invite the first steps

    Rect GetGround() const { return {size * -0.5f, size}; }
    std::vector<Rect> ListWalls() const;  // what its props block

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
