#include "specialops/defense/base.h"

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "engine/clock.h"
#include "engine/interface/frame.h"
#include "engine/interface/theme.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "specialops/defense/horde_defense_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"

namespace {

constexpr float drawingWidth = 11;  // world units
constexpr int spawners = 8;
constexpr Vec2 spawnRing = {18, 22};
constexpr Rect walls = {{-4.8f, -2.7f}, {9.6f, 3.8f}};  // on the ground
constexpr float spreadAtWalls = 0.3f;                   // relative to how far apart the zombies appeared

// All layers of the base are drawn at the same place, but each is sorted by its own foot.
struct Layer {
    const char* picture;
    float foot;
    int order;
};
constexpr Layer layers[] = {{"base/yard", 0, draw_order::shadows - 1},
                            {"base/wall", 0.8f, draw_order::units},
                            {"base/tower", -0.7f, draw_order::units},
                            {"base/sandbags", -2.45f, draw_order::units}};
constexpr Vec2 lightPlaces[] = {{-3.9f, 2.85f}, {3.9f, 2.85f}};
constexpr Vec2 flagFlutter = {0.82f, 1};

constexpr int posts = 76;
constexpr float cordonRadius = HordeDefenseManager::limitPosition + 1;
constexpr float tapeHeight = 0.85f, tapeWidth = 0.32f;

Vec2 OnEllipse(Vec2 radii, float turn) {
    return {radii.x * std::cos(2 * pi * turn), radii.y * std::sin(2 * pi * turn)};
}

// A dashed ring around the area in which nobody shoots. It turns red while the soldier is inside.
class TruceRing : public Visual {
public:
    void Draw(Painter& painter) override {
        constexpr int dashes = 36;
        const Color color = GetRun().startingCharacter->canShot ? Color{}.WithAlpha(0.5f) : theme::danger;
        const Affine ground = painter.transform;
        for (int i = 0; i < dashes; ++i) {
            painter.transform = ground * Affine::From({}, 360.0f * static_cast<float>(i) / dashes, {1, 1});
            painter.Fill({{HordeDefenseManager::baseRangeLimit - 0.07f, -0.27f}, {0.14f, 0.54f}}, color);
        }
    }
};

// A post of the cordon around the field, where the soldier has to stop, with the tape to the next post.
class CordonPost : public Sprite {
public:
    explicit CordonPost(Vec2 next) : Sprite("outpost/post"), next(next) {}

    void Draw(Painter& painter) override {
        const Vec2 side = Vec2{-next.y, next.x} * (tapeWidth / 2 / next.Length()), begin = {0, tapeHeight};
        painter.DrawBetween(FindPicture("outpost/tape"),
                            {begin + side, begin + next + side, begin + next - side, begin - side});
        Sprite::Draw(painter);
    }

private:
    Vec2 next;  // the next post, relative to this one
};

// A lamp that flickers between two colours.
class BlinkingLight : public Sprite {
public:
    BlinkingLight() : Sprite("effects/glow", {4, 4}) { order = draw_order::bullets; }

    void Start() override { StartRoutine(Flicker()); }

private:
    Routine Flicker() {
        constexpr float seconds = 0.35f;
        for (color = Color{}.WithAlpha(0);; co_await Seconds(seconds)) {
            const Color glow = Mix(Color::Hex(0xFFEB04), Color::Hex(0xFF6A2E), RandomFloat(0, 1));
            tween::To(*this, &Sprite::color, glow.WithAlpha(RandomFloat(0.55f, 0.85f)), seconds);
        }
    }
};

}  // namespace

const std::vector<BaseSpawnerReacher>& ListSpawners() {
    static const auto all = [] {
        std::vector<BaseSpawnerReacher> list;
        for (int i = 0; i < spawners; ++i) {
            const float turn = static_cast<float>(i) / spawners;
            const Vec2 place = OnEllipse(spawnRing, turn);
            list.push_back({place, FindPlaceAtWalls(place)});
        }
        return list;
    }();
    return all;
}

Vec2 FindPlaceAtWalls(Vec2 spawnPosition) {
    return Least(Greatest(spawnPosition * spreadAtWalls, walls.position), walls.End());
}

std::vector<Vec2> ListSafePlaces() {
    std::vector<Vec2> places;
    for (const Vec2 place :
         {Vec2{2, 0.6f}, Vec2{3.1f, 0.4f}, Vec2{2.4f, -0.6f}, Vec2{3.4f, -1.1f}, Vec2{1.5f, -1.4f}}) {
        places.insert(places.end(), {place, {-place.x, place.y}});
    }
    return places;
}

Object& BuildBase() {
    return Create("Base", nullptr, [](Object& base) {
        base.Add<TruceRing>().order = draw_order::shadows - 2;
        Object& building = Create("Building", &base);
        for (const Layer& layer : layers) {
            AddSprite(building, layer.picture, {0, layer.foot}, drawingWidth, layer.order).anchor.y -=
                layer.foot / drawingWidth;
        }
        Sprite& flag = AddSprite(building, "base/flag", {}, drawingWidth, draw_order::units);
        tween::Scale(flag.GetObject(), flagFlutter, 0.45f).SetEase(Ease::InOutSine).Yoyo();
        for (const Vec2 place : lightPlaces) {
            Create("Light", &building, [place](Object& light) {
                light.position = OnGround(place);
                light.Add<BlinkingLight>();
            });
        }
    });
}

void BuildCordon() {
    Object& cordon = Create("Cordon", nullptr);
    const auto choosePlace = [](int post) {
        return OnEllipse({cordonRadius, cordonRadius}, static_cast<float>(post) / posts);
    };
    for (int i = 0; i < posts; ++i) {
        Create("Post", &cordon, [&](Object& post) {
            post.position = OnGround(choosePlace(i));
            post.Add<CordonPost>(choosePlace(i + 1) - choosePlace(i));
        });
    }
}

void ShakeBase(Object& base) {
    Object& building = *base.FindChild("Building");
    tween::Kill(building);
    building.position = {};
    tween::ShakePosition(building, 0.15f, {0.12f, 0.05f});
}
