#pragma once

#include "records/player/resources.h"
#include "widgets/pieces.h"
#include "widgets/unused/travelers.h"

// One counter: a picture, an amount, and the place where flying icons arrive.
class ResourcePanelController : public Component, public IGUITravelersEnd {
public:
    Label* currencyText = nullptr;
    Image* currencyImage = nullptr;
    Button* resourcePanelButton = nullptr;  // may be null
    bool isScreenSpace = false;             // true for a counter in the world
    bool resourceAnimating = false;
    std::string previousCurrency;
    ResourceConfigurationSO* resourceConfiguration = nullptr;
    std::function<void(IdleNumber)> addedResourceAmount;
    Event<> OnResourcePanelClicked;

    void Setup(const ResourceAmount& amount);
    // The text swells if it has changed.
    void UpdateResourceUI(const ResourceAmount& amount);
    ResourceConfigurationSO* GetResourceType() const { return resourceConfiguration; }

    void SetAmount(IdleNumber amount) { AddAmount(amount); }
    void AddAmount(IdleNumber amount) override;
    Vec3 GetPosition() override;
    void AddListener(std::function<void(IdleNumber)> listener) override;

    void Start() override;
};
void FurnishResourcePanel(Object& object);

// A short list of amounts. Shows only resources that have the property `showInPanel`, and at most
// `maxShowPanel` of them.
class ResourcesListGUI : public Component {
public:
    Template resourcePanelPrefab = FurnishResourcePanel;
    std::vector<ResourcePanelController*> resourcePanelControllers;
    int maxShowPanel = 5;
    PropertySO* showInPanel = nullptr;
    Object* resourcesPanelParent = nullptr;
    std::vector<ResourceAmount> debugDisplays;  // the last list shown
    Event<ResourceConfigurationSO*> OnNeedMoreResources;

    void UpdateUI(const std::vector<ResourceAmount>& amounts);  // visible from the next frame on
    bool ShouldBeShown(const ResourceAmount& amount) const;
    IGUITravelersEnd* GetResourcePanel(const ResourceConfigurationSO* kind) const;

    void Start() override { SetupResourcesDisplay(); }

private:
    void SetupResourcesDisplay();
    Routine DelayedUpdateUI(std::vector<ResourceAmount> amounts);
};

// Shows the picture of a resource: the one set here, or that of a counter on or below another object.
class ResourceImageUpdater : public Component {
public:
    Image* imageToUpdate = nullptr;
    ResourceConfigurationSO* resourceType = nullptr;
    bool getTypeFromResoucefulObject = false;
    Object* resourcefulObject = nullptr;
    ResourcePanelController* resourcefulComponent = nullptr;

    void Start() override;
};

// One line of a reward or a price.
class SpecificationGUI : public Component {
public:
    Label* conditionText = nullptr;
    Image* conditionImage = nullptr;

    void SetupComplete(const Specification& line);
    void SetupSpecificationImage(const Specification& line);
    void SetupImage(const Specification& line);  // without its amount
};

// "+25" that flies from one place to another and fades.
class TravelersAmountIndicator : public Component {
public:
    float movementAnimationTime = 0.3f;
    Ease movementAnimationEase = Ease::InSine;
    float fadeAnimationTime = 0.3f, fadeAnimationDelay = 0.3f;
    std::string amountString = "+{0}";
    Object* origin = nullptr;
    Object* target = nullptr;
    Object* amountElement = nullptr;
    Group* amountElementCanvasGroup = nullptr;
    Label* amountText = nullptr;

    void ShowAmountIndicator(int amount);
};
