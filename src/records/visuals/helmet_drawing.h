#pragma once

#include <string>

#include "engine/content/asset.h"

// What a helmet looks like on a soldier's head.
class HelmetDrawingSO : public Asset {
public:
    std::string picture;        // "helmets/steel"
    bool isFullHelmet = false;  // it hides face and hair

    void Fields(FieldList& fields) override;
};
