#include "widgets/unused/travelers.h"

#include "engine/drawing/camera.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/random.h"
#include "framework/string_formatter.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float scatterSeconds = 0.1f;
constexpr float shrinkSeconds = 0.3f;

void Vanish(Object& icon) {
    tween::Scale(icon, 0, shrinkSeconds).OnComplete([&icon] { icon.SetActive(false); });
}

}  // namespace

Vec3 SimpleTravelerOrigin::GetScreenPosition() {
    const Vec3 position = GetObject().GetWorldPosition();
    return GetObject().Get<Box>() ? position : FindOnScreen(position);
}

Object& SimpleTravelerEnd::TargetTransfsorm() {
    if (!targetTransfsorm) targetTransfsorm = GetObject();
    return *targetTransfsorm;
}

Vec3 SimpleTravelerEnd::GetPosition() {
    const Vec3 position = TargetTransfsorm().GetWorldPosition();
    return isScreenSpace ? FindOnScreen(position) : position;
}

void SimpleTravelerEnd::AddListener(std::function<void(IdleNumber)> listener) {
    onAmountAdded.Add(*this, std::move(listener));
}

struct GUITravelersManager::Flight {
    // The counter, or the window that the reward came from, may be gone when the icons arrive.
    IGUITravelersOrigin* origin = nullptr;
    IGUITravelersEnd* end = nullptr;
    Ref<Component> originLife, endLife;
    IdleNumber currency;
    std::vector<GUITravellerController*> icons;
    std::function<void()> onTravelingFinished;

    void Arrive() {
        if (originLife) currency = origin->GetCurrency();
        if (endLife) end->AddAmount(currency);
    }
};

void GUITravelersManager::CreateIcons() {
    for (int i = 0; i < totalPooledCoins; ++i) {
        Object& icon = Create(travelerPrefab, {}, travelersParent);
        icon.SetActive(false);
        pooledTravelers.push_back(icon.Get<GUITravellerController>());
    }
}

void GUITravelersManager::ClaimWithTravelersProcess(IGUITravelersOrigin& origin, IGUITravelersEnd& end,
                                                    std::function<void()> onTravelingFinished,
                                                    const std::string& sprite) {
    if (pooledTravelers.empty()) CreateIcons();
    auto flight = std::make_shared<Flight>();
    flight->origin = &origin;
    flight->end = &end;
    flight->originLife = dynamic_cast<Component*>(&origin);
    flight->endLife = dynamic_cast<Component*>(&end);
    flight->currency = origin.GetCurrency();
    flight->onTravelingFinished = std::move(onTravelingFinished);

    float delay = 0;
    for (int i = 0; i < totalCoins && !pooledTravelers.empty(); ++i) {
        GUITravellerController* icon = pooledTravelers.front();
        pooledTravelers.pop_front();
        pooledTravelers.push_back(icon);
        flight->icons.push_back(icon);

        Object& object = icon->GetObject();
        object.SetActive(true);
        tween::Kill(object);
        const Vec3 start = origin.GetScreenPosition(), size = origin.GetScreenScale();
        object.SetWorldPosition(start);
        object.scale = size.Flat();
        icon->SetTravellerImage(sprite);
        const Vec3 scatter = {RandomFloat(-spawningRadius, spawningRadius),
                              RandomFloat(-spawningRadius, spawningRadius), 0};
        tween::Move(object, start + scatter, scatterSeconds).SetDelay(delay);
        delay += delayIncrement;
    }
    StartRoutine(MoveCoinsToUI(delay, std::move(flight)));
}

Routine GUITravelersManager::MoveCoinsToUI(float delay, std::shared_ptr<Flight> flight) {
    co_await Seconds(delay);
    const bool hasGoal = flight->endLife.Get() != nullptr;
    const Vec3 goal = hasGoal ? flight->end->GetPosition() : Vec3{};
    for (GUITravellerController* icon : flight->icons) {
        Object& object = icon->GetObject();
        if (!hasGoal) {
            Vanish(object);
            continue;
        }
        Tween way = tween::Move(object, goal, RandomFloat(minMoveTime, maxMoveTime));
        if (travelerPrefabMovement) way.SetCurve(travelerPrefabMovement);
        way.OnComplete([flight, &object] {
            flight->Arrive();
            Vanish(object);
        });
    }
    co_await Seconds(maxMoveTime);
    if (flight->onTravelingFinished) flight->onTravelingFinished();
}

Object& CreateTravelers() {
    return CreateCanvas("Flying icons", canvas_order::flyingIcons, [](Object& object) {
        GUITravelersManager& manager = object.Add<GUITravelersManager>();
        manager.travelersParent = &object;
        // Icons pull back a little before they shoot off.
        manager.travelerPrefabMovement = [](float t) { return ApplyEase(Ease::InBack, t); };
        manager.travelerPrefab = [](Object& icon) {
            icon.Add<Box>().SetPlace(Center(64, 64));
            GUITravellerController& controller = icon.Add<GUITravellerController>();
            controller.travellerImage = &icon.Add<Image>();
        };
    });
}
