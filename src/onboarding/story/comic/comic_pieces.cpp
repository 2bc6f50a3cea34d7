#include "onboarding/story/comic/comic_pieces.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "visuals/player_ui_avatar.h"

namespace {

constexpr float figureHeight = 300, noiseSize = 64;
constexpr float secondsPerTurnOfRays = 40;

Object& AddFigureBox(Parent parent, const Spot& spot) {
    const Place aboveFeet = {Middle(figureHeight), Middle(figureHeight, -figureHeight * 0.465f)};
    return AddBox(AddJoint(parent, spot), aboveFeet).GetObject();
}

}  // namespace

void ComicPiece::Draw(Painter& painter, Rect) {
    if (fill <= 0 || color.a == 0) return;
    const Picture& drawing = FindPicture(picture);
    const bool isCut = fill < 1;
    if (isCut) painter.PushClip({drawing.box.position, {drawing.box.size.x, drawing.box.size.y * fill}});
    painter.Draw(drawing, color);
    if (isCut) painter.PopClip();
}

Object& AddJoint(Parent parent, const Spot& spot) {
    Object& joint = AddBox(parent, {Middle(0, spot.x), Middle(0, spot.y)}, "Piece").GetObject();
    joint.scale = {spot.size, spot.size};
    joint.angle = spot.angle;
    return joint;
}

ComicPiece& AddPiece(Parent parent, const std::string& picture, const Spot& spot, Color color) {
    auto& piece = AddJoint(parent, spot).Add<ComicPiece>();
    piece.picture = picture;
    piece.color = color;
    return piece;
}

Object& AddNoise(Parent parent, const std::string& word, const Spot& spot, Color color) {
    Object& noise = AddJoint(parent, spot);
    AddLabel(noise, Center(600, 2 * noiseSize), word, {noiseSize, color}, Align::Center);
    return noise;
}

void AddRays(Parent parent, Color back, Color rays) {
    AddImage(parent, Fill(-20), "", back);
    Object& wheel = AddPiece(parent, "comic_cast/rays", {}, rays).GetObject();
    tween::Rotate(wheel, 360, secondsPerTurnOfRays).SetEase(Ease::Linear).Loop();
}

PlayerUIAvatar& AddComicHero(Parent parent, const Spot& spot) {
    return AddHeroPicture(AddFigureBox(parent, spot), Fill());
}

InterfaceFigure& AddComicZombie(Parent parent, ModularZombieSkinSO* skin, const Spot& spot,
                                const std::string& motion) {
    InterfaceFigure& zombie =
        AddZombiePicture(AddFigureBox(parent, spot), *skin, InterfaceFigure::View::WholeBody);
    zombie.figure.tracks.Set(0, motion, Play::Looped);
    return zombie;
}

// --- Motions ---

Tween Sway(Parent piece, float degrees, float seconds) {
    piece.object.angle -= degrees;
    return tween::Rotate(piece.object, piece.object.angle + 2 * degrees, seconds)
        .SetEase(Ease::InOutSine)
        .Yoyo();
}

Tween Hover(Parent piece, Vec2 way, float seconds) {
    const Vec3 end = piece.object.position + Vec3{way.x, way.y, 0};
    return tween::MoveLocal(piece.object, end, seconds).SetEase(Ease::InOutSine).Yoyo();
}

Tween Throb(Parent piece, Vec2 growth, float seconds) {
    return tween::Scale(piece.object, piece.object.scale + growth, seconds).SetEase(Ease::InOutSine).Yoyo();
}

Tween Blink(Image& piece, float seconds) {
    return tween::To(piece, piece.color, piece.color.WithAlpha(0.15f), seconds)
        .SetEase(Ease::InOutSine)
        .Yoyo();
}

Tween Drift(Parent piece, Vec2 way, float seconds, float delay) {
    Box& box = *piece.object.Get<Box>();
    box.alpha = 0;
    const auto show = [&box, way, start = piece.object.position](float part) {
        box.GetObject().position = start + Vec3{way.x * part, way.y * part, 0};
        box.alpha = std::min(1.0f, 2 * std::sin(part * std::numbers::pi_v<float>));
        box.zoom = 0.6f + 0.6f * part;
    };
    return tween::Count(box, 0, 1, seconds, show).SetEase(Ease::Linear).SetDelay(delay).Loop();
}

void SpringUp(Parent piece) {
    Box& box = *piece.object.Get<Box>();
    piece.object.SetActive(true);
    box.zoom = 0;
    tween::To(box, &Box::zoom, 1.0f, 0.25f).SetEase(Ease::OutBack);
}
