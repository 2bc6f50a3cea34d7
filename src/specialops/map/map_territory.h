#pragma once

#include "records/specialops/field_scenery.h"

class InteractiveZoneSO;

// How a zone lies on the island, in the units of its drawing.
class MapTerritorySO : public FieldScenery {
public:
    InteractiveZoneSO* zone = nullptr;
    std::string picture;  // white
    Color lockedColor, unlockedColor, completedColor;
    Vec2 middle;  // where its plate stands, and where the map zooms to
    std::vector<Vec2> levelPlaces;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
