#include "onboarding/lessons/funel_ui_controller.h"

#include <utility>

#include "engine/clock.h"
#include "engine/interface/typewriter.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "widgets/pieces.h"
#include "widgets/sounds.h"

namespace {

constexpr Vec2 boxSize = {1032, 250};
constexpr float portraitSize = 330;
constexpr float usualTop = 960, lowTop = 1480;
constexpr float textWidth = 940;
const TextStyle lineStyle = {44, theme::text};
constexpr Color screenColor = Color::Hex(0x2E7F8F);
constexpr float appearSeconds = 0.3f, disappearSeconds = 0.15f, syllableSeconds = 0.11f;
constexpr float drumSeconds = 0.35f;  // taps that follow this fast come from a drumming finger
const Sound radioSound("radio"), voiceSound("radio_voice");

// The static on the speaker's screen.
class FunelNoiseAnimation : public Component {
public:
    void Enabled() override { StartRoutine(Flicker()); }

private:
    Routine Flicker() {
        constexpr const char* noiseImagesList[] = {"lessons/noise_1", "lessons/noise_2", "lessons/noise_3"};
        Image& noiseImage = *GetObject().Get<Image>();
        for (float mirror = -1;; mirror = -mirror) {
            noiseImage.picture = noiseImagesList[RandomInt(0, std::ssize(noiseImagesList))];
            noiseImage.color = Color().WithAlpha(RandomFloat(0.1f, 0.15f));
            co_await Seconds(0.075f);
            GetObject().scale = {mirror, -mirror};
        }
    }
};

}  // namespace

FunelUIController& AddDialogueBox(Parent parent) {
    auto& controller = AddBox(parent, Fill(), "Dialogue").GetObject().Add<FunelUIController>();
    controller.Build();
    return controller;
}

// --- Layout ---

void FunelUIController::Build() {
    funelUI = &GetObject().Add<Group>();
    funelUI->alpha = 0;
    funelUI->blocksTouches = funelUI->interactable = false;
    content = &AddBox(*this, Fill(), "Content");
    content->shown = false;
    Button& beside = AddBareButton(*content, "Beside", Fill());
    beside.pressAnimation = false;
    beside.OnClick.Add(*this, &FunelUIController::TapBeside);

    body = &AddBox(*content, Fill(), "Body");
    StandAt(usualTop);
    BuildSpeaker();
    tapButton = &AddBareButton(*body, "Next", Fill());
    tapButton->pressAnimation = false;
    tapButton->OnClick.Add(*this, [this] { ++taps; });
    AddFrame(*tapButton, Fill(), frames::panel, theme::selected);
    AddFrame(*tapButton, Fill(18), frames::panel, theme::well, 0.65f);
    tutorialText = &AddLabel(*tapButton, Fill(), "", lineStyle);
    tutorialText->GetObject().name = "Line";
    tutorialText->alignDown = 0;
    Frame& plate = AddFrame(*tapButton, At(410, -44, 360, 80), frames::button, theme::special, 0.72f);
    characterNameText = &AddLabel(plate, {Stretch(20, 20), Stretch(0, 8)}, "", theme::name, Align::Center);
    characterNameText->GetObject().name = "Speaker";
    helper = &AddPointingHand(*tapButton, {Right(6, 84), Bottom(-26, 84)}, -24);
    ShowHelper();
}

// The speaker leans out of the screen of a field radio.
void FunelUIController::BuildSpeaker() {
    Frame& radio = AddFrame(*body, At(24, -226, 362, 260), frames::panel, theme::selected);
    Frame& screen = AddFrame(radio, Fill(18), frames::flat, screenColor, 0.6f);
    Image& noise = AddImage(screen, Fill(6), "");
    noise.stretched = true;
    noise.GetObject().Add<FunelNoiseAnimation>();
    characterImage = &AddImage(*body, At(40, 12 - portraitSize, portraitSize, portraitSize), "");
}

void FunelUIController::StandAt(float top) { body->SetPlace({Middle(boxSize.x), Top(top, boxSize.y)}); }

void FunelUIController::KeepClearOf(Rect area) {
    const bool isInTheWay = area.End().y > usualTop - portraitSize && area.position.y < usualTop + boxSize.y;
    StandAt(isInTheWay ? lowTop : usualTop);
}

// --- Talking ---

void FunelUIController::SetText(const std::string& textToSet, const std::string& character,
                                const std::string& nameCharacter) {
    characterImage->picture = character;
    characterNameText->text = nameCharacter;

    // Wraps and places the whole text at once, so that no word moves while the text types itself out.
    lines = WrapText(textToSet, lineStyle, textWidth);
    const Vec2 extent = MeasureText(lines, lineStyle);
    const float height = extent.y - LineHeight(lineStyle) + CapitalHeight(lineStyle);
    tutorialText->GetObject().Get<Box>()->SetPlace({Middle(extent.x + 2), Middle(height, 4)});

    setText.Stop();
    voice.Stop();
    setText = StartRoutine(TypeOut(tutorialText, lines));
    voice = StartRoutine(Speak());
}

// Makes the speaker nod to the beat of his words.
Routine FunelUIController::Speak() {
    Object& portrait = characterImage->GetObject();
    while (setText.IsRunning()) {
        PlayOneShotUI(voiceSound);
        tween::Kill(portrait);
        portrait.scale = {0.99f, RandomFloat(1.01f, 1.04f)};
        tween::Scale(portrait, 1, syllableSeconds);
        co_await Seconds(syllableSeconds);
    }
}

// A finger that is still drumming on the fight may complete the line, but not dismiss it.
void FunelUIController::TapBeside() {
    const bool isDrumming = Now().gameTime < std::exchange(tappedBesideAt, Now().gameTime) + drumSeconds;
    if (setText.IsRunning()) {
        setText.Stop();
        tutorialText->text = lines;
    } else if (tapButton->interactable && !isDrumming) {
        ++taps;
    }
}

Routine FunelUIController::WaitForTap() {
    const int before = taps;
    while (taps == before) co_await Frames(1);
}

// --- Coming and going ---

void FunelUIController::AppearFunelUI() {
    if (funelUI->blocksTouches) return;
    funelUI->blocksTouches = funelUI->interactable = content->shown = true;
    tween::Kill(*funelUI);
    tween::To(*funelUI, &Group::alpha, 1.0f, appearSeconds);
    if (funelUI->alpha > 0.5f) return;  // the box had hardly faded, so it need not pop up again

    PlayOneShotUI(radioSound);
    body->zoom = 0.85f;
    tween::To(*body, &Box::zoom, 1.0f, appearSeconds).SetEase(Ease::OutBack);
}

void FunelUIController::DisappearFunelUI() {
    if (!funelUI->blocksTouches) return;
    funelUI->blocksTouches = funelUI->interactable = false;
    voice.Stop();
    tween::Kill(*funelUI);
    tween::To(*funelUI, &Group::alpha, 0.0f, disappearSeconds).OnComplete([this] { content->shown = false; });
}

void FunelUIController::ShowHelper() {
    helper->SetActive(true);
    tapButton->interactable = true;
}

void FunelUIController::HideHelper() {
    helper->SetActive(false);
    tapButton->interactable = false;
}
