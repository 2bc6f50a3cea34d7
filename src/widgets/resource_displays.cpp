#include "widgets/resource_displays.h"

#include <cmath>

#include "engine/drawing/floating_text.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "widgets/resources_manager.h"

namespace {

constexpr int flyingResourcesSortOrder = 1001;

void Write(const std::vector<Ref<Label>>& labels, const std::string& text) {
    for (const Ref<Label>& label : labels) {
        if (label) label->text = text;
    }
}

std::string RoundedText(const ResourceAmount& amount) {
    ResourceAmount whole = amount;
    if (whole.amountIdleNumber.exponent == 0) {
        whole.amountIdleNumber.value = std::nearbyint(whole.amountIdleNumber.value);
    }
    return whole.ToString();
}

// Whole numbers only, halves to the even neighbour; the wallet keeps what the player sees.
std::string ReadRounded(const ResourceConfigurationSO* kind) {
    ResourceAmount* held = ResourcesManager::Wallet().Find(kind);
    if (!held) return "0";
    IdleNumber& amount = held->amountIdleNumber;
    if (amount.exponent == 0) amount.value = std::nearbyint(amount.value);
    return amount.ToString();
}

std::string ReadInteger(const ResourceConfigurationSO* kind) {
    const ResourceAmount* held = ResourcesManager::Wallet().Find(kind);
    return std::to_string(held ? held->amountInteger : 0);
}

Vec2 ToScreen(const Camera* camera, Vec3 position) {
    return camera ? camera->ToScreen(position) : position.Flat();
}

}  // namespace

// --- The top bar ---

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
    Listen();  // the wallet's manager may have woken later
    UpdateResourcesRepresentations();
}

void ResourcesRepresentationManager::Disabled() {
    auto* resources = Singleton<ResourcesManager>::get();
    if (resources) resources->OnResourcesUpdate.RemoveAll(*this);
}

void ResourcesRepresentationManager::UpdateResourcesRepresentations() {
    Write(goldRepresentations, ReadRounded(goldResource));
    Write(gemsRepresentations, ReadInteger(gemsResource));
    Write(partsRepresentations, ReadInteger(partsResource));
    Write(pickaxesRepresentations, ReadInteger(pickaxesResource));
    Write(oreRepresentations, ReadRounded(oreResource));
}

// --- One counter ---

void ResourcePanelController::Start() {
    if (resourcePanelButton) {
        resourcePanelButton->OnClick.Add(*this, [this] { OnResourcePanelClicked.Raise(); });
    }
}

void ResourcePanelController::Setup(const ResourceAmount& amount) {
    resourceConfiguration = amount.GetModel();
    currencyImage->picture = resourceConfiguration->resourceIcon;
    UpdateResourceUI(amount);
}

void ResourcePanelController::UpdateResourceUI(const ResourceAmount& amount) {
    constexpr float growth = 0.15f, seconds = 0.15f;
    currencyText->text = amount.ToString();
    if (currencyText->text != previousCurrency && !resourceAnimating) {
        resourceAnimating = true;
        Object& text = currencyText->GetObject();
        const Vec2 size = text.scale;
        tween::Scale(text, size + Vec2{growth, growth}, seconds).OnComplete([this, &text, size] {
            tween::Scale(text, size, seconds).OnComplete([this] { resourceAnimating = false; });
        });
    }
    previousCurrency = currencyText->text;
}

void ResourcePanelController::AddAmount(IdleNumber amount) {
    if (addedResourceAmount) addedResourceAmount(amount);
}

void ResourcePanelController::AddListener(std::function<void(IdleNumber)> listener) {
    addedResourceAmount = std::move(listener);
}

Vec3 ResourcePanelController::GetPosition() {
    const Vec3 position = GetObject().GetWorldPosition();
    if (!isScreenSpace) return position;
    const Vec2 point = ToScreen(Find<Camera>(), position);
    return {point.x, point.y, 0};
}

void FurnishResourcePanel(Object& object) {
    Box* box = object.Get<Box>();
    if (!box) box = &object.Add<Box>();
    box->SetPlace({Left(0, 230), Middle(58)});
    ResourcePanelController& panel = object.Add<ResourcePanelController>();
    const CounterParts counter = AddCounter(object, "More", Fill(), "");
    panel.currencyImage = &counter.icon;
    panel.currencyText = &counter.amount;
    panel.resourcePanelButton = &counter.more;
}

// --- A list of them ---

void ResourcesListGUI::SetupResourcesDisplay() {
    if (static_cast<int>(resourcePanelControllers.size()) < maxShowPanel) {
        DestroyChildren(*resourcesPanelParent);
        resourcePanelControllers.clear();
        for (int i = 0; i < maxShowPanel; ++i) {
            auto* panel =
                Create("Resource", resourcesPanelParent, resourcePanelPrefab).Get<ResourcePanelController>();
            panel->OnResourcePanelClicked.Add(
                *this, [this, panel] { OnNeedMoreResources.Raise(panel->GetResourceType()); });
            resourcePanelControllers.push_back(panel);
        }
    }
    for (ResourcePanelController* panel : resourcePanelControllers) panel->GetObject().SetActive(false);
}

void ResourcesListGUI::UpdateUI(const std::vector<ResourceAmount>& amounts) {
    StartRoutine(DelayedUpdateUI(amounts));
}

