#pragma once

#include "engine/interface/build.h"
#include "engine/objects/tween.h"

class InterfaceFigure;
class ModularZombieSkinSO;
class PlayerUIAvatar;

// What the panels of a comic are put together from. Every place is counted from the middle of the panel, or
// from the point on which the parent piece turns; y points down, and angles run clockwise.

// A drawing of art/onboarding/ with its own zero on the object's place. As an image it can be tinted,
// exchanged and filled up.
class ComicPiece : public Image {
public:
    void Draw(Painter& painter, Rect area) override;
};

struct Spot {
    float x = 0, y = 0;
    float size = 1;
    float angle = 0;
};

// Nothing to see: it holds pieces that move together.
Object& AddJoint(Parent parent, const Spot& spot);
ComicPiece& AddPiece(Parent parent, const std::string& picture, const Spot& spot = {}, Color color = {});
// A noise in letters: "POW!"
Object& AddNoise(Parent parent, const std::string& word, const Spot& spot, Color color);
// Rays that turn before an even colour.
void AddRays(Parent parent, Color back, Color rays);

// Both stand with their feet on the spot.
PlayerUIAvatar& AddComicHero(Parent parent, const Spot& spot);
InterfaceFigure& AddComicZombie(Parent parent, ModularZombieSkinSO* skin, const Spot& spot,
                                const std::string& motion);

// --- Motions that never end; `seconds` is one way ---

Tween Sway(Parent piece, float degrees, float seconds);  // to both sides of how it stands
Tween Hover(Parent piece, Vec2 way, float seconds);
Tween Throb(Parent piece, Vec2 growth, float seconds);
Tween Blink(Image& piece, float seconds);
// Comes out of nothing, drifts along `way` and fades, again and again.
Tween Drift(Parent piece, Vec2 way, float seconds, float delay);

// --- Once ---

// Switches it on, and lets it jump to the size it has.
void SpringUp(Parent piece);
