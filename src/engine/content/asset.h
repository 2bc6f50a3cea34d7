#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/objects/tracked.h"

class FieldList;
using ContentComplaint = std::function<void(std::string_view what)>;

// Something that designers write in content/: a piece of gear, a difficulty, a list of tips. It exists for
// the whole run, is compared by its address, and may change while the game runs; its file does not change
// with it.
//
//     // gear.h
//     class GearSO : public Asset {
//     public:
//         float damage = 1;
//         PropertySO* property = nullptr;  // another asset; the file has its ID
//         void Fields(FieldList& fields) override;
//         void Check(const ContentComplaint& complain) const override;
//     };
//
//     // gear.cpp
//     const AssetClasses<GearSO> gearClasses;  // lets content files hold them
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
class Asset : public Tracked {
public:
    std::string ID;  // its name in the file, by which saves and other assets refer to it

    // Names every field once, those of the base class first. Used for loading, checking and writing.
    virtual void Fields(FieldList& /*fields*/) {}
    // Called once all files are read: works out what depends on other fields and other assets.
    virtual void Complete() {}
    // Called last: reports values that fit their type but make no sense.
    virtual void Check(const ContentComplaint& /*complain*/) const {}
};
