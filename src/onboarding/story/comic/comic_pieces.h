#pragma once

#include "engine/interface/build.h"
#include "engine/objects/tween.h"

class InterfaceFigure;
class ModularZombieSkinSO;
class PlayerUIAvatar;

// Building blocks for the panels of a comic. Positions are measured from the middle of the panel, or from the
// point around which the parent piece turns. y points down, and angles run clockwise.

// A drawing from art/onboarding/ whose origin is at the object's position. As an image, it can be tinted,
// replaced and partly filled.
class ComicPiece : public Image {
public:
    void Draw(Painter& painter, Rect area) override;
};

struct Spot {
    float x = 0, y = 0;
    float size = 1;
    float angle = 0;
};

// Adds an invisible object that holds pieces which move together.
Object& AddJoint(Parent parent, const Spot& spot);
ComicPiece& AddPiece(Parent parent, const std::string& picture, const Spot& spot = {}, Color color = {});
// Adds a sound effect in letters, such as "POW!".
Object& AddNoise(Parent parent, const std::string& word, const Spot& spot, Color color);
// Adds rays that turn on a plain background.
void AddRays(Parent parent, Color back, Color rays);

// Both place the figure with its feet at `spot`.
PlayerUIAvatar& AddComicHero(Parent parent, const Spot& spot);
InterfaceFigure& AddComicZombie(Parent parent, ModularZombieSkinSO* skin, const Spot& spot,
                                const std::string& motion);

// --- Endless motions; `seconds` is the time in one direction ---

Tween Sway(Parent piece, float degrees, float seconds);  // to both sides of its current angle
Tween Hover(Parent piece, Vec2 way, float seconds);
Tween Throb(Parent piece, Vec2 growth, float seconds);
Tween Blink(Image& piece, float seconds);
// The piece appears, drifts along `way` and fades, again and again.
Tween Drift(Parent piece, Vec2 way, float seconds, float delay);

// --- Motions that happen once ---

// Switches the piece on, and lets it pop up to its full size.
void SpringUp(Parent piece);
