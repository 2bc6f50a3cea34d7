#include "widgets/lock_cover.h"

#include "engine/objects/tween.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float springSeconds = 0.35f, replaySeconds = 1.25f;

std::string Explain(const FeatureLock& lock, LockCover::Look look) {
    if (look == LockCover::Look::Slot) return lock.ExplainAtLength(slotLockColor);
    if (look == LockCover::Look::Panel) return lock.ExplainAtLength(panelLockColor);
    return lock.Explain();
}

}  // namespace

void LockCover::Wake() {
    Button& button = AddBareButton(*this, "Lock", Fill());
    button.pressAnimation = false;
    button.OnClick.Add(*this, [this] { ShowNotice(Explain(lock, look)); });
    cover = button.GetObject().Get<Box>();

    Place place = {Right(10, 40), Middle(40)};
    if (look == Look::Corner) {
        place = {Right(-14, 40), Top(-21, 40)};
    } else if (look == Look::Slot) {
        AddFrame(button, Fill(), frames::panel, theme::panel, 0.72f);
        condition = &AddLabel(button, {Stretch(8, 8), {0.62f, 0, 0.9f, 0}}, "", {24, theme::mutedText},
                              Align::Center);
        place = {{0.3f, 0, 0.7f, 0}, {0.16f, 0, 0.6f, 0}};
    } else if (look == Look::Panel) {
        AddFrame(button, Fill(), frames::panel, theme::deepWell.WithAlpha(0.7f));
        // The text has a plate of its own. Without it, the panel's buttons would show through and make the
        // text hard to read.
        Frame& plate =
            AddFrame(button, {Stretch(14, 14), {0.58f, -20, 1, -14}}, frames::panel, theme::well, 0.72f);
        plate.receivesTouches = false;
        condition =
            &AddLabel(plate, {Stretch(24, 24), Stretch(10, 10)}, "", {42, theme::text}, Align::Center);
        place = {Middle(100), {0.58f, -80, 0.58f, 20}};
    }
    padlock = &AddImage(button, place, "icons/lock").GetObject();
}

void LockCover::Enabled() {
    isClosed = !lock.IsOpen();
    Show();
    StartRoutine(Watch(lockCheckSeconds));
}

void LockCover::UnlockAnimation() {
    isClosed = true;
    Show();
    StopAllRoutines();
    StartRoutine(Watch(replaySeconds));
}

Routine LockCover::Watch(float firstLookSeconds) {
    for (float seconds = firstLookSeconds;; seconds = lockCheckSeconds) {
        co_await Seconds(seconds);
        if (isClosed != lock.IsOpen()) continue;
        isClosed = !isClosed;
        isClosed ? Show() : SpringOff();
    }
}

void LockCover::Show() {
    tween::Kill(*cover);
    tween::Kill(*padlock);
    cover->alpha = 1;
    padlock->scale = {1, 1};
    cover->GetObject().SetActive(isClosed);
    if (condition && isClosed)
        condition->text = look == Look::Slot ? lock.NameCondition() : Explain(lock, look);
}

void LockCover::SpringOff() {
    PlayRewardAudio();
    tween::Scale(*padlock, 1.8f, springSeconds);
    tween::To(*cover, &Box::alpha, 0.0f, springSeconds).OnComplete([this] {
        cover->GetObject().SetActive(false);
    });
    OnOpened.Raise();
}

LockCover& AddLockCover(Parent parent, FeatureLock lock, LockCover::Look look) {
    return AddBox(parent, Fill(), "Lock cover").GetObject().Add<LockCover>(std::move(lock), look);
}
