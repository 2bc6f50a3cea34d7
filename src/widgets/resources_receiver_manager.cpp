#include "widgets/resources_receiver_manager.h"

#include "engine/clock.h"
#include "engine/drawing/floating_text.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "records/player/resource_kinds.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"

namespace {

constexpr float secondsOfFlight = 2;  // the last second is for reading the new amount

ParticleImage& AddEmitter(Object& canvas, const ResourceCounter& counter) {
    ParticleImage& emitter = AddBox(canvas, Center(10, 10)).GetObject().Add<ParticleImage>();
    emitter.picture = counter.kind->resourceIcon;
    emitter.speed = 650;
    emitter.attractor = counter.icon;
    return emitter;
}

}  // namespace

void ResourcesReceiverManager::Start() { _camera = Find<Camera>(); }

void ResourcesReceiverManager::AddResourcesFromWorld(Vec3 origin, std::shared_ptr<ResourceAmount> amount,
                                                     int particleAmount) {
    constexpr Vec3 toChest = {0, 0.5f, 0}, toFeet = {0, -0.5f, 0};  // world units
    ResourceAmount shown = *amount;
    shown.amountIdleNumber = shown.amountIdleNumber.ToWhole();
    ShowFloatingText("+" + shown.ToString(), origin + toFeet, "reward", "default");
    const Vec3 chest = origin + toChest;
    Burst(_resources, _camera ? _camera->ToScreen(chest) : chest.Flat(), *amount, particleAmount);
}

void ResourcesReceiverManager::AddResourcesFromGUI(Vec3 position, std::shared_ptr<ResourceAmount> amount,
                                                   int particleAmount) {
    if (Burst(_UIresources, position.Flat(), *amount, particleAmount)) ExpectIcons();
}

void ResourcesReceiverManager::ExpectIcons() { expectsUntil = Now().gameTime + secondsOfFlight; }

bool ResourcesReceiverManager::IsExpectingIcons() const { return Now().gameTime < expectsUntil; }

bool ResourcesReceiverManager::Burst(const std::vector<ResourceConfigurationSOToParticleImage>& emitters,
                                     Vec2 point, const ResourceAmount& amount, int particleAmount) {
    for (const auto& [emitter, kind] : emitters) {
        if (kind != amount.GetModel()) continue;
        emitter->burst = particleAmount;
        emitter->GetObject().SetWorldPosition({point.x, point.y, 0});
        emitter->Play();
        StartRoutine(AssignAfterTimeLapse(emitter->seconds, kind));
        return true;
    }
    return false;
}

Routine ResourcesReceiverManager::AssignAfterTimeLapse(float seconds, const ResourceConfigurationSO* kind) {
    co_await Seconds(0.75f * seconds);
    const std::pair<ResourceConfigurationSO*, Ref<Object>> icons[] = {
        {goldResource, goldResourceIcon}, {gemsResource, gemsResourceIcon}, {expResource, expResourceIcon}};
    for (const auto& [punched, icon] : icons) {
        if (punched != kind || !icon) continue;
        Punch(*icon, 0.4f, 0.3f, 10, 1);
    }
}

Object& CreateResourcesReceiver(const std::vector<ResourceCounter>& counters) {
    Object& fight = CreateCanvas("Dropped resources", canvas_order::droppedResources);
    return CreateCanvas("Flying resources", canvas_order::flyingResources, [&](Object& object) {
        ResourcesReceiverManager& manager = object.Add<ResourcesReceiverManager>();
        manager.goldResource = kinds::gold;
        manager.gemsResource = kinds::gems;
        manager.expResource = kinds::shards;
        for (const ResourceCounter& counter : counters) {
            const auto& [kind, icon] = counter;
            manager._resources.push_back({&AddEmitter(fight, counter), kind});
            manager._UIresources.push_back({&AddEmitter(object, counter), kind});
            if (kind == manager.goldResource) manager.goldResourceIcon = icon;
            if (kind == manager.gemsResource) manager.gemsResourceIcon = icon;
            if (kind == manager.expResource) manager.expResourceIcon = icon;
        }
    });
}

void FlyToCounter(const ResourceAmount& amount, Vec2 from, int icons) {
    if (auto* receiver = Singleton<ResourcesReceiverManager>::get()) {
        receiver->AddResourcesFromGUI({from.x, from.y, 0}, std::make_shared<ResourceAmount>(amount), icons);
    }
}
