#pragma once

#include <deque>

#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/objects/event.h"
#include "engine/objects/tween.h"
#include "framework/idle_number.h"

// Where flying icons start: a place on the screen, and what they stand for.
class IGUITravelersOrigin {
public:
    virtual ~IGUITravelersOrigin() = default;
    virtual void SetCurrency(IdleNumber currency) = 0;
    virtual Vec3 GetScreenPosition() = 0;
    virtual Vec3 GetScreenScale() = 0;
    virtual IdleNumber GetCurrency() = 0;
};

// Where they arrive.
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
    bool isScreenSpace = false;    // true for a thing of the world: its place is looked up through the camera
    Ref<Object> targetTransfsorm;  // the component's own object unless set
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

// Sends bursts of icons from a reward to its counter. The icons are made once and go round in a ring: more
// than ten flights at a time take icons that are still under way.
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

    void Start() override;
    // `onTravelingFinished` runs when the last icon has had its time; the caller pays then.
    void ClaimWithTravelersProcess(IGUITravelersOrigin& origin, IGUITravelersEnd& end,
                                   std::function<void()> onTravelingFinished, const std::string& sprite);

private:
    struct Flight;
    Routine MoveCoinsToUI(float delay, std::shared_ptr<Flight> flight);
};

// A canvas with a manager and its ring of icons.
Object& CreateTravelers();
