#include "startup/company_logos_sequence_action.h"

#include "engine/interface/build.h"
#include "engine/objects/tween.h"
#include "startup/outside_services.h"

namespace {

constexpr float fadeSeconds = 0.5f;

Group& AddLogo(Parent parent, const std::string& picture) {
    Group& group = AddImage(parent, Center(760, 760), picture).GetObject().Add<Group>();
    group.alpha = 0;
    return group;
}

}  // namespace

void CompanyLogosSequenceAction::Wake() {
    Image& backdrop = AddImage(*this, Fill(), "", theme::text);
    backdrop.receivesTouches = true;
    whiteCanvas = &backdrop.GetObject().Add<Group>();
    logoPLENTH = &AddLogo(backdrop, "logos/publisher");
    logoTARSEL = &AddLogo(backdrop, "logos/maker");
    StartRoutine(ShowLogin());
}

Routine CompanyLogosSequenceAction::ShowLogin() {
    if (loadingText) loadingText->SetActive(false);
    const struct {
        Group* shown;
        float alpha;
        Ease ease;
        float seconds;  // to the next step, from the start of this one
    } steps[] = {{logoPLENTH, 1, Ease::OutQuad, 2.5f},
                 {logoPLENTH, 0, Ease::Linear, 0.4f},
                 {logoTARSEL, 1, Ease::Linear, 2.6f},
                 {logoTARSEL, 0, Ease::Linear, 0.5f},
                 {whiteCanvas, 0, Ease::Linear, 1.25f}};
    for (const auto& step : steps) {
        if (step.shown == whiteCanvas) {
            whiteCanvas->blocksTouches = false;
            if (loadingText) loadingText->SetActive(true);
        }
        tween::To(*step.shown, &Group::alpha, step.alpha, fadeSeconds).SetEase(step.ease);
        co_await Seconds(step.seconds);
    }
    logosFinished = true;
    if (auto* analytics = Singleton<InitialAnalyticsAction>::get()) analytics->InitializeAnalytics();
}
