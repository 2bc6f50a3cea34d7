#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/instance.h"

// Tags that designers can attach to resource kinds: a name, a picture, a colour and a value. The value is
// rarely used, because what counts is whether the property is there at all. No feature uses these tags yet,
// and no resource kind has any.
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

// The properties of one thing.
class PropertyData {
public:
    std::shared_ptr<PropertyAmount> FindProperty(const PropertySO* property) const;  // or null
    bool HasProperty(const PropertySO* property) const { return FindProperty(property) != nullptr; }
    float GetProperty(const PropertySO* property) const;  // 0 if it is absent

    void AddProperty(PropertySO* property, float value);
    void SetProperty(PropertySO* property, float value);
    void SubstractProperty(PropertySO* property, float value);  // does nothing if it is absent
    // Adds the properties that are missing, with the value 0.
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
