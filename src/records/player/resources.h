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

// A kind of thing that the player owns any number of: gold, gems, keys.
class ResourceConfigurationSO : public ModelSO<ResourceAmount> {
public:
    std::string resourceName;
    std::string resourceIcon;   // a picture's name
    PropertyData propertyData;  // tags: lists show the kinds that carry theirs
    Color colorCurrency;
    int maximumAmountCurrency = 999999999;  // of an integer kind; big numbers have no end
    ResourceDataType resourceType = ResourceDataType::isInteger;

    bool IsCompatibleWith(const PropertySO* showInPanel) const {
        return propertyData.HasProperty(showInPanel);
    }

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ResourceModelListSO : public ModelListSO<ResourceConfigurationSO> {
public:
    // By the name that players read; none when no kind has it.
    ResourceConfigurationSO* GetResourceConfiguration(std::string_view resourceName) const;
};

class ResourceConfigurationSOEventSO : public GenericEventSO<ResourceConfigurationSO*> {};

// So much of one kind.
class ResourceAmount : public Instance<ResourceConfigurationSO> {
public:
    IdleNumber amountIdleNumber;
    int amountInteger = 0;

    ResourceAmount() = default;
    ResourceAmount(ResourceConfigurationSO* kind, int amount);  // of any kind
    ResourceAmount(ResourceConfigurationSO* kind, IdleNumber amount)
        : Instance(kind), amountIdleNumber(amount) {}
    explicit ResourceAmount(const Specification& line);

    // The number that counts for this kind: int or IdleNumber. The other one is an error and answers 0.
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

// The wallet: one amount for every kind that the player can own. Spent and filled through ResourcesManager.
class ResourceInstanceListSO : public InstanceListSO<ResourceAmount> {
public:
    // The wallet's own entry, or none.
    ResourceAmount* Find(const ResourceConfigurationSO* kind) const;
    // The same, with an error in the log when the wallet lacks this kind.
    ResourceAmount* FindOrComplain(const ResourceConfigurationSO* kind) const;
    // An integer stops at its kind's maximum.
    void Add(const ResourceConfigurationSO* kind, int amount);
    void Add(const ResourceConfigurationSO* kind, IdleNumber amount);
    void Check(const ContentComplaint& complain) const override;
};
