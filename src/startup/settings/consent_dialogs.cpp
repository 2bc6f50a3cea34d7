#include "startup/settings/consent_dialogs.h"

#include "engine/interface/screens.h"
#include "platform/application.h"
#include "platform/services/consent.h"
#include "startup/services/build_settings.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"

namespace {

constexpr float restSeconds = 0.6f;  // an impatient second tap must not answer the next question

void AddLink(Parent parent, const std::string& name, const Place& place, std::string page) {
    Button& link = AddButton(parent, name, place, theme::quiet);
    AddCaption(link, name, Fill(14), {36, theme::text});
    link.OnClick.Add(link, [page = std::move(page)] { OpenUrl(page); });
}

class TermsDialog : public Component {
public:
    void Wake() override {
        Frame& panel = AddDialog(*this, "Welcome, soldier!", {960, 700}).panel;
        AddEmblem(panel, {Middle(150), Top(94, 150)}, "icons/document", theme::selected);
        AddParagraph(panel, {Stretch(60, 60), Top(256, 110)},
                     "By playing you accept our Terms of Service and our Privacy Policy.", theme::name);
        const BuildSettingsSO& pages = GetBuildSettings();
        AddLink(panel, "Terms of Service", At(48, 380, 420, 90), pages.termsOfServicePage);
        AddLink(panel, "Privacy Policy", {Right(48, 420), Top(380, 90)}, pages.privacyPolicyPage);
        Button& accept = AddButton(panel, "Accept", {Stretch(48, 48), Bottom(40, 138)}, theme::buy);
        AddCaption(accept, "Accept", Fill(14), {50, theme::text});
        accept.OnClick.Add(*this, &TermsDialog::Accept);
    }

private:
    void Accept() {
        SetTermsAccepted(true);
        Destroy(GetObject());
    }
};

class ChoiceDialog : public Component {
public:
    Label* explanation = nullptr;

    void Wake() override {
        const DialogParts dialog = AddDialog(*this, "Your choice", {960, 896});
        dialog.cover.OnHidden.Add(*this, [this] { Destroy(GetObject()); });
        cover = &dialog.cover;
        Frame& panel = dialog.panel;
        Frame& card = AddFrame(panel, {Stretch(40, 40), Top(88, 386)}, frames::panel, theme::card, 0.72f);
        AddImage(card, At(28, 30, 100, 92), "icons/video");
        AddLabel(card, At(144, 48, 500, 60), "Ads Personalization", theme::name);
        Toggle& personal = AddSwitch(card, "Ads Personalization", {Right(26, 132), Top(42, 64)});
        personal.SetIsOn(wantsPersonalAds, Toggle::Animate::No);
        personal.OnValueChanged.Add(*this, [this](bool isOn) { wantsPersonalAds = isOn; });
        explanation = &AddLabel(card, {Stretch(32, 32), Top(140, 220)}, "", {36, theme::softText});
        explanation->wraps = true;
        AddLink(panel, "Privacy Policy", {Middle(380), Top(496, 86)}, GetBuildSettings().privacyPolicyPage);

        Button& accept = AddButton(panel, "Accept", {Stretch(48, 48), Top(610, 128)}, theme::buy);
        AddCaption(accept, "Accept", Fill(14), {50, theme::text});
        Button& decline = AddButton(panel, "Decline", {Stretch(48, 48), Top(756, 98)}, theme::disabled);
        AddCaption(decline, "Decline", Fill(14), {34, theme::text});
        accept.OnClick.Add(*this, [this] { Choose(wantsPersonalAds); });
        decline.OnClick.Add(*this, [this] { Choose(false); });
    }

private:
    void Choose(bool isGranted) {
        SetConsent("Consent", isGranted);
        cover->Hide();
    }
    ViewContainer* cover = nullptr;
    bool wantsPersonalAds = true;
};

Ref<Object> consentCanvas;  // the dialog that is open

const RegisteredScreen terms(
    "Terms", [](Object& screen) { screen.Add<TermsDialog>(); }, canvas_order::consent);
const RegisteredScreen choice(
    "Your choice", [](Object& screen) { screen.Add<ChoiceDialog>(); }, canvas_order::consent);

}  // namespace

Routine AskForConsent(std::string explanation) {
    for (const char* name : {"Terms", "Your choice"}) {
        consentCanvas = CreateScreen(name);
        if (const auto* choice = consentCanvas->GetInChildren<ChoiceDialog>())
            choice->explanation->text = explanation;
        co_await Until([] { return !consentCanvas; });
        co_await Seconds(restSeconds);
    }
}

void RemoveConsentDialog() {
    if (consentCanvas) Destroy(*consentCanvas);
}
