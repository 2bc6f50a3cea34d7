#include "modes/grenade/parabolic_scenery.h"

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "engine/clock.h"
#include "engine/drawing/line_visual.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/theme.h"

namespace {

constexpr float outline = 0.18f;  // world units
// The size of the picture for each layer of the town, in screen units. Its copies overlap a little.
constexpr float stripWidth = 1080, stripStep = stripWidth - 2, stripHeight = 640;
constexpr float groundTile = 24;
constexpr float craneChain = 6, craneReach = 6.5f, girderWidth = 1.5f;
constexpr Color earth = Color::Hex(0x654C70), timber = Color::Hex(0x9A6238), steel = Color::Hex(0x6A72A0);

// Calls `draw` with the left edge of every repetition that is visible between `from` and `to`.
template <class Draw>
void Repeat(float start, float width, float from, float to, Draw draw) {
    for (float x = start + std::floor((from - start) / width) * width; x < to; x += width) draw(x);
}

// The distant background. It keeps its size when the camera zooms, and scrolls more slowly than the ground.
class Backdrop : public Visual {
public:
    void Draw(Painter& painter) override {
        const Rect screen = painter.GetClip();
        const Vec2 origin = painter.transform * Vec2{};
        painter.transform = {};
        DrawSky(painter, {{}, {screen.size.x, std::min(origin.y, screen.size.y)}});
        painter.Draw(FindPicture("grenade/sun"),
                     {{300 + origin.x * 0.03f, screen.size.y * 0.72f - 760}, {400, 400}});
        const auto wind = static_cast<float>(std::fmod(Now().gameTime * 7, stripStep));
        DrawStrip(painter, "grenade_town/clouds", {origin.x * 0.1f + wind, screen.size.y * 0.1f});
        DrawStrip(painter, "grenade_town/far", {origin.x * 0.2f, origin.y - stripHeight});
        DrawStrip(painter, "grenade_town/near", {origin.x * 0.4f, origin.y - stripHeight});
        DrawStrip(painter, "grenade_town/park", {origin.x * 0.6f, origin.y - stripHeight});
    }

private:
    // Stretches a single column of the sky's picture, because rows of one colour are the cheapest to draw.
    static void DrawSky(Painter& painter, Rect area) {
        Picture sky = FindPicture("grenade_town/sky", 0.25f);
        sky.uvMin.x = sky.uvMax.x = (sky.uvMin.x + sky.uvMax.x) / 2;
        painter.Draw(sky, area.Inset(-8));
    }

    static void DrawStrip(Painter& painter, const char* picture, Vec2 corner) {
        Repeat(corner.x, stripStep, 0, painter.GetClip().End().x, [&](float x) {
            painter.Draw(FindPicture(picture), {{x, corner.y}, {stripWidth, stripHeight}});
        });
    }
};

class Ground : public Visual {
public:
    void Draw(Painter& painter) override {
        painter.transform = TurnedForPictures(painter.transform);
        const Affine toGround = painter.transform.Inverse();
        const Vec2 from = toGround * painter.GetClip().position, to = toGround * painter.GetClip().End();
        painter.Fill({{from.x, 1}, to - Vec2{from.x, 0}}, earth);
        Repeat(0, groundTile - 0.1f, from.x, to.x, [&](float x) {
            painter.Draw(FindPicture("grenade_ground/ground"), {{x, -1}, {groundTile, groundTile}});
        });
    }
};

// A rectangle around its object, filled with one square drawing that repeats along the longer side, and
// outlined.
class Masonry : public Visual {
public:
    Masonry(const char* picture, Vec2 size) : picture(picture), size(size) {}

