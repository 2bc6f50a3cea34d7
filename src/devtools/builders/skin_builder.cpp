#include "devtools/builders/skin_builder.h"

#include <fmt/format.h>

#include <algorithm>

#include "devtools/authoring/snapshot_manager.h"
#include "devtools/builders/builder_pieces.h"
#include "devtools/builders/skin_files.h"
#include "devtools/pages/dev_page.h"
#include "engine/figures/interface_figure.h"
#include "engine/interface/text_input.h"
#include "engine/keys.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "platform/application.h"
#include "platform/log.h"
#include "widgets/pieces.h"
#include "widgets/sounds.h"

namespace {

constexpr float screenRim = 16, footHeight = 100;
constexpr float messageSeconds = 2.2f, fadeSeconds = 0.2f;
constexpr float snapshotMargin = 0.14f;  // share of the height; hats and wings extend beyond a figure's box
constexpr Vec2 cardSize = {226, 270};
constexpr char noTarget[] = "No skin";

Place StageAbove(float height) {
    return {Stretch(screenRim, screenRim), Stretch(screenRim, screenRim + height)};
}

}  // namespace

// --- The screen ---

SkinBuilder::Parts SkinBuilder::BuildScreen(const Plan& plan) {
    const FullScreenParts screen = AddFullScreen(*this, plan.title);
    view = &screen.view;
    screen.title.GetObject().Get<Box>()->SetPlace({Stretch(34, 500), Stretch(0, 4)});
    Button& choose = AddButton(screen.head, "Target", {Right(112, 370), Middle(88, -3)}, theme::action);
    AddImage(choose, {Left(20, 54), Middle(54, -4)}, "icons/swap");
    targetName = &AddLabel(choose, {Stretch(84, 20), Stretch(6, 14)}, noTarget, theme::name, Align::Center);

    const float wardrobeHeight = Wardrobe::FindHeight(plan.sections.size(), plan.columns);
    const float belowTop = plan.aboveWardrobe + wardrobeHeight + 2 * theme::gap;
    controlsHeight = belowTop + plan.belowWardrobe + footHeight + 2 * theme::gap;
    stage = &AddBox(screen.room, StageAbove(controlsHeight), "Stage");
    Box& panel =
        AddBox(screen.room, {Stretch(screenRim, screenRim), Bottom(screenRim, controlsHeight - theme::gap)},
               "Controls");
    controls =
        &panel.GetObject().Add<ViewContainer>(ViewContainer::State::Visible, ViewContainer::Style::Fade);
    Box& above = AddBox(panel, {Stretch(), Top(0, plan.aboveWardrobe)});
    wardrobe = &AddBox(panel, {Stretch(), Top(plan.aboveWardrobe + theme::gap, wardrobeHeight)}, "Sections")
                    .GetObject()
                    .Add<Wardrobe>();
    wardrobe->Build(plan.sections, plan.columns);
    wardrobe->OnChanged.Add(*this, [this] { isEdited = true; });
    Box& below = AddBox(panel, {Stretch(), Top(belowTop, plan.belowWardrobe)});
    BuildFoot(panel);

    Frame& pill = AddFrame(screen.room, {Middle(640), Top(32, 76)}, frames::pill, theme::deepWell, 0.8f);
    pill.GetObject().name = "Message";
    message = &pill.GetObject().Add<Group>();
    message->alpha = 0;
    message->blocksTouches = false;
    AddParagraph(pill, {Stretch(24, 24), Stretch(6, 6)}, "", {30, theme::text});

    choose.OnClick.Add(*this, &SkinBuilder::OpenGallery);
    screen.close.OnClick.Add(*view, &ViewContainer::Hide);
    view->OnHidden.Add(*this, [scene = plan.scene] {
        if (GetLoadedScenes().size() == 1) LoadScene("Loading");  // the game was started with the builder
        UnloadScene(scene);
    });
    return {*stage, above, below};
}

void SkinBuilder::BuildFoot(Parent panel) {
    auto addButton = [&, column = 0](const char* name, Color color, const char* icon) mutable -> Event<>& {
        Button& button = AddButton(panel, name, {Column(column++, 4), Bottom(0, footHeight)}, color);
        AddImage(button, {Left(16, 56), Middle(56, -4)}, icon);
        AddCaption(button, name, {Stretch(74, 14), Stretch(6, 14)}, {32, theme::text});
        return button.OnClick;
    };
    addButton("Random", theme::rare, "icons/wand").Add(*wardrobe, &Wardrobe::RandomizeCharacter);
    addButton("Picture", theme::special, "icons/star").Add(*this, &SkinBuilder::CaptureSnapshot);
    addButton("Load", theme::action, "icons/restore").Add(*this, &SkinBuilder::LoadModularSkin);
    addButton("Save", theme::buy, "icons/tick").Add(*this, &SkinBuilder::SaveModularSkin);
}

void SkinBuilder::ShowControls(bool isShown) {
    if (isShown == controls->IsVisible()) return;
    isShown ? controls->Show() : controls->Hide();
    tween::Kill(*stage);
    tween::Count(*stage, isShown ? 0 : controlsHeight, isShown ? controlsHeight : 0, fadeSeconds,
                 [this](float height) { stage->SetPlace(StageAbove(height)); });
}

void SkinBuilder::Bounce() {
    tween::Kill(*preview);
    preview->size = 0.965f;
    tween::To(*preview, &InterfaceFigure::size, 1.0f, 0.22f).SetEase(Ease::OutBack);
}

