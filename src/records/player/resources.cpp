#include "records/player/resources.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <set>

#include "platform/log.h"

namespace {

const AssetClasses<ResourceConfigurationSO, ResourceConfigurationSOEventSO, ResourceInstanceListSO,
                   ResourceModelListSO>
    resourceClasses;

// Returns whether amounts of this kind are counted as `type`, and logs an error if not.
bool Counts(const ResourceConfigurationSO* kind, ResourceDataType type) {
    if (kind && kind->resourceType == type) return true;
    LogError((kind ? kind->resourceName : "No kind") + ": Not a valid resource configuration!");
    return false;
}

}  // namespace

void ResourceConfigurationSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("resourceName", resourceName);
    fields("resourceIcon", resourceIcon);
    fields("propertyData", propertyData);
    fields("colorCurrency", colorCurrency);
    fields("maximumAmountCurrency", maximumAmountCurrency);
    fields("resourceType", resourceType);
}

void ResourceConfigurationSO::Check(const ContentComplaint& complain) const {
    // The counters on the screen expect these kinds to have these types.
    static const std::map<std::string, ResourceDataType> counters = {
        {"gold", ResourceDataType::isIdleNumber},
        {"ore", ResourceDataType::isIdleNumber},
        {"gems", ResourceDataType::isInteger},
        {"parts", ResourceDataType::isInteger},
        {"pickaxes", ResourceDataType::isInteger}};
    const auto counter = counters.find(ID);
    if (counter != counters.end() && counter->second != resourceType) complain("has the wrong resourceType");
    if (resourceName.empty()) complain("has no resourceName");
    if (resourceIcon.empty()) complain("has no resourceIcon");
    if (maximumAmountCurrency <= 0) complain("maximumAmountCurrency must be above 0");
}

ResourceConfigurationSO* ResourceModelListSO::GetResourceConfiguration(std::string_view resourceName) const {
    const auto found = std::ranges::find(GetItems(), resourceName, &ResourceConfigurationSO::resourceName);
    return found == GetItems().end() ? nullptr : *found;
}

ResourceAmount::ResourceAmount(const Specification& line)
    : Instance(line.specificationResource),
      amountIdleNumber(line.specificationNumberIdleNumber),
      amountInteger(line.specificationNumberInteger) {
    // Designers may fill in either of the two numbers, whatever the kind.
    if (!GetModel()) return;
    if (GetModel()->resourceType == ResourceDataType::isIdleNumber) {
        if (amountIdleNumber.value == 0) amountIdleNumber = Big(amountInteger);
    } else if (amountInteger == 0) {
        const double most = GetModel()->maximumAmountCurrency;
        amountInteger = static_cast<int>(std::min(std::ceil(amountIdleNumber.ToDouble()), most));
    }
}

template <>
int ResourceAmount::GetAmount<int>() const {
    return Counts(GetModel(), ResourceDataType::isInteger) ? amountInteger : 0;
}
template <>
IdleNumber ResourceAmount::GetAmount<IdleNumber>() const {
    return Counts(GetModel(), ResourceDataType::isIdleNumber) ? amountIdleNumber : IdleNumber();
}

Specification ResourceAmount::ToSpecification() const {
    return {GetModel(), amountIdleNumber, amountInteger};
}

std::string ResourceAmount::ToString() const {
    const bool isBig = GetModel() && GetModel()->resourceType == ResourceDataType::isIdleNumber;
    return isBig ? amountIdleNumber.ToString() : std::to_string(amountInteger);
}

void ResourceAmount::Fields(FieldList& fields) {
    Instance::Fields(fields);
    fields("amountIdleNumber", amountIdleNumber);
    fields("amountInteger", amountInteger);
}

void Specification::Fields(FieldList& fields) {
    fields("specificationResource", specificationResource);
    fields("specificationNumberIdleNumber", specificationNumberIdleNumber);
    fields("specificationNumberInteger", specificationNumberInteger);
}

ResourceAmount* ResourceInstanceListSO::Find(const ResourceConfigurationSO* kind) const {
    for (const auto& amount : GetItems()) {
        if (amount->GetModel() == kind) return amount.get();
    }
    return nullptr;
}

ResourceAmount* ResourceInstanceListSO::FindOrComplain(const ResourceConfigurationSO* kind) const {
    ResourceAmount* held = Find(kind);
    if (!held) LogError("NO RESOURCE FOUND!");
    return held;
}

void ResourceInstanceListSO::Add(const ResourceConfigurationSO* kind, int amount) {
    ResourceAmount* held = FindOrComplain(kind);
    if (!held) return;
    const std::int64_t sum = std::int64_t{held->amountInteger} + amount;
    const std::int64_t least = std::numeric_limits<int>::min();
    held->amountInteger = static_cast<int>(std::clamp<std::int64_t>(sum, least, kind->maximumAmountCurrency));
}

void ResourceInstanceListSO::Add(const ResourceConfigurationSO* kind, IdleNumber amount) {
    ResourceAmount* held = FindOrComplain(kind);
    if (held) held->amountIdleNumber = held->amountIdleNumber + amount;
}

void ResourceInstanceListSO::Check(const ContentComplaint& complain) const {
    std::set<const ResourceConfigurationSO*> kinds;
    for (const auto& amount : GetItems()) {
        if (amount->GetModel() && !kinds.insert(amount->GetModel()).second)
            complain("holds " + amount->GetModel()->ID + " twice");
    }
}

ResourceAmount::ResourceAmount(ResourceConfigurationSO* kind, int amount) : Instance(kind) {
    if (kind && kind->resourceType == ResourceDataType::isIdleNumber) {
        amountIdleNumber = Big(amount);
    } else {
        amountInteger = amount;
    }
}
