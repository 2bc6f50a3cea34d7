#pragma once

#include "framework/event_channels.h"
#include "framework/idle_number.h"
#include "framework/property.h"
#include "records/new_instances.h"

class ResourceAmount;
class Specification;

// Which of an amount's two numbers counts.
enum class ResourceDataType { isInteger, isIdleNumber };
inline EnumNames NamesOf(ResourceDataType) { return {"isInteger", "isIdleNumber"}; }

// Something that the player can own any number of: gold, gems, keys.
class ResourceConfigurationSO : public ModelSO<ResourceAmount> {
public:
    std::string resourceName;
    std::string resourceIcon;   // a picture's name
    PropertyData propertyData;  // tags, by which a list can choose what it shows
    Color colorCurrency;
    int maximumAmountCurrency = 999999999;  // for integer kinds; big numbers have no maximum
    ResourceDataType resourceType = ResourceDataType::isInteger;

    bool IsCompatibleWith(const PropertySO* showInPanel) const {
        return propertyData.HasProperty(showInPanel);
    }

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ResourceModelListSO : public ModelListSO<ResourceConfigurationSO> {
public:
    // Finds a kind by the name that players see. Returns null if there is none.
    ResourceConfigurationSO* GetResourceConfiguration(std::string_view resourceName) const;
};

class ResourceConfigurationSOEventSO : public GenericEventSO<ResourceConfigurationSO*> {};

// An amount of one kind of resource.
class ResourceAmount : public Instance<ResourceConfigurationSO> {
public:
    IdleNumber amountIdleNumber;
    int amountInteger = 0;

    ResourceAmount() = default;
    ResourceAmount(ResourceConfigurationSO* kind, int amount);  // works for every kind
    ResourceAmount(ResourceConfigurationSO* kind, IdleNumber amount)
        : Instance(kind), amountIdleNumber(amount) {}
    explicit ResourceAmount(const Specification& line);

    // The amount in the type that this kind uses: `int` or `IdleNumber`. Using the other type logs an error
    // and returns 0.
    template <class Number>
    Number GetAmount() const;
    Specification ToSpecification() const;
    std::string ToString() const;  // the number that counts, as players read it

    void Fields(FieldList& fields);
};
template <>
int ResourceAmount::GetAmount<int>() const;
template <>
IdleNumber ResourceAmount::GetAmount<IdleNumber>() const;

// One line of a reward or a price, as designers enter it.
class Specification {
public:
    ResourceConfigurationSO* specificationResource = nullptr;
    IdleNumber specificationNumberIdleNumber;
    int specificationNumberInteger = 0;

    bool IsEmpty() const {
        return !specificationResource && specificationNumberInteger == 0 &&
               specificationNumberIdleNumber.value == 0;
    }
    void Fields(FieldList& fields);
};

// The wallet: one amount for every kind that the player can own. Use ResourcesManager to pay from it or add
// to it.
class ResourceInstanceListSO : public InstanceListSO<ResourceAmount> {
public:
    // The wallet's own entry, or null.
    ResourceAmount* Find(const ResourceConfigurationSO* kind) const;
    // Same as `Find`, but logs an error if the wallet lacks this kind.
    ResourceAmount* FindOrComplain(const ResourceConfigurationSO* kind) const;
    // Integers are capped at the maximum of their kind.
    void Add(const ResourceConfigurationSO* kind, int amount);
    void Add(const ResourceConfigurationSO* kind, IdleNumber amount);
    void Check(const ContentComplaint& complain) const override;
};
