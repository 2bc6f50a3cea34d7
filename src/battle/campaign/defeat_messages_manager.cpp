#include "battle/campaign/defeat_messages_manager.h"

#include <functional>

#include "engine/objects/tween.h"
#include "records/onboarding/lessons.h"
#include "widgets/audio_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/simple_panel.h"

namespace {

constexpr const char* tipsWindow = "Defeat";
constexpr float darkeningSeconds = 0.3f, secondsToTips = 1, blackSeconds = 1, clearingSeconds = 1;

}  // namespace

void BuildDefeatMessages() {
    CreateCanvas("Blackness of defeat", canvas_order::defeat, [](Object& canvas) {
        canvas.Add<DefeatMessagesManager>().DefeatMessagesUI = canvas.Add<DefeatMessagesUI>();
    });
}

void DefeatMessagesUI::Wake() {
    blackCourtainCanvasGroup = &AddImage(*this, Fill(), "", theme::curtain).GetObject().Add<Group>();
    blackCourtainCanvasGroup->alpha = 0;
    blackCourtainCanvasGroup->GetObject().SetActive(false);
}

void DefeatMessagesUI::SetLostMessages() {
    blackness.Stop();
    blackness = StartRoutine(LostMessagesCoroutine());
}

Routine DefeatMessagesUI::LostMessagesCoroutine() {
    // Who is busy behind a tab is not left in the dark.
    GetObject().Get<Canvas>()->sortOrder = IsAnyTabOpen() ? canvas_order::fightCover : canvas_order::defeat;
    Group& black = *blackCourtainCanvasGroup;
    black.GetObject().SetActive(true);
    SetFightDistant();
    tween::Kill(black);
    tween::To(black, &Group::alpha, 1.0f, darkeningSeconds);
    co_await Seconds(secondsToTips);
    if (AreTipsWanted()) StartRoutine(ShowTipsSequence());
    co_await Seconds(blackSeconds);
    tween::To(black, &Group::alpha, 0.0f, clearingSeconds);
    co_await Seconds(clearingSeconds);
    black.GetObject().SetActive(false);
    SetFightDistant();
}

bool DefeatMessagesUI::AreTipsWanted() const {
    const FunelUnitSO* lesson = GetLessonState().currentFunelModel;
    return canReapearTipsPanel && (!IsLessonRunning() || (lesson && lesson->isAboutDefeat));
}

Routine DefeatMessagesUI::ShowTipsSequence() {
    // The soldier also falls while the player digs, summons or buys: the tips wait their turn.
    const auto isBusy = [] { return IsAnyWindowOpen() || IsAnyTabOpen(); };
    if (isBusy()) co_await Until(std::not_fn(isBusy));
    if (!AreTipsWanted()) co_return;
    canReapearTipsPanel = false;
    OpenScreen(tipsWindow);
    co_await Until([] { return !IsScreenOpen(tipsWindow); });
    SetFightDistant();
    co_await Seconds(secondsToReapearTipsPanel);
    canReapearTipsPanel = true;
}

void DefeatMessagesUI::HideTipsPanel() { CloseScreen(tipsWindow); }

// Behind the black and the tips the fight goes on, but further away.
void DefeatMessagesUI::SetFightDistant() {
    const bool isCovered =
        blackCourtainCanvasGroup->GetObject().IsActive() || IsScreenOpen(tipsWindow) || IsAnyTabOpen();
    if (auto* audio = Singleton<AudioManager>::get()) audio->SetReducedGameVolume(isCovered);
}
