#pragma once

#include <string>

#include "engine/drawing/sprite.h"

class FieldScenery;
class HordeSurvivalMapData;

// A field is seen from above: both coordinates of the world lie on its ground.

// The ground, without end, and what stands on it.
void BuildField(const std::string& groundPicture, const FieldScenery* scenery);
// Around the map, but for where a house stands on its edge.
void BuildFence(const HordeSurvivalMapData& map);

// A picture below `parent`, `width` world units wide; 0 leaves it its own size.
Sprite& AddSprite(Object& parent, const std::string& picture, Vec2 place, float width, int order);
Sprite& AddGroundShadow(Object& unit, float width);

inline Vec3 OnGround(Vec2 place) { return {place.x, place.y, 0}; }
inline Vec2 PlaceOf(const Component& thing) { return thing.GetObject().GetWorldPosition().Flat(); }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
// One unit long; zero for a way that leads nowhere.
Vec2 DirectionOf(Vec2 way);
// Never past it.
Vec2 MoveTowards(Vec2 from, Vec2 to, float step);
// Anywhere within `reach` to each side.
Vec2 Scatter(Vec2 place, float reach);
