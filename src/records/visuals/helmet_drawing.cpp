#include "records/visuals/helmet_drawing.h"

#include "engine/content/content.h"

const AssetClasses<HelmetDrawingSO> helmetDrawingClasses;

void HelmetDrawingSO::Fields(FieldList& fields) {
    fields("picture", picture);
    fields("isFullHelmet", isFullHelmet);
}
