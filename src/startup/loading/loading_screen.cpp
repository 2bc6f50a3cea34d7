// The loading screen: the heroes in front of a town full of zombies, and a bar that fills while the game
// loads.

#include <fmt/format.h>

#include "engine/content/named_asset.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"
#include "platform/application.h"
#include "platform/log.h"
#include "records/startup/game_scenes.h"
#include "startup/loading/company_logos_sequence_action.h"
#include "startup/loading/initial_analytics_action.h"
#include "startup/loading/initial_check_action.h"
#include "startup/loading/loading_art.h"
#include "startup/loading/loading_sounds.h"
#include "startup/saving/save_triggers.h"
#include "startup/services/outside_services.h"
#include "widgets/canvas_order.h"

namespace {

const NamedAsset<GameSceneSO> mainGameplay("MainGameplay");
constexpr float barWidth = 900;

// The bar fills at a fixed speed. It does not follow the real progress.
class LoadingManager : public Component {
public:
    Slider* loadingBar = nullptr;
    Label* loadingText = nullptr;
    Label* accountId = nullptr;
    Object* runner = nullptr;      // the helmet that runs along the bar
    float _progressDuration = 10;  // seconds

    void SetText(const std::string& text) { loadingText->text = text; }
    void Start() override {
        tween::Count(*this, 0, 1, _progressDuration, [this](float progress) {
            loadingBar->value = progress;
            runner->position.x = (progress - 0.5f) * barWidth;
        }).SetEase(Ease::Linear);
    }
};

void BuildLoadingScreen(Object& screen) {
    auto& progress = screen.Add<LoadingManager>();
    progress.loadingText = &AddLoadingArt(screen);
    Frame& well = AddFrame(screen, {Middle(barWidth), Bottom(210, 62)}, frames::pill, theme::deepWell, 0.72f);
    progress.loadingBar = &AddSlider(well, Fill(6), theme::number);
    progress.runner = &AddImage(*progress.loadingBar, {Middle(88), Middle(88)}, "icons/helmet").GetObject();

    const TextStyle small = {24, theme::mutedText};
    progress.accountId = &AddLabel(screen, {Left(64, 500), Bottom(20, 36)}, "", small);
    AddLabel(screen, {Right(64, 300), Bottom(20, 36)}, "v" + TheApplication().version, small, Align::Right);
}
const RegisteredScreen loadingScreen("Loading", BuildLoadingScreen, canvas_order::mainScreen);

void BuildLoadingScene() {
    BuildLoadingSounds();
    Object& screen = CreateScreen("Loading");
    auto& progress = *screen.Get<LoadingManager>();
    CreateScreen("Offline");
    Object& logos = CreateCanvas("Logos", canvas_order::logos);
    Create("Start-up", nullptr, [&](Object& object) {
        object.Add<InitialAnalyticsAction>();
        object.Add<HighPerformanceMode>();
        object.Add<AllowSaveAction>();
        auto& checks = object.Add<InitialCheckAction>();
        checks.accountID = progress.accountId;
        // These are components of their own, so that stopping the checks does not stop them.
        checks.startLoadingSequence = &screen.Add<StartLoadingSequence>();
        checks.startLoadingSequence->gameplayScene = mainGameplay;
        auto& makers = logos.Add<CompanyLogosSequenceAction>();
        makers.loadingText = &progress.loadingText->GetObject();
        checks.startLoadingSequence->companyLogos = &makers;
    });
    LogInfo(fmt::format("[SCREEN] Resolution - W:{} H:{}", GetScreenSize().x, GetScreenSize().y));
}

const RegisteredScene loading("Loading", BuildLoadingScene);

}  // namespace
