#include "battle/campaign/victory_vfx.h"

#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "widgets/celebration.h"

namespace {

constexpr TextStyle letters = {136, theme::number};
constexpr float fall = 400;   // screen units that the lettering falls while it fades
constexpr float lift = -105;  // from the middle of the fight: between the top buttons and the fallen boss

// Where the stars land, around the lettering.
constexpr Vec3 checkpoints[] = {{-430, 60}, {-300, -110}, {-140, 150}, {0, -125},
                                {150, 160}, {310, -105},  {430, 70}};
constexpr float starHeight = 130;  // how high the stars fly

}  // namespace

void VictoryVFX::Wake() {
    stars = &AddBox(*this, Fill(), "Stars").GetObject();  // behind the letters
    Box& box = AddBox(*this, Center(900, 220), "Victory");
    victoryTransform = &box.GetObject();
    surface = &victoryTransform->Add<Group>();
    surface->blocksTouches = false;
    AddLabel(box, Fill(), "VICTORY!", letters, Align::Center);
    Reset();
}

void VictoryVFX::Reset() {
    tween::Kill(*victoryTransform);
    tween::Kill(*surface);
    surface->alpha = 0;
    victoryTransform->scale = {0, 0};
    victoryTransform->position = {0, lift, 0};
}

void VictoryVFX::StartVictorySequence() {
    sequence.Stop();
    sequence = StartRoutine(VictorySequence());
}

// Squashes and stretches the letters, like something soft that lands.
Routine VictoryVFX::VictorySequence() {
    const float pace = BattleSeconds(1);
    Object& text = *victoryTransform;
    auto stretch = [&text](float Vec2::* axis, float to, float seconds, float back, float backSeconds) {
        tween::To(text, text.scale.*axis, to, seconds).OnComplete([&text, axis, back, backSeconds] {
            tween::To(text, text.scale.*axis, back, backSeconds);
        });
    };
    Reset();
    surface->alpha = 1;
    tween::Scale(text, 1, 0.05f * pace);
    co_await Seconds(0.05f * pace);
    stretch(&Vec2::y, 1.5f, 0.02f * pace, 1.7f, 0.04f * pace);
    co_await Seconds(0.05f * pace);
    tween::Kill(text);
    tween::To(text, text.scale.y, 1, 0.02f * pace);
    stretch(&Vec2::x, 1.4f, 0.1f * pace, 1, 0.1f * pace);
    co_await Seconds(0.1f * pace);
    stretch(&Vec2::y, 1.3f, 0.1f * pace, 1, 0.1f * pace);
    co_await Seconds(0.1f * pace);
    stretch(&Vec2::x, 1.2f, 0.1f * pace, 1, 0.1f * pace);
    SpringStars(pace);
    co_await Seconds(0.2f * pace);
    Punch(text, 0.07f, 0.15f * pace, 1, 0.5f);
    co_await Seconds(0.5f * pace);
    tween::MoveLocalY(text, lift + fall, 0.5f * pace);
    tween::To(*surface, &Group::alpha, 0.0f, 0.5f * pace);
}

void VictoryVFX::SpringStars(float pace) {
    for (const Vec3& checkpoint : checkpoints) {
        Object& star = AddImage(*stars, Center(84, 84), "icons/star").GetObject();
        tween::Jump(star, GetObject().GetWorldPosition() + Vec3{0, lift, 0} + checkpoint, -starHeight, 1,
                    0.5f * pace);
        tween::Scale(star, 0, 0.25f * pace).SetDelay(0.8f * pace).SetEase(Ease::InBack);
        DestroyAfter(star, 1.5f * pace);
    }
}
