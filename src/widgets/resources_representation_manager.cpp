#include "widgets/resources_representation_manager.h"

#include "player/resources_manager.h"

namespace {

void Write(const std::vector<Ref<Label>>& labels, const std::string& text) {
    for (const Ref<Label>& label : labels) {
        if (label) label->text = text;
    }
}

Routine WriteAfter(float seconds, std::vector<Ref<Label>> labels, std::string text) {
    co_await Seconds(seconds);
    Write(labels, text);
}

// Also rounds an amount below 1000 in the wallet, so that the player owns exactly what he sees.
std::string ReadRounded(const ResourceConfigurationSO* kind) {
    ResourceAmount* held = ResourcesManager::Wallet().Find(kind);
    if (!held) return "0";
    held->amountIdleNumber = held->amountIdleNumber.ToWhole();
    return held->amountIdleNumber.ToString();
}

std::string ReadInteger(const ResourceConfigurationSO* kind) {
    const ResourceAmount* held = ResourcesManager::Wallet().Find(kind);
    return std::to_string(held ? held->amountInteger : 0);
}

}  // namespace

void ResourcesRepresentationManager::Wake() {
    const std::pair<ResourceConfigurationSO**, const char*> kinds[] = {{&goldResource, "gold"},
                                                                       {&gemsResource, "gems"},
                                                                       {&partsResource, "parts"},
                                                                       {&oreResource, "ore"},
                                                                       {&pickaxesResource, "pickaxes"}};
    for (const auto& [kind, id] : kinds) {
        if (!*kind) *kind = FindAsset<ResourceConfigurationSO>(id);
    }
}

void ResourcesRepresentationManager::Listen() {
    using Self = ResourcesRepresentationManager;
    auto* resources = Singleton<ResourcesManager>::get();
    if (!resources) return;
    resources->OnResourcesUpdate.Remove(*this, &Self::UpdateResourcesRepresentations);
    resources->OnResourcesUpdate.Add(*this, &Self::UpdateResourcesRepresentations);
}

void ResourcesRepresentationManager::Start() {
    Listen();  // the wallet's manager may have woken after this one
    UpdateResourcesRepresentations();
}

void ResourcesRepresentationManager::Disabled() {
    auto* resources = Singleton<ResourcesManager>::get();
    if (resources) resources->OnResourcesUpdate.RemoveAll(*this);
}

void ResourcesRepresentationManager::SetDelay(float seconds) {
    if (std::exchange(delay, seconds) == seconds) return;
    StopAllRoutines();
    UpdateResourcesRepresentations();
}

void ResourcesRepresentationManager::Show(const std::vector<Ref<Label>>& labels, const std::string& text) {
    if (delay <= 0) return Write(labels, text);
    if (!labels.empty()) StartRoutine(WriteAfter(delay, labels, text));
}

void ResourcesRepresentationManager::UpdateResourcesRepresentations() {
    Show(goldRepresentations, ReadRounded(goldResource));
    Show(gemsRepresentations, ReadInteger(gemsResource));
    Show(partsRepresentations, ReadInteger(partsResource));
    Show(pickaxesRepresentations, ReadInteger(pickaxesResource));
    Show(oreRepresentations, ReadRounded(oreResource));
}
