#include "battle/map/fade_system.h"

#include "battle/fight_scene.h"
#include "engine/interface/build.h"
#include "engine/interface/canvas.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "widgets/canvas_order.h"

FadeSystem& BuildFade() {
    Object& canvas = CreateCanvas("Battlefield fade", canvas_order::fightCover);
    Image& cover = AddImage(canvas, {Stretch(), Top(0, fightHeight)}, "", theme::curtain);
    cover.receivesTouches = true;
    auto& group = cover.GetObject().Add<Group>();
    group.alpha = 0;
    group.blocksTouches = false;
    auto& fade = canvas.Add<FadeSystem>();
    fade.canvasGroup = group;
    return fade;
}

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
