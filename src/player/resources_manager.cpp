#include "player/resources_manager.h"

#include <algorithm>
#include <climits>

#include "framework/event_channels.h"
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
    // A difference, not a sum with the negative: an exact balance leaves a plain zero.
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
    if (auto* loaded = FindAsset<EmptyEventSO>("onPersistencyLoaded")) {
        loaded->emptyEvent.Add(*this, &ResourcesManager::ForceResourceUpdate);
    }
}
void ResourcesManager::Disabled() {
    if (auto* loaded = FindAsset<EmptyEventSO>("onPersistencyLoaded")) {
        loaded->emptyEvent.Remove(*this, &ResourcesManager::ForceResourceUpdate);
    }
}
