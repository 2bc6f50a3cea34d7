#pragma once

#include "engine/drawing/camera.h"
#include "engine/interface/particle_image.h"
#include "records/player/resources.h"

struct ResourceConfigurationSOToParticleImage {
    ParticleImage* particleImage = nullptr;  // its particles fly to the kind's counter
    ResourceConfigurationSO* resourceConfiguration = nullptr;
};

// Sends what was earned flying to the counters, which jump when it arrives. Where the battle runs, its wave
// engine tells `AddResourcesFromWorld` what the fallen leave behind.
class ResourcesReceiverManager : public Component {
public:
    std::vector<ResourceConfigurationSOToParticleImage> _resources;    // for what begins in the world
    std::vector<ResourceConfigurationSOToParticleImage> _UIresources;  // for what begins on the interface
    ResourceConfigurationSO* goldResource = nullptr;
    ResourceConfigurationSO* gemsResource = nullptr;
    ResourceConfigurationSO* expResource = nullptr;
    Ref<Object> goldResourceIcon, gemsResourceIcon, expResourceIcon;
    Ref<Camera> _camera;

    void AddResourcesFromWorld(Vec3 origin, std::shared_ptr<ResourceAmount> amount, int particleAmount);
    void AddResourcesFromGUI(Vec3 position, std::shared_ptr<ResourceAmount> amount, int particleAmount);

    void Start() override;

private:
    void Burst(const std::vector<ResourceConfigurationSOToParticleImage>& emitters, Vec2 point,
               const ResourceAmount& amount, int particleAmount);
    Routine AssignAfterTimeLapse(float seconds, const ResourceConfigurationSO* kind);
};

// Where the icons of a kind arrive.
struct ResourceCounter {
    ResourceConfigurationSO* kind = nullptr;
    Object* icon = nullptr;
};
// The manager with emitters for each counter: over all windows, and below them for what comes from the fight.
Object& CreateResourcesReceiver(const std::vector<ResourceCounter>& counters);

// So many icons of what was paid fly from this point of the screen to its counter, where the mode has one.
void FlyToCounter(const ResourceAmount& amount, Vec2 from, int icons);
