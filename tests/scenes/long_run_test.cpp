// Even after the game has run for a week, everything that moves by itself must still move in every frame.

#include <gtest/gtest.h>

#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_manager.h"
#include "battle/map/weather.h"
#include "battle/units/enemy_controller.h"
#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/frame.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "records/battle/environments.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/celebration.h"
#include "widgets/small_components.h"

namespace {

// Rounding errors are as bad after a day at 480 frames a second as after a week at 60.
constexpr float day = 24 * 3600, frame = 1 / 480.0f;

const struct {
    const char* name;
    void (*furnish)(Object& box);
} movers[] = {
    {"rays", [](Object& box) { box.Add<SunRays>(); }},
    {"wallpaper",
     [](Object& box) {
         auto& pattern = box.Add<Pattern>();
         pattern.picture = "summons/star";
         pattern.drift = {640, 0};
     }},
    {"turning picture",
     [](Object& box) {
         AddImage(box, Fill(), "summons/star");
         box.Add<RotateZ>().rotationSpeed = 3;
     }},
    {"figure",
     [](Object& box) {
         AddZombiePicture(box, *FindAsset<ModularZombieSkinSO>("shambler_1"),
                          InterfaceFigure::View::WholeBody);
     }},
};

std::vector<Vec2> ListCorners() {
    DrawList list;
    list.Clear(GetScreenSize());
    DrawWorld(list);
    DrawInterface(list);
    std::vector<Vec2> corners;
    for (const Quad& quad : list.quads) {
        for (const Vertex& corner : quad.corners) corners.push_back(corner.position);
    }
    return corners;
}

TEST(LongRun, NothingStandsStillAfterAWeek) {
    LoadContent("content");
    SetScreenSize({1080, 1920});
    Create("Camera", nullptr).Add<Camera>();
    auto& map = Create("Map", nullptr).Add<DynamicMapManager>();
    for (EnvironmentSO* place : AllAssets<EnvironmentSO>()) {
        if (place->air.turning != 0) map.currentEnvironmentSO = place;
    }
    std::vector<Object*> shown;
    for (const auto& mover : movers) {
        CreateCanvas(mover.name, 0, [&](Object& canvas) {
            shown.push_back(&AddBox(canvas, Center(400, 400), mover.name).GetObject());
            mover.furnish(*shown.back());
        });
    }
    shown.push_back(&Create("weather", nullptr, [](Object& air) { air.Add<Weather>(); }));
    auto& thief = *Create(Prefab("getaway_truck"), Vec3{}).Get<EnemyController>();
    thief.healthInstance.CurrentValue = {1, 0};
    StepFrame(frame);
    StepFrame(day);

    float before = 0;
    for (int i = 0; i < 10; ++i) {
        StepFrame(frame);
        EXPECT_NE(thief.unitBody->position.y, std::exchange(before, thief.unitBody->position.y));
    }
    Destroy(thief.GetObject());
    const auto expectMotion = [](const std::string& name) {
        for (int i = 0; i < 10; ++i) {
            const std::vector<Vec2> corners = ListCorners();
            StepFrame(frame);
            EXPECT_TRUE(ListCorners() != corners) << name;
        }
    };
    for (const Object* mover : shown) {
        for (Object* object : shown) object->SetActive(object == mover);
        expectMotion(mover->name);
    }
    DriftingThings& air = map.currentEnvironmentSO->air;
    air.speed = {};
    air.sway = air.turning = 0;
    GetFightPace().currentMapSpeed = 1;
    StepFrame(day);
    expectMotion("what hangs in the air, and is passed by");
    UnloadEverything();
}

}  // namespace
