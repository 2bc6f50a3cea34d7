#include "onboarding/lessons/landing_gameplay_limiter_action.h"

#include <fmt/format.h>

#include "battle/blows.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/objects/tween.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "onboarding/lessons/funel_implementation.h"
#include "records/player/unlocking.h"
#include "records/specialops/special_ops.h"
#include "visuals/player_animation_executor.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr Vec2 gateSize = {560, 420};
constexpr float gateFoot = 712;  // the gate's lower edge, on the road
const Sound gateSound("gate_opens");

const InteractiveZoneInstance& GetFirstZone() { return *GetSpecialOpsMap()->MapZonesInstances.front(); }

// Opens the map's first zone, with the next level selected.
void OpenMap() { OpenScreen("Special Ops", GetFirstZone().GetModel()->ID); }

}  // namespace

void BuildLandingGameplayLimiter() {
    CreateCanvas("Gate", canvas_order::fightDisplays,
                 [](Object& canvas) { canvas.Add<LandingGameplayLimiterAction>(); });
}

void LandingGameplayLimiterAction::Start() {
    auto* gate = Singleton<LandingGameplayLimiterManager>::get();
    if (!gate) return;
    gate->CheckForLandingUnlock();
    if (HasFoughtInCampaign()) PassOpeningLessons();
    if (HasPassed(gate->firstDialogueFunnelUnit)) return;

    BuildGate();
    if (gate->IsLandingUnlocked) return;  // the first dialogue opens the gate
    BuildBar();
    OpenMap();
}

// Keeps the soldier from running on the spot at the closed gate.
void LandingGameplayLimiterAction::Update() {
    const AllyController* soldier = landingCoverGateImage ? PlayerBattleManager::GetSoldier() : nullptr;
    if (soldier && !IsLandingUnlocked() && soldier->PlayerAnimationExecutor->IsRunning)
        soldier->PlayerAnimationExecutor->Idle(Force::Yes);
}

// Needed for saves from before the game had lessons.
void LandingGameplayLimiterAction::PassOpeningLessons() {
    for (const FunelUnitSO* lesson : AllAssets<FunelUnitSO>()) {
        if (lesson->isOpening) FindLessonRecord(lesson)->funelPassed = true;
    }
}

void LandingGameplayLimiterAction::BuildGate() {
    // The gate stands in the street, behind the clouds, and sinks into the road when it opens.
    street = &CreateCanvas("Street gate", canvas_order::fightCover - 1);
    Box& slot = AddBox(*street, {Middle(gateSize.x, 296), Top(gateFoot - gateSize.y, gateSize.y)}, "Road");
    slot.clips = true;
    slot.zoom = 0.86f;
    Box& gate = AddBox(slot, Fill(), "Barrier");
    landingCoverGateImage = &gate.GetObject();
    AddImage(gate, Fill(), "gate/closed");
    AddLabel(gate, {Middle(290), Top(116, 70)}, "ROAD CLOSED", {42, theme::text}, Align::Center);
    padlock = &AddImage(gate, {Middle(104), Top(218, 104)}, "icons/lock").GetObject();
}

void LandingGameplayLimiterAction::BuildBar() {
    Button& go = AddBareButton(*this, "Bar", {Stretch(12, 12), Top(714, 86)});
    go.pressAnimation = false;
    AddFrame(go, Fill(), frames::panel, theme::panel, 0.72f);
    AddImage(go, {Left(16, 64), Middle(64)}, "icons/map");
    AddLabel(go, {Stretch(98, 250), Stretch()},
             fmt::format("Win Special Ops <color=#FFD23C>1-{}</color>",
                         GetFirstZone().FindNextPlayableLevel() + 1));
    Button& button = AddActionButton(go, "Go", {Right(10, 224), Middle(70)}, theme::buy, "Go");
    for (Button* pressed : {&go, &button}) pressed->OnClick.Add(*this, OpenMap);
    auto& view = go.GetObject().Add<ViewContainer>(ViewContainer::State::Visible, ViewContainer::Style::Fade);
    OnScreensChanged().Add(view, [&view] { IsMissionBarCovered() ? view.Hide() : view.Show(); });
}

void LandingGameplayLimiterAction::OpenGate() {
    if (!landingCoverGateImage) return;
    constexpr float unlocking = 0.4f;
    PlayOneShotMiddle(gateSound);
    tween::Scale(*padlock, 0, unlocking).SetEase(Ease::InBack);
    Object& gate = *std::exchange(landingCoverGateImage, nullptr);
    tween::MoveLocalY(gate, gateSize.y, openingSeconds - unlocking)
        .SetDelay(unlocking)
        .SetEase(Ease::InQuad)
        .OnComplete([this] {
            FeelBlow(Blow::Medium);
            Hide();
        });
}

void LandingGameplayLimiterAction::RemoveGate() {
    if (!std::exchange(landingCoverGateImage, nullptr)) return;
    Hide();
    CloseAllScreens();
}

void LandingGameplayLimiterAction::Hide() {
    street->SetActive(false);
    GetObject().SetActive(false);
}