Routine ResourcesListGUI::DelayedUpdateUI(std::vector<ResourceAmount> amounts) {
    SetupResourcesDisplay();
    debugDisplays = amounts;
    co_await Frames(1);
    std::size_t shown = 0;
    for (const ResourceAmount& amount : amounts) {
        if (shown == resourcePanelControllers.size()) break;
        if (!ShouldBeShown(amount)) continue;
        ResourcePanelController* panel = resourcePanelControllers[shown++];
        panel->Setup(amount);
        panel->GetObject().SetActive(true);
    }
    for (; shown < resourcePanelControllers.size(); ++shown) {
        resourcePanelControllers[shown]->GetObject().SetActive(false);
    }
}

bool ResourcesListGUI::ShouldBeShown(const ResourceAmount& amount) const {
    return amount.GetModel()->IsCompatibleWith(showInPanel);
}

IGUITravelersEnd* ResourcesListGUI::GetResourcePanel(const ResourceConfigurationSO* kind) const {
    for (ResourcePanelController* panel : resourcePanelControllers) {
        if (panel->GetResourceType() == kind) return panel;
    }
    return nullptr;
}

// --- Single pictures and lines ---

void ResourceImageUpdater::Start() {
    if (getTypeFromResoucefulObject) {
        if (!resourcefulObject) return;
        resourcefulComponent = resourcefulObject->GetInChildren<ResourcePanelController>();
        if (resourcefulComponent) resourceType = resourcefulComponent->GetResourceType();
    }
    if (resourceType) imageToUpdate->picture = resourceType->resourceIcon;
}

void SpecificationGUI::SetupComplete(const Specification& line) {
    conditionText->text = line.specificationNumberIdleNumber.ToString();
    SetupSpecificationImage(line);
}

void SpecificationGUI::SetupSpecificationImage(const Specification& line) {
    if (line.specificationResource) conditionImage->picture = line.specificationResource->resourceIcon;
}

void SpecificationGUI::SetupImage(const Specification& line) {
    conditionText->GetObject().SetActive(false);
    SetupSpecificationImage(line);
}

// --- What flies to the counters ---

void ResourcesReceiverManager::Start() { _camera = Find<Camera>(); }

void ResourcesReceiverManager::AddResourcesFromWorld(Vec3 origin, std::shared_ptr<ResourceAmount> amount,
                                                     int particleAmount) {
    constexpr float raised = 0.5f,
                    sunk = -0.5f;  // world units: coins come from the chest, the sum from the feet
    ShowFloatingText("+" + RoundedText(*amount), origin + Vec3{0, sunk, 0}, "reward", "default");
    Burst(_resources, ToScreen(_camera.Get(), origin + Vec3{0, raised, 0}), *amount, particleAmount);
}

void ResourcesReceiverManager::AddResourcesFromGUI(Vec3 position, std::shared_ptr<ResourceAmount> amount,
                                                   int particleAmount) {
    Burst(_UIresources, position.Flat(), *amount, particleAmount);
}

void ResourcesReceiverManager::Burst(const std::vector<ResourceConfigurationSOToParticleImage>& emitters,
                                     Vec2 point, const ResourceAmount& amount, int particleAmount) {
    for (const auto& [emitter, kind] : emitters) {
        if (kind != amount.GetModel()) continue;
        emitter->burst = particleAmount;
        emitter->GetObject().SetWorldPosition({point.x, point.y, 0});
        emitter->Play();
        StartRoutine(AssignAfterTimeLapse(emitter->seconds, kind));
        return;
    }
}

Routine ResourcesReceiverManager::AssignAfterTimeLapse(float seconds, const ResourceConfigurationSO* kind) {
    co_await Seconds(0.75f * seconds);
    const std::pair<ResourceConfigurationSO*, Ref<Object>> icons[] = {
        {goldResource, goldResourceIcon}, {gemsResource, gemsResourceIcon}, {expResource, expResourceIcon}};
    for (const auto& [punched, icon] : icons) {
        if (punched != kind) continue;
        if (!icon) break;
        tween::Kill(*icon);
        icon->scale = {1, 1};
        tween::PunchScale(*icon, {0.4f, 0.4f}, 0.3f, 10, 1);
        break;
    }
}

Object& CreateResourcesReceiver(const std::vector<ResourceCounter>& counters) {
    return CreateCanvas("Flying resources", flyingResourcesSortOrder, [&](Object& object) {
        ResourcesReceiverManager& manager = object.Add<ResourcesReceiverManager>();
        manager.goldResource = FindAsset<ResourceConfigurationSO>("gold");
        manager.gemsResource = FindAsset<ResourceConfigurationSO>("gems");
        manager.expResource = FindAsset<ResourceConfigurationSO>("shards");
        for (const auto& [kind, icon] : counters) {
            ParticleImage& emitter = AddBox(object, Center(10, 10)).GetObject().Add<ParticleImage>();
            emitter.picture = kind->resourceIcon;
            emitter.speed = 650;
            emitter.attractor = icon;
            manager._resources.push_back({&emitter, kind});
            manager._UIresources.push_back({&emitter, kind});
            if (kind == manager.goldResource) manager.goldResourceIcon = icon;
            if (kind == manager.gemsResource) manager.gemsResourceIcon = icon;
            if (kind == manager.expResource) manager.expResourceIcon = icon;
        }
    });
}
