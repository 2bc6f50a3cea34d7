#include "battle/campaign/rate_app_manager.h"

#include "battle/campaign/global_level_manager.h"
#include "engine/content/named_asset.h"
#include "engine/objects/create_manager.h"
#include "framework/string_formatter.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "player/unlocking_manager.h"
#include "records/onboarding/lessons.h"
#include "records/preference_names.h"
#include "startup/services/build_settings.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float secondsOfVictory = 3.5f;  // the prompt must not cover the celebration

const NamedAsset<UnlockeableSlotSO> popUpPanelCondition("rate_prompt");

void OpenAppRate() {
    const std::string url = FillIn(GetBuildSettings().storePage, TheApplication().identifier);
    if (url.empty()) return LogError("Unable to open URL");
    OpenUrl(url);
}

class RateWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Enjoying the fight?", {900, 760});
        Arrange& stars = AddRow(panel, {Stretch(40, 40), Top(90, 130)}, 14);
        for (int i = 0; i < 5; ++i) AddImage(stars, At(0, 0, 130, 130), "icons/star");
        AddParagraph(panel, {Stretch(60, 60), Top(250, 130)},
                     "Your five stars help other survivors find us.");
        Button& rate = AddButton(panel, "Rate", {Stretch(56, 56), Bottom(186, 146)}, theme::buy);
        AddCaption(rate, "Rate now", Fill(14), theme::title);
        Button& later = AddButton(panel, "Later", {Stretch(56, 56), Bottom(46, 116)}, theme::quiet);
        AddCaption(later, "Later", Fill(14), {46, theme::text});

        rate.OnClick.Add(*this, OpenAppRate);
        CloseOn(rate);
        CloseOn(later);
        touchDelay = 1;  // nobody should close it unread
    }
};

const RegisteredWindow<RateWindow> rateWindow("Rate the game");

class RateAppManager : public Component {
public:
    void Start() override {
        Singleton<GlobalLevelManager>::get()->OnBossClearedAndStageStarted.Add(
            *this, [this] { StartRoutine(StartPanelRateApp()); });
    }

private:
    Routine StartPanelRateApp() {
        co_await Seconds(secondsOfVictory);
        if (preferences::Has(preferences::wasAskedToRate)) co_return;
        if (!UnlockingManager::CheckIfUnlock(popUpPanelCondition->UnlockingSpecification)) co_return;
        // If the player is busy, even in a tab, this asks after the next boss instead.
        if (!ListOpenWindows().empty() || IsLessonRunning()) co_return;
        rateWindow.Get().Show();
        preferences::SetInt(preferences::wasAskedToRate, 1);
    }
};

}  // namespace

void BuildRatePrompt() { CreateManager<RateAppManager>("Rate prompt"); }
