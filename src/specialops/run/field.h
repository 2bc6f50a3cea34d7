#pragma once

#include <string>

#include "engine/drawing/sprite.h"

class FieldScenery;
class HordeSurvivalMapData;

// Fields are seen from above, so x and y are both on the ground.

// Builds the endless ground, and what stands on it.
void BuildField(const std::string& groundPicture, const FieldScenery* scenery);
// Builds a fence around the map, except where a house stands on its edge.
void BuildFence(const HordeSurvivalMapData& map);

// Adds a picture that is `width` world units wide. With a width of 0, it keeps its own size.
Sprite& AddSprite(Object& parent, const std::string& picture, Vec2 place, float width, int order);
Sprite& AddGroundShadow(Object& unit, float width);

inline Vec3 OnGround(Vec2 place) { return {place.x, place.y, 0}; }
inline Vec2 PlaceOf(const Component& thing) { return thing.GetObject().GetWorldPosition().Flat(); }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
// Returns a vector of length 1, or zero if `way` has no length.
Vec2 DirectionOf(Vec2 way);
// Returns the place that is `step` closer to `to`, but never goes past `to`.
Vec2 MoveTowards(Vec2 from, Vec2 to, float step);
// Returns a random place, up to `reach` away from this one in each direction.
Vec2 Scatter(Vec2 place, float reach);
