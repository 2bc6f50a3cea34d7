#include "widgets/unlock_information_display.h"

#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "player/unlocking_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

// Above a window it keeps off the title, and in a full screen off the prizes below the head.
constexpr float shownTopOverWindow = 2, shownTopInFullScreen = 340;
constexpr float height = 50, distance = 20;
constexpr float slideSeconds = 0.5f;
constexpr float fadeInSeconds = 0.4f;

}  // namespace

void UnlockInformationDisplay::Wake() {
    rest = &AddBox(*this, {}, "Notice");
    Frame& surface = AddFrame(*rest, Fill(), frames::panel, theme::well, 0.6f);
    surface.receivesTouches = false;
    fadingSurface = &surface.GetObject().Add<Group>();
    fadingSurface->alpha = 0;
    fadingSurface->blocksTouches = false;
    information = &AddLabel(surface, {Stretch(20, 20), Stretch()}, "", theme::name, Align::Center);
}

void UnlockInformationDisplay::Start() {
    if (auto* locks = Singleton<UnlockingManager>::get()) {
        locks->onLockedButtonPressed.Add(*this, &UnlockInformationDisplay::StartSequence);
    }
}

void UnlockInformationDisplay::StartSequence(std::string specification) {
    StopAllRoutines();
    const float top = IsFramedWindowOpen() ? shownTopOverWindow
                      : IsAnyWindowOpen()  ? shownTopInFullScreen
                                           : shownTop;
    rest->SetPlace({Middle(820), Top(top - distance, height)});
    Object& surface = fadingSurface->GetObject();
    tween::Kill(*fadingSurface);
    tween::Kill(surface);
    fadingSurface->alpha = 0;
    tween::To(*fadingSurface, &Group::alpha, 1.0f, fadeInSeconds);
    surface.position = {};
    information->text = specification.empty() ? "Coming soon!" : specification;
    PlayLockedMenuAudio();
    tween::MoveLocalY(surface, distance, slideSeconds);
    StartRoutine(FadeOut());
}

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

void BuildNotices() {
    CreateCanvas("Notices", canvas_order::notices,
                 [](Object& canvas) { canvas.Add<UnlockInformationDisplay>(); });
}
