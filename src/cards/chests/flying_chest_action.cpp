#include "cards/chests/flying_chest_action.h"

#include "engine/interface/particle_image.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"

namespace {

constexpr float chestSize = 124;
constexpr float flightTop = 240;           // below the shelf of event buttons, above the heads
constexpr float inner = 330, outer = 200;  // distances from the middle, and beyond the edge of the screen
constexpr float bobHeight = 44;
constexpr float timeToInOut = 1.2f, timeToMove = 14, timeToUpDown = 0.9f;  // seconds
constexpr float flapDegrees = 30, flapSeconds = 0.11f;

const Sound flutterSound("chest_flutter");

float GetOffScreen() { return GetScreenSize().x / 2 + outer; }

}  // namespace

Image& AddWingedChest(Parent parent, float size) {
    for (const float side : {-1.0f, 1.0f}) {
        Object& shoulder =
            AddBox(parent, {Middle(size * 1.1f, side * size * 0.3f), Middle(size * 1.1f)}, "Wing")
                .GetObject();
        shoulder.scale.x = side;
        Object& wing = AddImage(shoulder, Fill(), "chests/wing").GetObject();
        wing.angle = -flapDegrees / 2;
        tween::Rotate(wing, flapDegrees / 2, flapSeconds).SetEase(Ease::InOutSine).Yoyo();
    }
    return AddImage(parent, Center(size, size), "chests/gold");
}

void FlyingChestAction::Wake() {
    button =
        &AddBareButton(*this, "Winged chest", {Middle(chestSize * 1.7f), Top(flightTop, chestSize * 1.5f)});
    Box& bobbing = AddBox(*button, Fill(), "Bobbing");
    AddImage(bobbing, Center(chestSize * 2, chestSize * 2), "summons/glow", theme::number.WithAlpha(0.6f));
    ParticleImage& trail = AddSparkles(bobbing, Fill(), 0, 130);
    trail.rate = 10;
    trail.size = {30, 30};
    trail.Play();
    chest = &AddWingedChest(bobbing, chestSize);
    bobbing.GetObject().position.y = -bobHeight / 2;
    tween::MoveLocalY(bobbing.GetObject(), bobHeight / 2, timeToUpDown).SetEase(Ease::InOutSine).Yoyo();

    button->OnClick.Add(*this, [this] {
        button->interactable = false;
        OnCaught.Raise();
    });
    button->GetObject().SetActive(false);
}

void FlyingChestAction::MoveIn(const std::string& picture) {
    Object& flier = button->GetObject();
    chest->picture = picture;
    button->interactable = true;
    isLeaving = false;
    flier.SetActive(true);
    GetObject().Get<Box>()->LayOut();
    flier.position.x = GetOffScreen();
    PlayOneShotMiddle(flutterSound);
    path = tween::MoveLocalX(flier, inner, timeToInOut).SetEase(Ease::InOutSine).OnComplete([this, &flier] {
        path = tween::MoveLocalX(flier, -inner, timeToMove).SetEase(Ease::InOutSine).OnComplete([this] {
            MoveOut();
        });
    });
}

void FlyingChestAction::MoveOut() {
    if (!ChestIsFlying() || std::exchange(isLeaving, true)) return;
    Object& flier = button->GetObject();
    path.Kill();
    path =
        tween::MoveLocalX(flier, -GetOffScreen(), timeToInOut).SetEase(Ease::InOutSine).OnComplete([&flier] {
            flier.SetActive(false);
        });
}
