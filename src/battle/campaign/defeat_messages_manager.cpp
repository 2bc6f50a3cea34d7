#include "battle/campaign/defeat_messages_manager.h"

#include "engine/objects/tween.h"
#include "engine/random.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/audio_manager.h"
#include "widgets/pieces.h"
#include "widgets/sounds.h"
#include "engine/interface/screens.h"
#include "widgets/canvas_order.h"

namespace {

const AssetClasses<DefeatTipSO> tipClasses;

constexpr Vec2 panelSize = {992, 1324};
constexpr Vec3 originPosition = {0, 1800};  // below the screen
constexpr float slideSeconds = 0.3f;
constexpr int tipsShown = 4;

}  // namespace

void DefeatTipSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("icon", icon);
    fields("message", message);
}

// --- Layout ---

void DefeatMessagesUI::Wake() {
    defeatCanvas = &AddBox(*this, Fill(), "Defeat").GetObject();
    Image& darkness = AddImage(*defeatCanvas, Fill(), "", theme::curtain.WithAlpha(0.75f));
    darkness.receivesTouches = true;
    background =
        &darkness.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);

    const WindowParts window = AddWindow(*defeatCanvas, "Defeated", panelSize, "icons/skull", theme::danger);
    window.view.InstantShow();
    tipsPanel = &window.panel.GetObject();
    BuildScene(AddFrame(window.panel, {Stretch(30, 30), Top(82, 378)}, frames::panel, Color::Hex(0x8A73AF)));
    for (int i = 0; i < tipsShown; ++i) {
        Frame& row =
            AddFrame(window.panel, {Stretch(30, 30), Top(486 + 152 * i, 136)}, frames::panel, theme::card);
        lines.push_back({&AddImage(row, {Left(30, 96), Middle(96)}, ""),
                         &AddLabel(row, {Stretch(158, 30), Stretch(10, 10)}, "", theme::name)});
        lines.back().message->wraps = true;
    }
    Button& back =
        AddButton(window.panel, "Back to the fight", {Stretch(86, 86), Bottom(42, 164)}, theme::buy);
    AddCaption(back, "Back to the fight", Fill(14), theme::title);
    defeatCanvas->SetActive(false);

    blackCourtainCanvas = &AddImage(*this, Fill(), "", theme::curtain).GetObject();
    blackCourtainCanvasGroup = &blackCourtainCanvas->Add<Group>();
    blackCourtainCanvasGroup->alpha = 0;
    blackCourtainCanvas->SetActive(false);

    back.OnClick.Add(*this, &DefeatMessagesUI::HideTipsPanel);
    window.close.OnClick.Add(*this, &DefeatMessagesUI::HideTipsPanel);
}

// The soldier on the ground, and who did it.
void DefeatMessagesUI::BuildScene(Frame& panel) {
    struct Winner {
        const char* skin;
        float x;
        bool isMirrored;
    };
    AddImage(panel, {Stretch(12, 12), Bottom(14, 130)}, "", Color::Hex(0x6E6390));
    using enum InterfaceFigure::View;
    for (const Winner& winner :
         {Winner{"shambler_1", 150, true}, {"shambler_2", 690, false}, {"shambler_3", 800, false}}) {
        auto* skin = FindAsset<ModularZombieSkinSO>(winner.skin);
        if (!skin) continue;
        Box& place = AddBox(panel, {Middle(240, winner.x - 466), Bottom(40, 270)});
        AddZombiePicture(place.GetObject(), *skin, WholeBody).isMirrored = winner.isMirrored;
    }
    if (auto* skin = FindAsset<ModularSkinSO>("rook")) {
        Box& place = AddBox(panel, {Middle(270, -70), Bottom(20, 260)});
        AddSoldierPicture(place.GetObject(), *skin, WholeBody).figure.tracks.Set(0, "ANIM_Death", Play::Once);
    }
    for (int i = 0; i < 3; ++i) AddImage(panel, At(300 + 62 * i, i == 1 ? 110 : 140, 52, 52), "icons/star");
}

// --- A defeat ---

// Behind the black and the tips the fight goes on, but further away.
void DefeatMessagesUI::SetFightDistant(bool isDistant) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->SetReducedGameVolume(isDistant);
}

Routine DefeatMessagesUI::LostMessagesCoroutine() {
    SetFightDistant(true);
    blackCourtainCanvas->SetActive(true);
    tween::Kill(*blackCourtainCanvasGroup);
    tween::To(*blackCourtainCanvasGroup, &Group::alpha, 1.0f, 0.3f);
    if (!background->IsVisible()) tipsPanel->position = originPosition;
    defeatCanvas->SetActive(true);
    co_await Seconds(1);
    // Black for a second, then it clears, while the rest goes on.
    tween::To(*blackCourtainCanvasGroup, &Group::alpha, 0.0f, 1).SetDelay(1).OnComplete([this] {
        blackCourtainCanvas->SetActive(false);
        SetFightDistant(background->IsVisible());
    });
    if (canReapearTipsPanel) {
        StartRoutine(ShowTipsSequence());
        co_return;
    }
    co_await Seconds(0.3f);
    // Tips that the player is still reading stay.
    if (!background->IsVisible()) defeatCanvas->SetActive(false);
}

Routine DefeatMessagesUI::ShowTipsSequence() {
    FillTips();
    background->InstantShow();
    tipsPanel->position = originPosition;
    tween::MoveLocal(*tipsPanel, {}, slideSeconds);
    co_await Seconds(0.25f);
    canReapearTipsPanel = false;
}

void DefeatMessagesUI::FillTips() {
    std::vector<DefeatTipSO*> tips = AllAssets<DefeatTipSO>();
    for (const Line& line : lines) {
        line.message->GetObject().GetParent()->SetActive(!tips.empty());
        if (tips.empty()) continue;
        const auto tip = tips.begin() + RandomInt(0, static_cast<int>(tips.size()));
        line.icon->picture = (*tip)->icon;
        line.message->text = (*tip)->message;
        tips.erase(tip);
    }
}

void DefeatMessagesUI::HideTipsPanel() {
    PlayCloseMenuAudio();
    background->Hide();
    SetFightDistant(false);
    tween::MoveLocal(*tipsPanel, originPosition, slideSeconds).OnComplete([this] {
        defeatCanvas->SetActive(false);
    });
    StartRoutine(AllowTipsLater());
}

Routine DefeatMessagesUI::AllowTipsLater() {
    co_await Seconds(secondsToReapearTipsPanel);
    canReapearTipsPanel = true;
}

void BuildDefeatMessages() {
    CreateCanvas("Defeat", canvas_order::defeat, [](Object& canvas) {
        auto& tips = AddBox(canvas, Fill()).GetObject().Add<DefeatMessagesUI>();
        canvas.Add<DefeatMessagesManager>().DefeatMessagesUI = tips;
    });
}
