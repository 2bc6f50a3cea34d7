#include "battle/campaign/rate_app_manager.h"

#include "battle/campaign/global_level_manager.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "framework/string_formatter.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "player/unlocking_manager.h"
#include "startup/services/build_settings.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"

namespace {

constexpr const char* alreadyShown = "RateApp";
constexpr float fadeSeconds = 0.3f;
constexpr float secondsOfVictory = 3.5f;  // which the prompt must not cover

}  // namespace

void RateAppManager::Wake() {
    const DialogParts dialog = AddDialog(*this, "Enjoying the fight?", {900, 760});
    panelRate = &dialog.cover.GetObject().Add<Group>();
    Arrange& stars = AddRow(dialog.panel, {Stretch(40, 40), Top(90, 130)}, 14);
    for (int i = 0; i < 5; ++i) AddImage(stars, At(0, 0, 130, 130), "icons/star");
    AddParagraph(dialog.panel, {Stretch(60, 60), Top(250, 130)},
                 "Five stars from you help other survivors to find us.");
    Button& rate = AddButton(dialog.panel, "Rate", {Stretch(56, 56), Bottom(186, 146)}, theme::buy);
    AddCaption(rate, "Rate now", Fill(14), theme::title);
    Button& later = AddButton(dialog.panel, "Later", {Stretch(56, 56), Bottom(46, 116)}, theme::quiet);
    AddCaption(later, "Later", Fill(14), {46, theme::text});
    rate.OnClick.Add(*this, &RateAppManager::OpenAppRate);
    later.OnClick.Add(*this, &RateAppManager::HidePanel);
    dialog.cover.GetObject().SetActive(false);
    url = FillIn(GetBuildSettings().storePage, TheApplication().identifier);
}

void RateAppManager::Start() {
    if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
        campaign->OnBossClearedAndStageStarted.Add(*this, [this] { StartRoutine(AskAfterVictory()); });
    }
}

Routine RateAppManager::AskAfterVictory() {
    co_await Seconds(secondsOfVictory);
    StartPanelRateApp();
}

void RateAppManager::StartPanelRateApp() {
    const auto* condition = FindAsset<UnlockeableSlotSO>("rate_prompt");
    if (preferences::Has(alreadyShown)) return;
    if (!condition || !UnlockingManager::CheckIfUnlock(condition->UnlockingSpecification)) return;
    tween::Kill(*panelRate);
    panelRate->alpha = 0;
    panelRate->blocksTouches = true;
    panelRate->GetObject().SetActive(true);
    tween::To(*panelRate, &Group::alpha, 1.0f, fadeSeconds);
    preferences::SetInt(alreadyShown, 1);
}

void RateAppManager::OpenAppRate() {
    if (url.empty()) {
        LogError("Unable to open URL");
    } else {
        OpenUrl(url);
    }
    HidePanel();
}

void RateAppManager::HidePanel() {
    panelRate->blocksTouches = false;  // what lies below is free at once
    tween::Kill(*panelRate);
    tween::To(*panelRate, &Group::alpha, 0.0f, fadeSeconds).OnComplete([this] {
        panelRate->GetObject().SetActive(false);
    });
}

static const RegisteredScreen rateApp(
    "Rate the game", [](Object& screen) { screen.Add<RateAppManager>(); }, canvas_order::rating);

void BuildRatePrompt() { CreateScreen("Rate the game"); }
