#include "modes/mine/mine_effects.h"

#include <fmt/format.h>

#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "widgets/celebration.h"

namespace {

constexpr int fewPieces = 7;  // fewer pieces than this are tripled, so that the player notices them
constexpr float flightSeconds = 0.9f, quantitySeconds = 1;
constexpr float quantityRise = 110;  // units

Place Around(Vec2 point, Vec2 size) { return At(point.x - size.x / 2, point.y - size.y / 2, size.x, size.y); }

}  // namespace

Image& MineEffects::AddPicture(Vec2 point, float size, const std::string& picture, float seconds) {
    Image& image = AddImage(*this, Around(point, {size, size}), picture);
    DestroyAfter(image.GetObject(), seconds);
    return image;
}

ParticleImage& MineEffects::AddBurst(Vec2 point, const std::string& picture, float size, int count,
                                     float seconds) {
    ParticleImage& burst = AddPicture(point, size, "", seconds).GetObject().Add<ParticleImage>();
    burst.picture = picture;
    burst.size = {size, size};
    burst.burst = count;
    burst.seconds = seconds;
    burst.speed = 520;
    burst.gravity = 1900;
    return burst;
}

Routine MineEffects::Flip(Ref<Image> image, std::string pictures, int count, float seconds) {
    for (int frame = 1; frame <= count && image; ++frame) {
        image->picture = fmt::format("{}_{}", pictures, frame);
        co_await Seconds(seconds / static_cast<float>(count + 1));
    }
}

void MineEffects::ShowChips(Vec2 point, Color color, int count) {
    StartRoutine(Flip(AddPicture(point, 190, "", 0.3f), "effects/dust", 3, 0.3f));
    for (const auto& [picture, size] : {std::pair("mine/chip", 44.0f), std::pair("mine/crumb", 24.0f)}) {
        ParticleImage& chips = AddBurst(point, picture, size, count, 0.6f);
        chips.color = color;
        chips.Play();
    }
}

void MineEffects::ShowSpark(Vec2 point) {
    StartRoutine(Flip(AddPicture(point, 190, "", 0.2f), "effects/hit", 3, 0.2f));
}

void MineEffects::ShowLoot(Vec2 point, const TileLoot& loot) {
    const int count = !loot.kind ? 1 : loot.pieces < fewPieces ? loot.pieces * 3 : loot.pieces;
    ParticleImage& pieces = AddBurst(point, loot.picture, loot.kind ? 54 : 120, count, flightSeconds);
    pieces.attractor = findCounter(loot.kind);
    pieces.gravity = pieces.attractor || !loot.kind ? 0 : 700;
    pieces.speed = loot.kind ? 560 : 60;
    pieces.Play();
    if (!loot.amount.empty()) ShowRewardQuantitySequence(point, loot);
}

void MineEffects::ShowRewardQuantitySequence(Vec2 point, const TileLoot& loot) {
    const std::string text = fmt::format("<sprite={}>+{}", loot.picture, loot.amount);
    Label& label = AddLabel(*this, Around(point, {320, 70}), text, {48, theme::number}, Align::Center);
    Object& object = label.GetObject();
    SpringFrom(object, 0.4f, 0.25f);
    tween::MoveLocalY(object, object.position.y - quantityRise, quantitySeconds);
    tween::To(*object.Get<Box>(), &Box::alpha, 0.0f, 0.25f).SetDelay(quantitySeconds - 0.25f);
    DestroyAfter(object, quantitySeconds);
}

void MineEffects::ShowDrill(Vec2 from, Vec2 to, float seconds) {
    constexpr float leavingSeconds = 0.15f;
    Image& drill = AddPicture(from, 230, "", seconds + leavingSeconds);
    Object& object = drill.GetObject();
    tween::Count(drill, 0, 1, seconds, [&drill](float part) {
        drill.picture = static_cast<int>(part * 14) % 2 == 0 ? "mine/drill_1" : "mine/drill_2";
    }).SetEase(Ease::Linear);
    tween::MoveLocalY(object, object.position.y + to.y - from.y, seconds).SetEase(Ease::Linear);
    tween::Scale(object, 0, leavingSeconds).SetDelay(seconds);
}

void MineEffects::ShowBomb(Vec2 point, float fuseSeconds) { StartRoutine(Explode(point, fuseSeconds)); }

Routine MineEffects::Explode(Vec2 point, float fuseSeconds) {
    Image& bomb = AddPicture(point, 110, "icons/bomb", fuseSeconds);
    tween::Scale(bomb.GetObject(), 1.7f, fuseSeconds).SetEase(Ease::InBack);
    tween::To(bomb, &Image::color, theme::danger, fuseSeconds);
    co_await Seconds(fuseSeconds);
    co_await Flip(AddPicture(point, 700, "", 0.45f), "effects/explosion", 6, 0.4f);
}
