#include "widgets/unlock_information_display.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/drawing/text.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "widgets/canvas_order.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

// These places keep the notice off a window's title, and off the prizes below the header of a full screen.
constexpr float shownTopOverWindow = 2, shownTopInFullScreen = 340;
constexpr float height = 50, distance = 20;
constexpr float slideSeconds = 0.5f;
constexpr float fadeInSeconds = 0.4f;
constexpr float secondsToTapAgain = 3;

// Returns how far the largest letters extend above the others.
float FindExcess(const Label& label) {
    float largest = label.style.size;
    for (const TextLine& line : LayOutText(label.text, label.style)) {
        for (const TextPiece& piece : line.pieces) largest = std::max(largest, piece.size);
    }
    return CapitalHeight(label.style) * (largest / label.style.size - 1);
}

}  // namespace

void UnlockInformationDisplay::Wake() {
    rest = &AddBox(*this, {}, "Notice");
    Frame& surface = AddFrame(*rest, Fill(), frames::panel, theme::well, 0.6f);
    surface.receivesTouches = false;
    fadingSurface = &surface.GetObject().Add<Group>();
    fadingSurface->alpha = 0;
    fadingSurface->blocksTouches = false;
    information = &AddLabel(surface, {Stretch(20, 20), Bottom(0, height)}, "", theme::name, Align::Center);
}

void UnlockInformationDisplay::StartSequence(std::string specification) {
    StopAllRoutines();
    const float top = IsFramedWindowOpen() ? shownTopOverWindow
                      : IsAnyWindowOpen()  ? shownTopInFullScreen
                                           : shownTop;
    information->text = specification.empty() ? "Coming soon!" : specification;
    rest->GetObject().SetActive(true);
    rest->SetPlace({Middle(820), Top(top - distance, height + FindExcess(*information))});
    Object& surface = fadingSurface->GetObject();
    tween::Kill(*fadingSurface);
    tween::Kill(surface);
    fadingSurface->alpha = 0;
    tween::To(*fadingSurface, &Group::alpha, 1.0f, fadeInSeconds);
    surface.position = {};
    PlayLockedMenuAudio();
    tween::MoveLocalY(surface, distance, slideSeconds);
    StartRoutine(FadeOut());
}

void UnlockInformationDisplay::Hide() { rest->GetObject().SetActive(false); }

Routine UnlockInformationDisplay::FadeOut() {
    co_await Seconds(slideSeconds + fadeOutStart);
    tween::Kill(*fadingSurface);
    tween::To(*fadingSurface, &Group::alpha, 0.0f, fadeOutDuration).OnComplete([this] {
        fadingSurface->GetObject().position = {};
        messageDone = true;
    });
}

void ShowNotice(std::string text) {
    if (auto* banner = Singleton<UnlockInformationDisplay>::get()) banner->StartSequence(std::move(text));
}

bool SecondTap::IsMade(std::string request) {
    const double now = Now().gameTime;
    if (now <= endsAt) return true;
    endsAt = now + secondsToTapAgain;
    ShowNotice(std::move(request));
    return false;
}

void BuildNotices() {
    CreateCanvas("Notices", canvas_order::notices,
                 [](Object& canvas) { canvas.Add<UnlockInformationDisplay>(); });
}
