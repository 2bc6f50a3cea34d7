#include "widgets/unused/resource_displays.h"

#include "engine/drawing/camera.h"
#include "engine/objects/tween.h"
#include "framework/string_formatter.h"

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
    return isScreenSpace ? FindOnScreen(position) : position;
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

// --- A list of counters ---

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

void TravelersAmountIndicator::ShowAmountIndicator(int amount) {
    amountElement->SetActive(true);
    amountText->text = FillIn(amountString, std::to_string(amount));
    amountElementCanvasGroup->alpha = 1;
    tween::Kill(*amountElement);
    tween::Kill(*amountElementCanvasGroup);
    amountElement->SetWorldPosition(origin->GetWorldPosition());
    tween::Move(*amountElement, target->GetWorldPosition(), movementAnimationTime)
        .SetEase(movementAnimationEase);
    tween::To(*amountElementCanvasGroup, &Group::alpha, 0.0f, fadeAnimationTime)
        .SetDelay(fadeAnimationDelay)
        .SetEase(Ease::Linear)
        .OnComplete([this] { amountElement->SetActive(false); });
}
