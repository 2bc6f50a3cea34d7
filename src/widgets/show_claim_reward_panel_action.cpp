#include "widgets/show_claim_reward_panel_action.h"

#include <algorithm>

#include "engine/interface/screens.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"
#include "widgets/sounds.h"
#include "widgets/tooltips.h"

namespace {

constexpr int columns = 3;
constexpr Vec2 unitSize = {264, 214};
constexpr float lessonSeconds = 1.5f;

void PlayRewardSound() { PlayRewardAudio(); }

void FurnishUnit(Object& object) {
    object.Add<Box>().SetPlace(At(0, 0, unitSize.x, unitSize.y));
    RewardPanelUnit& unit = object.Add<RewardPanelUnit>();
    Frame& card = AddFrame(object, Fill(), frames::panel, theme::card, 0.72f);
    unit.rewardImage = &AddImage(card, {Middle(120), Top(26, 120)}, "");
    unit.rewardImage->GetObject().Add<TooltipOrigin>();
    unit.rewardValue = &AddLabel(card, {Stretch(14, 14), Bottom(16, 46)}, "", theme::amount, Align::Center);
}

void Build(Object& screen) {
    ShowClaimRewardPanelAction& action = screen.Add<ShowClaimRewardPanelAction>();
    action.panelCanvas = screen.Get<Canvas>();
    action.rewardPrefab = FurnishUnit;
    action.cover = &screen.Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    AddPlain(screen, Fill(), theme::curtain.WithAlpha(0.8f));
    AddBox(screen, Fill(), "Rays").GetObject().Add<SunRays>();

    Frame& panel = AddFrame(screen, Center(952, 690), frames::panel, theme::panel);
    action.view = &panel.GetObject().Add<ViewContainer>();
    AddImage(panel, {Middle(200), Top(-266, 200)}, "icons/gift");
    Frame& ribbon = AddFrame(panel, {Middle(836), Top(-60, 118)}, frames::panel, theme::special);
    action.message = &AddLabel(ribbon, Fill(20), "", theme::title, Align::Center);

    const ScrollParts list = AddScrollList(panel, {Stretch(56, 56), Stretch(86, 110)}, 24);
    list.arrange.columns = columns;
    list.arrange.align = 0.5f;
    action.gridLayoutObject = &list.content;

    action.okButton = &AddButton(panel, "OK", {Middle(554), Bottom(-62, 148)}, theme::buy);
    AddCaption(*action.okButton, "OK", {Stretch(20, 20), Stretch(12, 22)}, theme::title);
    action.confetti = &AddBox(screen, Fill(), "Confetti").GetObject().Add<Confetti>();
}

const RegisteredScreen rewards("Rewards obtained", Build, canvas_order::thirdWindow);

}  // namespace

void RewardPanelUnit::Setup(const ResourceConfigurationSO* kind, const std::string& quantity) {
    rewardImage->picture = kind->resourceIcon;
    rewardValue->text = "x" + quantity;
}

void ShowClaimRewardPanelAction::Start() {
    okButton->OnClick.Add(*this, &ShowClaimRewardPanelAction::HideUI);
    cover->OnHidden.Add(*this, [this] { panelCanvas->SetEnabled(false); });
    if (!cover->IsVisible()) panelCanvas->SetEnabled(false);
}

void ShowClaimRewardPanelAction::ShowRewardsObtained(const Rewards& rewardsToShow,
                                                     const std::string& textToShow) {
    PlayRewardSound();
    message->text = textToShow;
    for (RewardPanelUnit* unit : rewardUnits) Destroy(unit->GetObject());
    rewardUnits.clear();
    ShowUI();
    for (const auto& [kind, quantity] : rewardsToShow) {
        if (quantity == "0") continue;
        auto* unit = Create(kind->ID, gridLayoutObject, rewardPrefab).Get<RewardPanelUnit>();
        unit->Setup(kind, quantity);
        rewardUnits.push_back(unit);
    }
    // High enough for two lines at least, and for four at most; the rest scrolls.
    const int lines = std::clamp((static_cast<int>(rewardUnits.size()) + columns - 1) / columns, 1, 4);
    const float height = static_cast<float>(lines) * (unitSize.y + 24) + 214;
    view->GetObject().Get<Box>()->SetPlace(Center(952, height));
    StopAllRoutines();
    if (closesItself) StartRoutine(CloseSoon());
}

Routine ShowClaimRewardPanelAction::CloseSoon() {
    co_await Seconds(lessonSeconds);
    HideUI();
}

void ShowClaimRewardPanelAction::ShowUI() {
    panelCanvas->SetEnabled(true);
    cover->InstantShow();
    view->InstantHide();
    view->Show();
    confetti->Throw();
}

void ShowClaimRewardPanelAction::HideUI() {
    if (!cover->IsVisible()) return;
    PlayRewardSound();
    cover->Hide();
    OnOkButtonPressed.Raise();  // who hears it may show the next rewards
}

Object& CreateClaimRewardPanel() { return CreateScreen("Rewards obtained"); }
