#include "specialops/map/sea.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/objects/tween.h"

namespace {

constexpr Color deep = Color::Hex(0x4A55B0), shallow = Color::Hex(0x3A7CBC);
constexpr float driftSeconds = 1.1f;
constexpr Vec2 cloudSize = {1000, 520};
// Relative to the middle of the map. Each cloud leaves on the side where it starts.
constexpr Vec2 cloudPlaces[] = {{-330, -620}, {350, -400}, {-380, -110}, {340, 130}, {-320, 420}, {360, 660}};

class Sea : public Drawable {
public:
    void Draw(Painter& painter, Rect area) override {
        constexpr int bands = 32, waves = 26;
        const float height = area.size.y / bands;
        for (float band = 0; band < bands; ++band) {
            painter.Fill({area.position + Vec2{0, band * height}, {area.size.x, height + 1}},
                         Mix(deep, shallow, band / bands));
        }
        // The waves are spread evenly, but without a visible pattern. Each one swells and fades at its own
        // time.
        for (float wave = 0; wave < waves; ++wave) {
            const float swell = static_cast<float>(std::sin(Now().gameTime * 0.9 + wave * 2.4));
            const Vec2 place = {std::fmod(wave * 0.618f, 1.0f) * area.size.x + swell * 10,
                                wave / waves * area.size.y};
            painter.Draw(FindPicture("horde/wave"), {area.position + place - Vec2{60, 0}, {120, 120}},
                         Color{}.WithAlpha(0.18f + 0.14f * swell));
        }
    }
};

}  // namespace

void AddSea(Parent parent) { AddBox(parent, Fill(), "Sea").GetObject().Add<Sea>(); }

void MapClouds::Wake() {
    for (const Vec2 place : cloudPlaces) {
        clouds.push_back(
            &AddImage(*this, {Middle(cloudSize.x, place.x), Middle(cloudSize.y, place.y)}, "opening/cloud")
                 .GetObject());
        clouds.back()->SetActive(false);
    }
}

void MapClouds::ResetCloudMovement() {
    for (std::size_t i = 0; i < clouds.size(); ++i) {
        Object& cloud = *clouds[i];
        cloud.SetActive(true);
        GetObject().Get<Box>()->LayOut();
        tween::Kill(cloud);
        cloud.position.x = cloudPlaces[i].x;
        const float away = std::copysign((GetScreenSize().x + cloudSize.x) / 2, cloudPlaces[i].x);
        tween::MoveLocalX(cloud, away, driftSeconds).SetEase(Ease::InQuad).OnComplete([&cloud] {
            cloud.SetActive(false);
        });
    }
}

MapClouds& AddClouds(Parent parent) { return AddBox(parent, Fill(), "Clouds").GetObject().Add<MapClouds>(); }
