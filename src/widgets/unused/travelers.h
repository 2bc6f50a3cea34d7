#pragma once

#include <deque>

#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/objects/event.h"
#include "engine/objects/tween.h"
#include "framework/idle_number.h"

// Icons that fly from a reward to its counter, for `RewardsManager` (rewards_manager.h). No feature uses this
// yet: `FlyToCounter` (resources_receiver_manager.h) shows such icons.

// The place where flying icons start, and the amount that they stand for.
class IGUITravelersOrigin {
public:
    virtual ~IGUITravelersOrigin() = default;
    virtual void SetCurrency(IdleNumber currency) = 0;
    virtual Vec3 GetScreenPosition() = 0;
    virtual Vec3 GetScreenScale() = 0;
    virtual IdleNumber GetCurrency() = 0;
};

// The place where flying icons arrive.
class IGUITravelersEnd {
public:
    virtual ~IGUITravelersEnd() = default;
    virtual void AddAmount(IdleNumber amount) = 0;
    virtual Vec3 GetPosition() = 0;
    virtual void AddListener(std::function<void(IdleNumber)> listener) = 0;
};

class SimpleTravelerOrigin : public Component, public IGUITravelersOrigin {
public:
    IdleNumber currencyToGive;
    float scale = 1;

    void SetCurrency(IdleNumber currency) override { currencyToGive = currency; }
    Vec3 GetScreenPosition() override;
    Vec3 GetScreenScale() override { return {scale, scale, scale}; }
    IdleNumber GetCurrency() override { return currencyToGive; }
};

class SimpleTravelerEnd : public Component, public IGUITravelersEnd {
public:
    bool isScreenSpace = false;    // true for an object in the world, whose place on the screen is calculated
    Ref<Object> targetTransfsorm;  // the component's own object, unless set
    Event<IdleNumber> onAmountAdded;

    Object& TargetTransfsorm();
    void AddAmount(IdleNumber amount) override { onAmountAdded.Raise(amount); }
    Vec3 GetPosition() override;
    void AddListener(std::function<void(IdleNumber)> listener) override;
};

class GUITravellerController : public Component {
public:
    Image* travellerImage = nullptr;
    void SetTravellerImage(const std::string& sprite) { travellerImage->picture = sprite; }
};

// Sends bursts of icons from a reward to its counter. The icons are created for the first burst, and then
// reused. So if more than ten bursts fly at the same time, new ones take icons that are still flying.
class GUITravelersManager : public Component {
public:
    Template travelerPrefab;
    float spawningRadius = 100;  // units
    std::function<float(float)> travelerPrefabMovement;
    float delayIncrement = 0.02f;               // seconds between two icons
    float minMoveTime = 0.7f, maxMoveTime = 1;  // seconds
    std::deque<GUITravellerController*> pooledTravelers;
    Object* travelersParent = nullptr;
    int totalCoins = 10;
    int totalPooledCoins = 100;

    // Calls `onTravelingFinished` when the last icon should have arrived. That is when the caller pays.
    void ClaimWithTravelersProcess(IGUITravelersOrigin& origin, IGUITravelersEnd& end,
                                   std::function<void()> onTravelingFinished, const std::string& sprite);

private:
    struct Flight;
    void CreateIcons();
    Routine MoveCoinsToUI(float delay, std::shared_ptr<Flight> flight);
};

// Creates a canvas with the manager and its icons.
Object& CreateTravelers();
