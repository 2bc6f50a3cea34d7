#include "widgets/resources_manager.h"

#include <algorithm>
#include <limits>

#include "framework/event_channels.h"
#include "platform/log.h"
#include "records/shared.h"

ResourceInstanceListSO& ResourcesManager::Wallet() { return Shared<ResourceInstanceListSO>(); }

ResourceAmount* ResourcesManager::Find(const ResourceConfigurationSO* kind) {
    ResourceAmount* held = Wallet().Find(kind);
    if (!held) LogError("NO RESOURCE FOUND!");
    return held;
}

void ResourcesManager::AddResource(ResourceConfigurationSO* kind, int amount) {
    if (ResourceAmount* held = Find(kind)) {
        const std::int64_t sum = std::int64_t{held->amountInteger} + amount;
        const std::int64_t least = std::numeric_limits<int>::min();
        held->amountInteger =
            static_cast<int>(std::clamp<std::int64_t>(sum, least, kind->maximumAmountCurrency));
    }
    OnResourceAdded.Raise(kind, {}, amount);
    OnResourcesUpdate.Raise();
}

void ResourcesManager::AddResource(ResourceConfigurationSO* kind, IdleNumber amount) {
    if (ResourceAmount* held = Find(kind)) held->amountIdleNumber = held->amountIdleNumber + amount;
    OnResourceAdded.Raise(kind, amount, 0);
    OnResourcesUpdate.Raise();
}

void ResourcesManager::SubstractResources(ResourceConfigurationSO* kind, int amount) {
    if (ResourceAmount* held = Find(kind)) held->amountInteger -= amount;
    OnResourceSubstracted.Raise(kind, {}, amount);
    OnResourcesUpdate.Raise();
}

void ResourcesManager::SubstractResources(ResourceConfigurationSO* kind, IdleNumber amount) {
    if (ResourceAmount* held = Find(kind)) held->amountIdleNumber = held->amountIdleNumber - amount;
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
