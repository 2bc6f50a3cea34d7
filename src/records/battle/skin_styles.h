#pragma once

#include "engine/content/asset.h"

// A style of zombie skins, such as "sewer" or "infernal".
class SkinStyleSO : public Asset {};

struct SkinStyleProbabilityData {
    SkinStyleSO* skinStyleType = nullptr;
    float probablity = 1;

    void Fields(FieldList& fields);
};
