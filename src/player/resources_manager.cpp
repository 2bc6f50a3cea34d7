#include "player/resources_manager.h"

#include <algorithm>
#include <climits>

#include "platform/log.h"
#include "player/persistency_loaded.h"
#include "records/shared.h"

ResourceInstanceListSO& ResourcesManager::Wallet() { return Shared<ResourceInstanceListSO>(); }

void ResourcesManager::AddResource(ResourceConfigurationSO* kind, int amount) {
    Wallet().Add(kind, amount);
    OnResourceAdded.Raise(kind, {}, amount);
    OnResourcesUpdate.Raise();
}

void ResourcesManager::AddResource(ResourceConfigurationSO* kind, IdleNumber amount) {
    Wallet().Add(kind, amount);
    OnResourceAdded.Raise(kind, amount, 0);
    OnResourcesUpdate.Raise();
}

void ResourcesManager::SubstractResources(ResourceConfigurationSO* kind, int amount) {
    if (ResourceAmount* held = Wallet().FindOrComplain(kind)) {
        const std::int64_t left = std::int64_t{held->amountInteger} - amount;
        held->amountInteger = static_cast<int>(std::clamp<std::int64_t>(left, INT_MIN, INT_MAX));
    }
    OnResourceSubstracted.Raise(kind, {}, amount);
    OnResourcesUpdate.Raise();
}

void ResourcesManager::SubstractResources(ResourceConfigurationSO* kind, IdleNumber amount) {
    // Subtract instead of adding the negative amount: spending everything then leaves exactly zero.
    if (ResourceAmount* held = Wallet().FindOrComplain(kind)) {
        held->amountIdleNumber = held->amountIdleNumber - amount;
    }
    OnResourceSubstracted.Raise(kind, amount, 0);
    OnResourcesUpdate.Raise();
}

bool ResourcesManager::PlayerCanAfford(const ResourceConfigurationSO* kind, int price) const {
    const ResourceAmount* held = Wallet().Find(kind);
    return (held ? held->amountInteger : 0) >= price;
}

bool ResourcesManager::PlayerCanAfford(const ResourceConfigurationSO* kind, IdleNumber price) const {
    const ResourceAmount* held = Wallet().Find(kind);
    return ((held ? held->amountIdleNumber : IdleNumber()) - price).value >= 0;
}

void ResourcesManager::ClearResources() {
    for (const auto& held : Wallet().GetItems()) {
        held->amountIdleNumber = {};
        held->amountInteger = 0;
    }
}

void ResourcesManager::Enabled() {
    if (onPersistencyLoaded)
        onPersistencyLoaded->emptyEvent.Add(*this, &ResourcesManager::ForceResourceUpdate);
}
void ResourcesManager::Disabled() {
    if (onPersistencyLoaded)
        onPersistencyLoaded->emptyEvent.Remove(*this, &ResourcesManager::ForceResourceUpdate);
}

ResourcesManager& GetWallet() {
    if (auto* wallet = Singleton<ResourcesManager>::get()) return *wallet;
    LogError("This mode has no ResourcesManager");
    static auto& unheard = *new ResourcesManager;
    return unheard;
}

namespace {

bool IsBig(const ResourceAmount& amount) {
    return amount.GetModel() && amount.GetModel()->resourceType == ResourceDataType::isIdleNumber;
}

}  // namespace

void AddResource(const ResourceAmount& amount) {
    if (IsBig(amount)) return GetWallet().AddResource(amount.GetModel(), amount.amountIdleNumber);
    GetWallet().AddResource(amount.GetModel(), amount.amountInteger);
}

void SubstractResources(const ResourceAmount& amount) {
    if (IsBig(amount)) return GetWallet().SubstractResources(amount.GetModel(), amount.amountIdleNumber);
    GetWallet().SubstractResources(amount.GetModel(), amount.amountInteger);
}

bool PlayerCanAfford(const ResourceAmount& price) {
    if (!price.GetModel()) return false;
    if (IsBig(price)) return GetWallet().PlayerCanAfford(price.GetModel(), price.amountIdleNumber);
    return GetWallet().PlayerCanAfford(price.GetModel(), price.amountInteger);
}

bool TryPay(const ResourceAmount& price) {
    if (!PlayerCanAfford(price)) {
        GetWallet().OnResourceMissing.Raise(price.GetModel());
        return false;
    }
    SubstractResources(price);
    return true;
}

ResourceAmount GetOwned(ResourceConfigurationSO* kind) {
    const ResourceAmount* held = ResourcesManager::Wallet().Find(kind);
    return held ? *held : ResourceAmount(kind, 0);
}
