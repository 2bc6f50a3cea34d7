#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/objects/tracked.h"

class FieldList;

// Something designers author in content/: a gear, a difficulty, a list of tips. Lives for the whole run, is
// compared by identity, and may change while the game runs; changes are never written back to its file.
//
//     // gear.h
//     class GearSO : public Asset {
//     public:
//         float damage = 1;
//         PropertySO* property = nullptr;  // another asset: its ID stands in the file
//         void Fields(FieldList& fields) override;
//         void Check(const ContentComplaint& complain) const override;
//     };
//
//     // gear.cpp
//     const AssetClasses<GearSO> gearClasses;  // from now on content files may hold them
//
//     void GearSO::Fields(FieldList& fields) {
//         fields("damage", damage);
//         fields("property", property);
//     }
//     void GearSO::Check(const ContentComplaint& complain) const {
//         if (damage <= 0) complain("damage must be above 0");
//     }
//
//     // content/gear.json
//     { "GearSO": { "rifle_3": { "damage": 12.5, "property": "ranged" } } }
using ContentComplaint = std::function<void(std::string_view what)>;

class Asset : public Tracked {
public:
    std::string ID;  // the name it has in its file; saves and other assets know it by this text

    // Names every field once, the base class's first: for loading, checking and writing.
    virtual void Fields(FieldList& /*fields*/) {}
    // Fills what follows from other fields and other assets: called once all files are read.
    virtual void Complete() {}
    // Says what no single field can tell: called last.
    virtual void Check(const ContentComplaint& /*complain*/) const {}
};
