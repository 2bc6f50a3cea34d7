// The first thing that players see, and what they come back to after a long absence: the heroes before a town
// full of zombies, and a bar that fills while the game is fetched.

#include <fmt/format.h>

#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"
#include "platform/application.h"
#include "platform/log.h"
#include "records/game_scenes.h"
#include "records/skins.h"
#include "startup/company_logos_sequence_action.h"
#include "startup/initial_check_action.h"
#include "startup/outside_services.h"
#include "startup/save_triggers.h"
#include "visuals/door.h"
#include "widgets/fader_controller.h"
#include "widgets/pieces.h"

namespace {

constexpr Vec2 townSize = {1440, 1920};
constexpr float barWidth = 900;

// From left to right.
constexpr const char* horde[] = {"shambler_1", "charger_2",  "shambler_4", "toxic_1",  "shambler_6",
                                 "charger_1",  "shambler_8", "shambler_2", "gremlin_1"};
constexpr float zombieHeight = 440;
constexpr Color evening = Color::Hex(0xB9A6DC);  // on what stands in the distance

struct Hero {
    const char *skin, *weapon;
    Place place;
    bool looksBack;
};
constexpr Hero heroes[] = {{"orion", "laser", {Middle(540, -270), Bottom(480, 540)}, true},
                           {"duke", "shotgun", {Middle(540, 280), Bottom(480, 540)}, false},
                           {"rook", "rifle", {Middle(725, -10), Bottom(395, 725)}, false}};

// Fills in its own time; it follows no real progress.
class LoadingManager : public Component {
public:
    Slider* loadingBar = nullptr;
    Label* loadingText = nullptr;
    Object* runner = nullptr;      // the helmet at the bar's end
    float _progressDuration = 10;  // seconds

    void SetText(const std::string& text) { loadingText->text = text; }
    void Start() override {
        tween::Count(*this, 0, 1, _progressDuration, [this](float progress) {
            loadingBar->value = progress;
            runner->position.x = (progress - 0.5f) * barWidth;
        }).SetEase(Ease::Linear);
    }
};

class LoadingScreen : public Component {
public:
    Label* accountId = nullptr;
    Object* loadingText = nullptr;

    void Wake() override {
        BuildStreet();
        BuildFoot();
    }

private:
    void BuildStreet() {
        AddImage(*this, Fill(), "loading/sky").stretched = true;
        AddImage(*this, {Middle(townSize.x), Top(0, townSize.y)}, "loading/clouds");
        const Place town = {Middle(townSize.x), Bottom(0, townSize.y)};
        AddImage(*this, town, "loading/street");
        for (std::size_t i = 0; i < std::size(horde); ++i) {
            const float x = (static_cast<float>(i) - (std::size(horde) - 1) / 2.0f) * 165;
            const float lower = i % 2 ? 0 : 40;
            Box& place = AddBox(*this, {Middle(zombieHeight, x), Bottom(560 - lower, zombieHeight)});
            InterfaceFigure& zombie =
                AddZombiePicture(place.GetObject(), *FindAsset<ModularZombieSkinSO>(horde[i]),
                                 InterfaceFigure::View::WholeBody);
            zombie.color = evening;
            zombie.isMirrored = x < 0;
        }
        for (const Hero& hero : heroes) {
            Box& place = AddBox(*this, hero.place);
            AddSoldierPicture(place.GetObject(), *FindAsset<ModularSkinSO>(hero.skin),
                              InterfaceFigure::View::WholeBody, FindAsset<WeaponDrawingSO>(hero.weapon))
                .isMirrored = hero.looksBack;
        }
        AddImage(*this, town, "loading/foot");
    }

    void BuildFoot() {
        auto& progress = GetObject().Add<LoadingManager>();
        progress.loadingText =
            &AddLabel(*this, {Middle(600), Bottom(280, 70)}, "Loading", theme::title, Align::Center);
        loadingText = &progress.loadingText->GetObject();
        auto& dots = loadingText->Add<FaderText>();
        dots.faderText = progress.loadingText;
        dots.ActivateEffect();

        progress.loadingBar = &AddSlider(*this, {Middle(barWidth), Bottom(210, 62)}, theme::number);
        progress.runner =
            &AddImage(*progress.loadingBar, {Middle(88), Middle(88)}, "icons/helmet").GetObject();

        Frame& shelf = AddFrame(*this, {Middle(960), Bottom(76, 98)}, frames::panel, theme::panel, 0.72f);
        auto& tip = shelf.GetObject().Add<FaderTipSystem>();
        tip.tips = FindAsset<FaderTipListSO>("loading");
        tip.tipText = &AddLabel(shelf, {Stretch(100, 30), Stretch(10, 10)}, "", theme::detail);
        AddImage(shelf, {Left(24, 64), Middle(64)}, "icons/bulb");
        tip.ShowTipRandom();

        const TextStyle small = {24, theme::mutedText};
        accountId = &AddLabel(*this, {Left(64, 500), Bottom(20, 36)}, "", small);
        AddLabel(*this, {Right(64, 300), Bottom(20, 36)}, fmt::format("v{}", TheApplication().version), small,
                 Align::Right);
    }
};

const RegisteredScreen loadingScreen("Loading", [](Object& screen) { screen.Add<LoadingScreen>(); }, 0);

void BuildLoadingScene() {
    Object& screen = CreateScreen("Loading");
    auto& parts = *screen.Get<LoadingScreen>();
    CreateScreen("Offline");
    Object& logos = CreateCanvas("Logos", 50);
    Create("Start-up", nullptr, [&](Object& object) {
        object.Add<InitialAnalyticsAction>();
        object.Add<HighPerformanceMode>();
        object.Add<AllowSaveAction>();
        auto& checks = object.Add<InitialCheckAction>();
        checks.accountID = parts.accountId;
        // On objects of their own: stopping the checks must not stop these.
        checks.startLoadingSequence = &screen.Add<StartLoadingSequence>();
        checks.startLoadingSequence->gameplayScene = FindAsset<GameSceneSO>("MainGameplay");
        auto& makers = logos.Add<CompanyLogosSequenceAction>();
        makers.loadingText = parts.loadingText;
        checks.startLoadingSequence->companyLogos = &makers;
    });
    LogInfo(fmt::format("[SCREEN] Resolution - W:{} H:{}", GetScreenSize().x, GetScreenSize().y));
}

const bool isRegistered = [] {
    RegisterScene("Loading", BuildLoadingScene);
    return true;
}();

}  // namespace
