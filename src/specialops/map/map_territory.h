#pragma once

#include "records/specialops/field_scenery.h"

class InteractiveZoneSO;

// The land of a zone on the island, in the units of the island's drawing.
class MapTerritorySO : public FieldScenery {
public:
    InteractiveZoneSO* zone = nullptr;
    std::string picture;  // drawn in white, to be tinted
    Color lockedColor, unlockedColor, completedColor;
    Vec2 middle;  // where its plate is, and where the map zooms to
    std::vector<Vec2> levelPlaces;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
