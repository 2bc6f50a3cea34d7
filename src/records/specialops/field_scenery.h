#pragma once

#include <string>
#include <vector>

#include "engine/content/content.h"

// A drawing that is repeated at each of its `places`, where its middle touches the ground.
struct FieldProp {
    std::string picture;
    float size = 1;       // relative to the drawing's own size
    Color color;          // tints the drawing
    bool isFlat = false;  // lies on the ground
    Vec2 blocks;          // size of the area behind each place that nobody can walk on
    std::vector<Vec2> places;

    void Fields(FieldList& fields);
};

// The things on a battlefield, with places in world units from its middle.
class FieldScenery : public Asset {
public:
    std::vector<FieldProp> props;

    void Fields(FieldList& fields) override { fields("props", props); }
};

// The battlefield of a survival level. The soldier starts in its middle.
class HordeSurvivalMapData : public FieldScenery {
public:
    Vec2 size;
    std::string fence;  // a picture, repeated along the edge
    std::vector<Vec2> enemySpawnList, civilianSpawnList;
    std::vector<Vec2> gemList;  // gems that lie there from the start, to get the player moving

    Rect GetGround() const { return {size * -0.5f, size}; }
    std::vector<Rect> ListWalls() const;  // what its props block

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
