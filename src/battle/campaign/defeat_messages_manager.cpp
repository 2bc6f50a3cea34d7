#include "battle/campaign/defeat_messages_manager.h"

#include "battle/fight_scene.h"
#include "engine/clock.h"
#include "engine/interface/touch.h"
#include "engine/objects/tween.h"
#include "platform/preferences.h"
#include "records/onboarding/lessons.h"
#include "widgets/canvas_order.h"
#include "widgets/simple_panel.h"

namespace {

constexpr const char* tipsWindow = "Defeat";
constexpr const char* timesShown = "DefeatTips";  // counted on this device
constexpr int mostTimesShown = 10;                // by then, a player who is stuck knows the tips
constexpr float darkeningSeconds = 0.3f, secondsToTips = 1, blackSeconds = 1, clearingSeconds = 1;
constexpr float longestDelay = 30;  // by then, the soldier has long been fighting again

// If the lesson about a lost boss has already opened the tips, there is nothing to wait for.
bool MayTipsCome() {
    return IsScreenOpen(tipsWindow) || (!IsAnyWindowOpen() && !IsAnyTabOpen() && GetTouches().empty());
}

}  // namespace

void BuildDefeatMessages() {
    CreateCanvas("Blackness of defeat", canvas_order::fightCover, [](Object& canvas) {
        canvas.Add<DefeatMessagesManager>().DefeatMessagesUI = canvas.Add<DefeatMessagesUI>();
    });
}

void DefeatMessagesUI::Wake() {
    Image& black = AddImage(*this, {Stretch(), Top(0, fightHeight)}, "", theme::curtain);
    blackCourtainCanvasGroup = &black.GetObject().Add<Group>();
    blackCourtainCanvasGroup->alpha = 0;
    blackCourtainCanvasGroup->GetObject().SetActive(false);
}

void DefeatMessagesUI::SetLostMessages() {
    blackness.Stop();
    blackness = StartRoutine(LostMessagesCoroutine());
}

Routine DefeatMessagesUI::LostMessagesCoroutine() {
    Group& black = *blackCourtainCanvasGroup;
    black.GetObject().SetActive(true);
    tween::Kill(black);
    tween::To(black, &Group::alpha, 1.0f, darkeningSeconds);
    co_await Seconds(secondsToTips);
    if (AreTipsWanted()) {
        tips.Stop();  // tips of an earlier defeat may still be waiting
        tips = StartRoutine(ShowTipsSequence());
    }
    co_await Seconds(blackSeconds);
    tween::To(black, &Group::alpha, 0.0f, clearingSeconds);
    co_await Seconds(clearingSeconds);
    black.GetObject().SetActive(false);
}

bool DefeatMessagesUI::AreTipsWanted() const {
    const FunelUnitSO* lesson = GetLessonState().currentFunelModel;
    return canReapearTipsPanel && preferences::GetInt(timesShown) < mostTimesShown &&
           (!IsLessonRunning() || (lesson && lesson->isAboutDefeat));
}

Routine DefeatMessagesUI::ShowTipsSequence() {
    // The soldier may also fall while the player digs, summons or buys. Then the tips wait until that is
    // done. If that takes long, they are left for the next defeat.
    const double latest = Now().gameTime + longestDelay;
    if (!MayTipsCome()) co_await Until(MayTipsCome);
    if (Now().gameTime > latest || !AreTipsWanted()) co_return;
    canReapearTipsPanel = false;
    preferences::SetInt(timesShown, preferences::GetInt(timesShown) + 1);
    if (!IsScreenOpen(tipsWindow)) OpenScreen(tipsWindow);
    co_await Until([] { return !IsScreenOpen(tipsWindow); });
    co_await Seconds(secondsToReapearTipsPanel);
    canReapearTipsPanel = true;
}
