#include "startup/loading/company_logos_sequence_action.h"

#include "engine/interface/build.h"
#include "engine/objects/tween.h"
#include "startup/loading/initial_analytics_action.h"
#include "startup/loading/loading_sounds.h"
#include "widgets/sounds.h"

namespace {

constexpr float fadeSeconds = 0.5f;

const Sound publisherChime("logo_publisher"), makerChime("logo_maker");

Group& AddLogo(Parent parent, const std::string& picture, const std::string& name, const std::string& what) {
    Box& place = AddBox(parent, Center(900, 860));
    AddImage(place, {Middle(520), Top(0, 520)}, picture);
    AddLabel(place, {Stretch(), Top(560, 150)}, name, {150, theme::selected}, Align::Center);
    AddLabel(place, {Stretch(), Top(720, 60)}, what, {44, theme::mutedText}, Align::Center);
    Group& group = place.GetObject().Add<Group>();
    group.alpha = 0;
    return group;
}

}  // namespace

void CompanyLogosSequenceAction::Wake() {
    Image& backdrop = AddImage(*this, Fill(), "", theme::text);
    backdrop.receivesTouches = true;
    whiteCanvas = &backdrop.GetObject().Add<Group>();
    logoPLENTH = &AddLogo(backdrop, "logos/publisher", "PLENTH", "publishing");
    logoTARSEL = &AddLogo(backdrop, "logos/maker", "TARSEL", "games");
    StartRoutine(ShowLogin());
}

Routine CompanyLogosSequenceAction::ShowLogin() {
    if (loadingText) loadingText->SetActive(false);
    const struct {
        Group* shown;
        float alpha;
        Ease ease;
        float seconds;  // from the start of this step to the start of the next
        AudioClip* chime = nullptr;
    } steps[] = {{logoPLENTH, 1, Ease::OutQuad, 2.5f, publisherChime},
                 {logoPLENTH, 0, Ease::Linear, 0.4f},
                 {logoTARSEL, 1, Ease::Linear, 2.6f, makerChime},
                 {logoTARSEL, 0, Ease::Linear, 0.5f},
                 {whiteCanvas, 0, Ease::Linear, 1.25f}};
    for (const auto& step : steps) {
        if (step.shown == whiteCanvas) {
            PlayLoadingMusic();
            whiteCanvas->blocksTouches = false;
            if (loadingText) loadingText->SetActive(true);
        }
        if (step.chime) PlayLoadingSound(step.chime);
        tween::To(*step.shown, &Group::alpha, step.alpha, fadeSeconds).SetEase(step.ease);
        co_await Seconds(step.seconds);
    }
    logosFinished = true;
    if (auto* analytics = Singleton<InitialAnalyticsAction>::get()) analytics->InitializeAnalytics();
}
