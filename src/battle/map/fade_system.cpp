#include "battle/map/fade_system.h"

#include "engine/interface/canvas.h"
#include "engine/objects/tween.h"

void FadeSystem::FadeIn(float duration, AfterFade after) {
    if (!canvasGroup) return;
    tween::Kill(*canvasGroup);
    canvasGroup->blocksTouches = true;
    tween::To(*canvasGroup, &Group::alpha, 1.0f, duration).OnComplete([this, after] {
        if (after == AfterFade::Tell) OnFadeInCompleted.Raise();
    });
}

void FadeSystem::FadeOut(float duration) {
    if (!canvasGroup) return;
    tween::Kill(*canvasGroup);
    tween::To(*canvasGroup, &Group::alpha, 0.0f, duration).OnComplete([this] {
        canvasGroup->blocksTouches = false;
        OnFadeOutCompleted.Raise();
    });
}
