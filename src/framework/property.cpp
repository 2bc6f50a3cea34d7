#include "framework/property.h"

#include <algorithm>

const AssetClasses<PropertySO, PropertyListSO> classes;

void PropertySO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("propertyRepresentation", propertyRepresentation);
    fields("propertyPredominantColor", propertyPredominantColor);
    fields("propertyName", propertyName);
    fields("currentDescription", currentDescription);
}

void PropertyAmount::Fields(FieldList& fields) {
    Instance::Fields(fields);
    fields("propertyValue", propertyValue);
}

// If designers listed a property twice, the last one counts.
std::shared_ptr<PropertyAmount> PropertyData::FindProperty(const PropertySO* property) const {
    const auto found = std::find_if(propertyAmounts.rbegin(), propertyAmounts.rend(),
                                    [&](const auto& amount) { return amount->GetModel() == property; });
    return found == propertyAmounts.rend() ? nullptr : *found;
}

float PropertyData::GetProperty(const PropertySO* property) const {
    const auto amount = FindProperty(property);
    return amount ? amount->propertyValue : 0;
}

PropertyAmount& PropertyData::FindOrAdd(PropertySO* property) {
    if (const auto amount = FindProperty(property)) return *amount;
    return *propertyAmounts.emplace_back(property->GetNewInstance());
}

void PropertyData::AddProperty(PropertySO* property, float value) {
    FindOrAdd(property).propertyValue += value;
}
void PropertyData::SetProperty(PropertySO* property, float value) {
    FindOrAdd(property).propertyValue = value;
}

void PropertyData::SubstractProperty(PropertySO* property, float value) {
    if (const auto amount = FindProperty(property)) amount->propertyValue -= value;
}

void PropertyData::AddProperties(const std::vector<PropertySO*>& properties) {
    for (PropertySO* property : properties) FindOrAdd(property);
}

void PropertyData::UpgradeAllProperties(int added) {
    for (const auto& amount : propertyAmounts) amount->propertyValue += static_cast<float>(added);
}
