#include "battle/fight_scene.h"

#include <algorithm>

#include "engine/content/named_asset.h"
#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "framework/game_speed.h"
#include "player/player_manager.h"
#include "player/resources_manager.h"
#include "records/battle/environments.h"

namespace {

const NamedAsset<MovementAndTimeConfigurationSO> pace("battle");

// The fight is always shown as wide as the screen, even after a phone was unfolded.
class FightCamera : public Camera {
public:
    void Update() override { viewport.size.x = GetScreenSize().x; }
};

}  // namespace

float FindExtraSight() {
    constexpr float halfZombie = 1;
    return std::max(0.0f, FightLength(GetScreenSize().x / 2) + halfZombie - fightEdge);
}

MovementAndTimeConfigurationSO& GetFightPace() { return *pace; }

void BuildFightCamera() { Create("Camera", nullptr, FurnishFightCamera); }

void FurnishFightCamera(Object& object) {
    object.position = FightPlace(540, fightHeight / 2);
    auto& camera = object.Add<FightCamera>();
    camera.height = FightLength(fightHeight);
    camera.viewport = {{0, 0}, {GetScreenSize().x, fightHeight}};
    camera.covered = {112, 240};
}

Object& AddPoint(Object& parent, const std::string& name, Vec3 place) {
    return Create(name, &parent, [&](Object& point) { point.position = place; });
}

void AddFightManagers(Object& managers) {
    // All modes share one manager of the game's speed. Only a fight in the showroom has to add its own.
    if (!Singleton<TarselTimeScaleManager>::get()) managers.Add<TarselTimeScaleManager>();
    managers.Add<TarselTimeStopper>();
    managers.Add<PlayerManager>().CheckIfPlayerInitialized();
    managers.Add<ResourcesManager>();
}
