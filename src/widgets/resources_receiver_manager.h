#pragma once

#include "engine/drawing/camera.h"
#include "engine/interface/particle_image.h"
#include "records/player/resources.h"

struct ResourceConfigurationSOToParticleImage {
    ParticleImage* particleImage = nullptr;  // its particles fly to the resource's counter
    ResourceConfigurationSO* resourceConfiguration = nullptr;
};

// Makes earned resources fly to their counters, whose icons swell when they arrive. `AddResourcesFromWorld`
// shows what fallen enemies leave behind.
class ResourcesReceiverManager : public Component {
public:
    std::vector<ResourceConfigurationSOToParticleImage> _resources;    // for icons from the world
    std::vector<ResourceConfigurationSOToParticleImage> _UIresources;  // for icons from the interface
    ResourceConfigurationSO* goldResource = nullptr;
    ResourceConfigurationSO* gemsResource = nullptr;
    ResourceConfigurationSO* expResource = nullptr;
    Ref<Object> goldResourceIcon, gemsResourceIcon, expResourceIcon;
    Ref<Camera> _camera;

    void AddResourcesFromWorld(Vec3 origin, std::shared_ptr<ResourceAmount> amount, int particleAmount);
    void AddResourcesFromGUI(Vec3 position, std::shared_ptr<ResourceAmount> amount, int particleAmount);

    // Call this when other icons start to fly from the interface into the bag beside the counters.
    void ExpectIcons();
    // Whether icons from the interface are on their way, or have just arrived.
    bool IsExpectingIcons() const;

    void Start() override;

private:
    // Returns whether there is a counter for the resource.
    bool Burst(const std::vector<ResourceConfigurationSOToParticleImage>& emitters, Vec2 point,
               const ResourceAmount& amount, int particleAmount);
    Routine AssignAfterTimeLapse(float seconds, const ResourceConfigurationSO* kind);

    double expectsUntil = 0;  // in game time
};

// The counter that a resource's icons fly to.
struct ResourceCounter {
    ResourceConfigurationSO* kind = nullptr;
    Object* icon = nullptr;
};
// Creates the manager, with two emitters for each counter: one above all windows, and one below them for
// resources from the fight.
Object& CreateResourcesReceiver(const std::vector<ResourceCounter>& counters);

// Makes this many icons of a resource fly from this point of the screen to its counter, if the mode has one.
void FlyToCounter(const ResourceAmount& amount, Vec2 from, int icons);
