#include "specialops/run/field.h"

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "engine/clock.h"
#include "engine/random.h"
#include "records/specialops/field_scenery.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_manager.h"

namespace {

constexpr float tileOverlap = 0.06f;  // world units; hides the soft edges between tiles
constexpr float fenceStep = 2.2f, fenceStepDown = 1.3f, fenceMargin = 1.3f;
constexpr float fenceGap = 0.9f;  // between the fence and a wall
constexpr float beltHeight = 0.7f;
constexpr float coverAlpha = 0.4f, fadePerSecond = 3;

class Ground : public Sprite {
public:
    using Sprite::Sprite;

    void Draw(Painter& painter) override {
        painter.transform = TurnedForPictures(painter.transform);
        const Affine toGround = painter.transform.Inverse();
        const Vec2 first = toGround * painter.GetClip().position, last = toGround * painter.GetClip().End();
        const float tile = GetSize().x;
        for (float y = std::floor(first.y / tile - 0.5f) * tile; y < last.y; y += tile) {
            for (float x = std::floor(first.x / tile - 0.5f) * tile; x < last.x; x += tile) {
                painter.Draw(picture, Rect{{x, y}, {tile, tile}}.Inset(-tileOverlap));
            }
        }
    }
};

// Something that stands on the field. It becomes transparent while it hides the soldier.
class Cover : public Sprite {
public:
    using Sprite::Sprite;

    void Update() override {
        const float step = fadePerSecond * Now().frameSeconds;
        alpha = HidesSoldier() ? std::max(alpha - step, coverAlpha) : std::min(alpha + step, 1.0f);
        color = color.WithAlpha(alpha);
    }

private:
    bool HidesSoldier() const {
        const HordeManager* run = Singleton<HordeManager>::get();
        if (!run || !run->startingCharacter) return false;
        const Vec2 way = PlaceOf(*run->startingCharacter) - PlaceOf(*this);
        if (way.y <= 0) return false;  // the soldier is in front of it
        const Vec2 seen = GetSize(),
                   part = {anchor.x + way.x / seen.x, anchor.y - (way.y + beltHeight) / seen.y};
        const Rect& whole = picture.drawing;
        return picture.box.Contains(whole.position + Vec2{whole.size.x * part.x, whole.size.y * part.y});
    }

    float alpha = 1;
};

}  // namespace

void BuildField(const std::string& groundPicture, const FieldScenery* scenery) {
    Object& field = Create("Field", nullptr);
    field.Add<Ground>(groundPicture).order = draw_order::sky;
    if (!scenery) return;
    int flatOrder = draw_order::sky;  // each flat prop is drawn over the ones before it
    for (const FieldProp& prop : scenery->props) {
        const int order = prop.isFlat ? ++flatOrder : draw_order::units;
        for (const Vec2 place : prop.places) {
            Sprite& sprite = AddSprite(field, prop.picture, place, 0, order);
            sprite.size = sprite.GetSize() * prop.size;
            sprite.color = prop.color;
        }
    }
}

void BuildFence(const HordeSurvivalMapData& map) {
    Object& fence = Create("Fence", nullptr);
    const std::vector<Rect> walls = map.ListWalls();
    const auto addPiece = [&](Vec2 place) {
        const auto isInTheWay = [&](const Rect& wall) { return wall.Inset(-fenceGap).Contains(place); };
        if (std::ranges::none_of(walls, isInTheWay)) AddSprite(fence, map.fence, place, 0, draw_order::units);
    };
    const Rect line = map.GetGround().Inset(-fenceMargin);
    for (float x = line.position.x; x < line.End().x; x += fenceStep) {
        for (const float y : {line.position.y, line.End().y}) addPiece({x, y});
    }
    for (float y = line.position.y; y < line.End().y; y += fenceStepDown) {
        for (const float x : {line.position.x, line.End().x}) addPiece({x, y});
    }
}

Sprite& AddSprite(Object& parent, const std::string& picture, Vec2 place, float width, int order) {
    Sprite* sprite = nullptr;
    Create(picture, &parent, [&](Object& object) {
        object.position = OnGround(place);
        const Vec2 size = {width, 0};
        sprite = order == draw_order::units ? &object.Add<Cover>(picture, size)
                                            : &object.Add<Sprite>(picture, size);
        sprite->order = order;
    });
    return *sprite;
}

Sprite& AddGroundShadow(Object& unit, float width) {
    return AddSprite(unit, "horde/shadow", {}, width, draw_order::shadows);
}

Vec2 DirectionOf(Vec2 way) {
    const float length = way.Length();
    return length < 0.00001f ? Vec2{} : way * (1 / length);
}

Vec2 MoveTowards(Vec2 from, Vec2 to, float step) {
    return Distance(from, to) <= step ? to : from + DirectionOf(to - from) * step;
}

Vec2 Scatter(Vec2 place, float reach) {
    return place + Vec2{RandomFloat(-reach, reach), RandomFloat(-reach, reach)};
}