void SkinBuilder::Tell(const std::string& text, Color color) {
    Label& label = *message->GetObject().GetInChildren<Label>();
    label.text = PlainText(text);
    label.color = color;
    tween::Kill(*message);
    tween::To(*message, &Group::alpha, 1.0f, fadeSeconds).OnComplete([this] {
        tween::To(*message, &Group::alpha, 0.0f, fadeSeconds).SetDelay(messageSeconds);
    });
}

// --- Start, update and end ---

void SkinBuilder::Start() {
    // Stops the fight behind the builder, unless something else has already stopped it.
    auto* stopper = Singleton<TarselTimeStopper>::get();
    hasStoppedGame = stopper && stopper->IsGameRunning();
    if (hasStoppedGame) stopper->StopGameMotion();

    const std::vector<Asset*> skins = ListTargets();
    Open(skins.empty() ? nullptr : skins.front());
    wardrobe->Select(0);
    view->Show();
}

void SkinBuilder::Update() {
    if (WasKeyPressed("Space") && !GetFocusedInput()) CaptureSnapshot();
}

void SkinBuilder::Destroyed() {
    auto* stopper = Singleton<TarselTimeStopper>::get();
    if (stopper && hasStoppedGame) stopper->ResumeGameMotion();
}

// --- The gallery ---

void SkinBuilder::BuildGallery() {
    Image& curtain = AddPlain(*view, Fill(), theme::curtain.WithAlpha(0.75f));
    curtain.GetObject().name = "Gallery";
    gallery =
        &curtain.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    const WindowParts window = AddWindow(curtain, "Open a skin", {1000, 1560});
    window.view.InstantShow();
    const ScrollParts list = AddScrollList(window.panel, {Stretch(30, 30), Stretch(80, 24)});
    list.arrange.columns = 4;
    galleryCards = &list.content;

    window.close.OnClick.Add(*gallery, &ViewContainer::Hide);
    gallery->OnHidden.Add(*this, [this] { DestroyChildren(*galleryCards); });
}

void SkinBuilder::OpenGallery() {
    if (!gallery) BuildGallery();
    DestroyChildren(*galleryCards);
    std::vector<Asset*> skins = ListTargets();
    skins.push_back(nullptr);
    for (Asset* skin : skins) {
        const std::string name = skin ? skin->ID : noTarget;
        Button& card = AddBareButton(*galleryCards, name, At(0, 0, cardSize.x, cardSize.y));
        AddFrame(card, Fill(), frames::panel, skin == target ? theme::selected : theme::card, 0.6f)
            .receivesTouches = false;
        if (skin) {
            AddPortrait(AddBox(card, {Middle(180), Top(38, 180)}).GetObject(), *skin);
        } else {
            AddImage(card, {Middle(100), Top(76, 100)}, "icons/cross", theme::mutedText);
        }
        AddLabel(card, {Stretch(12, 12), Bottom(12, 36)}, name, {28, theme::text}, Align::Center);
        card.OnClick.Add(*this, [this, skin] {
            gallery->Hide();
            Open(skin);
        });
    }
    gallery->Show();
    PlayOpenMenuAudio();
}

void SkinBuilder::Open(Asset* skin) {
    target = skin;
    targetName->text = target ? target->ID : noTarget;
    if (!target) return;
    ChooseBodyOfTarget();
    ReadTarget();
    isEdited = false;
}

// --- Loading, saving, pictures ---

bool SkinBuilder::HasTarget() {
    constexpr char complaint[] = "Please, insert coin to play";
    if (target) return true;
    LogInfo(complaint);
    Tell("Open a skin first", theme::cannotPay);
    PlayLockedMenuAudio();
    return false;
}

void SkinBuilder::LoadModularSkin() {
    if (!HasTarget()) return;
    const int lacking = ReadTarget();
    isEdited = lacking > 0;
    if (isEdited) {
        Tell(fmt::format("This body lacks {} of its pieces", lacking), theme::cannotPay);
    } else {
        Tell("Loaded " + target->ID, theme::text);
    }
}

void SkinBuilder::SaveModularSkin() {
    if (!HasTarget()) return;
    if (!isEdited) return Tell("Nothing was changed", theme::text);
    const std::string fault = SaveSkin(*target, TheApplication().contentFolder, [this] { WriteTarget(); });
    isEdited = !fault.empty();
    if (fault.empty()) {
        Tell("Saved " + target->ID, theme::betterNumber);
        PlayRewardAudio();
    } else {
        LogError("Not saved: " + fault);
        Tell("Not saved: " + fault, theme::cannotPay);
        PlayLockedMenuAudio();
    }
}

void SkinBuilder::CaptureSnapshot() {
    std::string name = DescribeAsset(target);
    std::ranges::replace_if(name, [](char letter) { return letter == '/' || letter == '\\'; }, '_');
    const std::string filePath = TheApplication().dataFolder + "/Snapshots/" + name + ".png";
    const Vec2 size = {static_cast<float>(resolutionWidth), static_cast<float>(resolutionHeight)};
    const Rect area = Rect{{}, size}.Inset(size.y * snapshotMargin);
    if (!WriteSnapshot(filePath, size, [&](Painter& painter) { preview->Draw(painter, area); })) {
        return Tell("The picture cannot be written", theme::cannotPay);
    }
    LogInfo("Snapshot saved to " + filePath);
    Tell("Picture saved in Snapshots", theme::betterNumber);
    PlayRewardAudio();
}
