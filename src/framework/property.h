#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/instance.h"

// Tags that designers hang on resource kinds and other content: a name, a picture, a colour, and a value that
// mostly nobody reads, since having the property at all is what counts.
//
//     if (gold->propertyData.HasProperty(FindAsset<PropertySO>("currency"))) ShowInTopBar(gold);
class PropertyAmount;

class PropertySO : public ModelSO<PropertyAmount> {
public:
    std::string propertyRepresentation;  // its picture
    Color propertyPredominantColor = {0, 0, 0, 0};
    std::string propertyName;
    std::string currentDescription = "PON AQUI UNA EXPLICACIÓN DE LO QUE ES ESTO";

    void Fields(FieldList& fields) override;
};

class PropertyAmount : public Instance<PropertySO> {
public:
    float propertyValue = 0;

    void Fields(FieldList& fields);
};

// The properties of one thing, each at most once.
class PropertyData {
public:
    std::shared_ptr<PropertyAmount> FindProperty(const PropertySO* property) const;  // or none
    bool HasProperty(const PropertySO* property) const { return FindProperty(property) != nullptr; }
    float GetProperty(const PropertySO* property) const;  // 0 when it is absent

    void AddProperty(PropertySO* property, float value);
    void SetProperty(PropertySO* property, float value);
    void SubstractProperty(PropertySO* property, float value);  // does nothing when it is absent
    // Makes all of them present, and changes no value.
    void AddProperties(const std::vector<PropertySO*>& properties);
    void UpgradeAllProperties(int added);

    const std::vector<std::shared_ptr<PropertyAmount>>& GetAllPropertyAmounts() const {
        return propertyAmounts;
    }
    void Clear() { propertyAmounts.clear(); }

    void Fields(FieldList& fields) { fields("propertyAmounts", propertyAmounts); }

private:
    PropertyAmount& FindOrAdd(PropertySO* property);

    std::vector<std::shared_ptr<PropertyAmount>> propertyAmounts;
};

class PropertyListSO : public Asset {
public:
    std::vector<PropertySO*> propertyList;

    void Fields(FieldList& fields) override { fields("propertyList", propertyList); }
};