    void Draw(Painter& painter) override {
        const bool stands = size.y > size.x;
        const Vec2 lying = stands ? Vec2{size.y, size.x} : size;
        painter.transform = TurnedForPictures(painter.transform) * Affine::From({}, stands ? -90 : 0, {1, 1});
        const Rect area = {lying * -0.5f, lying};
        const float pieces = std::max(1.0f, std::round(lying.x / lying.y / 1.2f)), length = lying.x / pieces;
        for (float piece = 0; piece < pieces; ++piece) {
            painter.Draw(FindPicture(picture),
                         {area.position + Vec2{piece * length, 0}, {length + 0.04f, lying.y}});
        }
        const Rect rim = area.Inset(-outline / 2);
        for (const float side : {0.0f, 1.0f}) {
            painter.Fill({rim.position + Vec2{0, side * lying.y}, {rim.size.x, outline}}, theme::ink);
            painter.Fill({rim.position + Vec2{side * lying.x, 0}, {outline, rim.size.y}}, theme::ink);
        }
    }

private:
    const char* picture;
    Vec2 size;
};

Object& AddMasonry(Object& parent, const char* picture, Vec2 foot, Vec2 size, int order) {
    return Create(picture, &parent, [&](Object& object) {
        object.position = {foot.x, foot.y + size.y / 2};
        object.Add<Masonry>(picture, size).order = order;
    });
}

void AddPole(Object& parent, Vec2 from, Vec2 to, float width, Color color) {
    Object& pole = Create("Pole", &parent);
    for (const auto& [lineWidth, lineColor] :
         {std::pair(width + 2 * outline, theme::ink), std::pair(width, color)}) {
        auto& line = pole.Add<LineVisual>();
        line.points = {from, to};
        line.startWidth = line.endWidth = lineWidth;
        line.startColor = line.endColor = lineColor;
        line.order = parabolic_order::frames;
    }
}

void AddStilts(Object& parent, const ParabolicWall& deck) {
    constexpr float bayWidth = 8, storey = 8, rim = 0.7f;
    const float width = deck.size.x - 2 * rim, left = deck.at.x - width / 2;
    const float bays = std::max(1.0f, std::round(width / bayWidth)), bay = width / bays;
    const float storeys = std::max(1.0f, std::round(deck.at.y / storey)), height = deck.at.y / storeys;
    for (float x = left; x < left + width - rim; x += bay) {
        for (float y = 0; y < deck.at.y - rim; y += height) {
            AddPole(parent, {x, y}, {x + bay, y + height}, 0.3f, timber);
            AddPole(parent, {x + bay, y}, {x, y + height}, 0.3f, timber);
        }
    }
    for (float x = left; x < left + width + rim; x += bay)
        AddPole(parent, {x, 0}, {x, deck.at.y}, 0.55f, timber);
}

Collider& MakeSolid(Object& object, Vec2 size) {
    object.tag = "Wall";
    auto& collider = object.Add<Collider>();
    collider.size = size;
    return collider;
}

}  // namespace

void BuildParabolicScenery() {
    Create("Scenery", nullptr, [](Object& scenery) {
        scenery.Add<Backdrop>().order = draw_order::sky;
        scenery.Add<Ground>().order = parabolic_order::ground;
        // A grenade that flies past the end of this ground hits nothing, and bursts when its time is up.
        Object& ground = Create("Ground", &scenery);
        ground.position = {12, -5};
        MakeSolid(ground, {90, 10});

        Object& bunker = Create("Bunker", &scenery);
        bunker.position = {bunkerTop.x, bunkerTop.y / 2};
        bunker.Add<Sprite>("grenade_bunker/bunker", Vec2{9, 13}).order = parabolic_order::walls;
        MakeSolid(bunker, {7, bunkerTop.y});
    });
}

void AddParabolicWall(Object& parent, const ParabolicWall& wall) {
    using Kind = ParabolicWall::Kind;
    const char* picture = wall.kind == Kind::Concrete ? "grenade/concrete"
                          : wall.kind == Kind::Girder ? "grenade/girder"
                                                      : "grenade/planks";
    Collider& collider =
        MakeSolid(AddMasonry(parent, picture, wall.at, wall.size, parabolic_order::walls), wall.size);
    if (wall.kind != Kind::Concrete) collider.layer = latticeLayer;
    if (wall.kind == Kind::Deck) AddStilts(parent, wall);
}

void AddCrane(Object& parent, Vec2 hook) {
    const float top = hook.y + craneChain;
    AddPole(parent, {hook.x + craneReach, 0}, {hook.x + craneReach, top + 4.5f}, 0.8f, steel);
    AddPole(parent, {hook.x + craneReach, top + 4.3f}, {hook.x - 1, top + girderWidth}, 0.05f, steel);
    AddMasonry(parent, "grenade/jib", {hook.x + craneReach / 2, top}, {craneReach + 5, girderWidth},
               parabolic_order::frames + 1);
    Create("Chain", &parent, [&](Object& chain) {
        chain.position = {hook.x, hook.y + craneChain / 2};
        chain.Add<Sprite>("grenade/chain", Vec2{craneChain, craneChain}).order = parabolic_order::frames;
    });
}

void AddWheelStand(Object& hub) {
    for (const float side : {-5.0f, 5.0f}) AddPole(hub, {}, {side, -hub.position.y - 0.5f}, 0.8f, steel);
}

void AddHangers(Object& deck, float width, float height) {
    for (const float side : {-0.45f, 0.45f}) AddPole(deck, {side * width, 0}, {0, height}, 0.12f, steel);
}
