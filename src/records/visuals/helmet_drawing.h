#pragma once

#include <string>

#include "engine/content/asset.h"

// What a helmet looks like on a soldier's head.
class HelmetDrawingSO : public Asset {
public:
    std::string picture;        // "helmets/steel"
    bool isFullHelmet = false;  // hides the face and the hair

    const char* GetAnimationType() const { return isFullHelmet ? "OnFull" : "On"; }
    void Fields(FieldList& fields) override;
};
