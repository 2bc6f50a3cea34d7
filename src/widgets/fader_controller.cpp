#include "widgets/fader_controller.h"

#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"

namespace {

const NamedAsset<FaderTipListSO> loadingTips("loading");
constexpr float secondsWithoutDetails = 0.2f;

const AssetClasses<FaderTipSO, FaderTipListSO> tipClasses;

}  // namespace

void FaderController::FadeIn(float fadeTime, std::function<void()> onFinish, float delay) {
    ActivateFaderEffects();
    StartFade(0, 1, fadeTime, delay, std::move(onFinish), [this] {
        fading = false;
        if (const auto finish = std::exchange(unfinished, {})) finish();
    });
}

void FaderController::FadeOut(float fadeTime, std::function<void()> onFinish, float delay) {
    canvasGroup->SetEnabled(true);
    StartFade(1, 0, fadeTime, delay, std::move(onFinish), [this] {
        const int fade = fadeNumber;
        if (const auto finish = std::exchange(unfinished, {})) finish();
        if (fade != fadeNumber) return;  // `finish` has started another fade
        fading = false;
        canvasGroup->blocksTouches = false;
        DeactivateFaderEffects();
    });
}

void FaderController::StartFade(float from, float to, float fadeTime, float delay,
                                std::function<void()> onFinish, std::function<void()> onEnd) {
    ++fadeNumber;
    canvasGroup->blocksTouches = true;
    tween::Kill(*canvasGroup);
    const auto interrupted = std::exchange(unfinished, std::move(onFinish));
    canvasGroup->alpha = from;
    fading = true;
    tween::To(*canvasGroup, &Group::alpha, to, fadeTime)
        .SetEase(Ease::Linear)
        .SetDelay(delay)
        .OnComplete(std::move(onEnd));
    if (interrupted) interrupted();
}

void FaderController::InmeadiateFadeIn() {
    ActivateFaderEffects();
    canvasGroup->alpha = 1;
}

void FaderController::ActivateFaderEffects() {
    for (FaderEffect* effect : faderEffects) effect->ActivateEffect();
}

void FaderController::DeactivateFaderEffects() {
    for (FaderEffect* effect : faderEffects) effect->DeactivateEffect();
}

void FaderPatience::ActivateEffect() {
    DeactivateEffect();
    tween::To(*details, &Group::alpha, 1.0f, 0.2f).SetDelay(secondsWithoutDetails);
}

void FaderPatience::DeactivateEffect() {
    tween::Kill(*details);
    details->alpha = 0;
}

void FaderSkin::ActivateEffect() {
    for (const FaderSkinToSprite& skin : faderSkinToSprite) {
        if (skin.faderSkin != currentFaderSkin) continue;
        faderImage->picture = skin.faderSprite;
        return;
    }
}

void FaderText::ActivateEffect() {
    activated = true;
    counter = 0;
}

void FaderText::Update() {
    if (!activated) return;
    counter += Now().frameSeconds;
    if (counter <= period) return;
    faderText->text = originalText;
    for (int i = 0; i < dotCounter; ++i) faderText->text += dotFormat;
    dotCounter = dotCounter + 1 < maxDots ? dotCounter + 1 : 0;
    counter = 0;
}

FaderTipSO* FaderTipListSO::GetTipByIndex(int index) const {
    return tips.empty() ? nullptr : tips[index % tips.size()];
}

void FaderTipSystem::ShowTipRandom() {
    if (!tips || tips->tips.empty()) return;
    shownIndex = RandomInt(0, static_cast<int>(tips->tips.size()));
    ShowTip(tips->GetTipByIndex(shownIndex));
}

void FaderTipSystem::ActivateEffect() {
    if (tips) ShowTip(tips->GetTipByIndex(++shownIndex));
}

void FaderTipSystem::ShowTip(const FaderTipSO* tip) {
    if (tip) tipText->text = "<color=#FFD23F>Tip:</color> " + tip->message;
}

Object& CreateFader() {
    return CreateCanvas("Fader", canvas_order::fader, [](Object& object) {
        FaderController& fader = object.Add<FaderController>();
        fader.canvasGroup = &object.Add<Group>();
        fader.canvasGroup->alpha = 0;
        fader.canvasGroup->blocksTouches = false;
        AddPlain(object, Fill(), theme::back);

        Box& details = AddBox(object, Fill());
        FaderPatience& patience = object.Add<FaderPatience>();
        patience.details = &details.GetObject().Add<Group>();
        patience.details->alpha = 0;

        FaderSkin& skin = object.Add<FaderSkin>();
        skin.faderImage = &AddImage(details, {Middle(420), Middle(420, -160)}, "icons/helmet");
        skin.faderSkinToSprite = {{FaderSkinEnum::NORMAL, "icons/helmet"}};

        FaderText& text = object.Add<FaderText>();
        text.faderText =
            &AddLabel(details, {Middle(600), Middle(80, 180)}, "Loading", theme::title, Align::Center);

        FaderTipSystem& tip = object.Add<FaderTipSystem>();
        tip.tips = loadingTips;
        tip.tipText = &AddParagraph(details, {Middle(960), Bottom(180, 160)}, "", theme::detail);
        tip.ShowTipRandom();

        fader.faderEffects = {&patience, &skin, &text, &tip};
    });
}
