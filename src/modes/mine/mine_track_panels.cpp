#include "modes/mine/mine_track_panels.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/objects/tween.h"
#include "modes/mine/mine_effects.h"
#include "modes/mine/mine_manager.h"
#include "modes/mine/mine_tracks.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/live_view.h"
#include "widgets/timer_object.h"

namespace {

constexpr int mostFlyingPieces = 20;
constexpr Span besidePrize = Stretch(186, 20);

RewardFace Draw(const MinePrize* prize, const std::string& times) {
    if (!prize) return {"icons/clock"};
    if (const int cards = prize->summonQuantity; prize->IsChestReward())  // their number is in the picture
        return {fmt::format("mine_prizes/cards_{}", cards == 15 || cards == 35 ? cards : 105)};
    return Describe(MineTrack::GetReward(*prize), times);
}

Color FindColor(const MinePrize* prize) {
    if (!prize) return theme::disabled;
    if (prize->IsIdleGoldReward()) return theme::special;
    return prize->IsChestReward() || prize->IsPromotionManualReward() ? theme::rare : theme::selected;
}

// Shows the prize, a headline, and below that the progress or, once the milestone is reached, the button.
class TrackPanel : public LiveView {
protected:
    TrackPanel(MineTrack& track, MineEffects& effects) : track(track), effects(effects) {}

    void BuildFrame() {
        Frame& card = AddFrame(*this, Fill(), frames::panel, theme::card);
        const TileParts tile = AddTile(card, {Left(16, 154), Stretch(16, 16)}, theme::selected, "");
        prizeFrame = &tile.frame;
        rewardImage = &AddImage(tile.frame, Fill(), "");
        rewardQuantity =
            &AddLabel(tile.frame, {Stretch(10, 10), Bottom(10, 40)}, "", {32, theme::text}, Align::Center);
        headline = &AddLabel(card, {besidePrize, Top(20, 48)}, "", {34, theme::text});
        progress = &AddBox(card, {besidePrize, Stretch(74, 14)}, "Progress").GetObject();
        slider = &AddSlider(*progress, {Stretch(), Top(0, 44)}, theme::action);
        sliderText = &AddLabel(*slider, Fill(6), "", {27, theme::text}, Align::Center);
        rewardButton = &AddButton(card, "Claim", {besidePrize, Bottom(18, 90)}, theme::buy);
        AddCaption(*rewardButton, "Claim");
        AddBadge(*rewardButton, Badge::Alert, 42);

        rewardButton->OnClick.Add(track, &MineTrack::Claim);
        track.OnResourcePaid.Add(*this, &TrackPanel::ShowParticles);
        Follow(track.OnChanged);
    }

    void ShowPrize(const std::string& times) {
        const RewardFace face = Draw(track.GetPrize(), times);
        if (std::exchange(shownPrize, track.GetPrize()) != track.GetPrize()) Pop(prizeFrame->GetObject());
        prizeFrame->color = FindColor(track.GetPrize());
        rewardImage->picture = face.icon;
        rewardImage->GetObject().Get<Box>()->SetPlace(face.amount.empty() ? Fill(12)
                                                                          : Place{Middle(96), Top(12, 96)});
        rewardQuantity->text = face.amount;
        if (track.IsClaimable() && !rewardButton->GetObject().IsActiveItself())
            Pop(rewardButton->GetObject());
        rewardButton->GetObject().SetActive(track.IsClaimable());
        progress->SetActive(track.GetPrize() && !track.IsClaimable());
    }

    void ShowProgress(int value, int maximum, std::string text) {
        slider->maximum = static_cast<float>(maximum);
        tween::Kill(*slider);
        tween::To(*slider, &Slider::value, static_cast<float>(value), 0.2f);
        sliderText->text = std::move(text);
    }

    Label* headline = nullptr;
    Object* progress = nullptr;
    Slider* slider = nullptr;

private:
    static void Pop(Object& object) { SpringFrom(object, 0.6f); }

    void ShowParticles(const ResourceAmount& paid) {
        ResourceConfigurationSO* kind = paid.GetModel();
        const int pieces =
            paid.amountInteger > 0 ? std::min(paid.amountInteger, mostFlyingPieces) : mostFlyingPieces;
        effects.ShowLoot(prizeFrame->GetObject().GetWorldPosition().Flat() + Vec2{40, 60},
                         {kind, kind->resourceIcon, paid.ToString(), pieces});
    }

    MineTrack& track;
    MineEffects& effects;
    const MinePrize* shownPrize = nullptr;
    Frame* prizeFrame = nullptr;
    Image* rewardImage = nullptr;
    Label* rewardQuantity = nullptr;
    Label* sliderText = nullptr;
    Button* rewardButton = nullptr;
};

class MineDepthRewardGUI : public TrackPanel {
public:
    MineDepthRewardGUI(MineDepthRewardManager& track, MineEffects& effects)
        : TrackPanel(track, effects), track(track) {}

private:
    void Build() override {
        BuildFrame();
        toGo = &AddLabel(*progress, {Stretch(), Bottom(4, 40)}, "", theme::small);
    }

    void Refresh() override {
        ShowPrize("");
        const MineDepthRewardInstance* current = track.GetCurrentRewardInstance();
        if (!current) {
            headline->text = "Coming soon..!";
            return;
        }
        const int goal = current->GetModel()->depth, depth = GetMine().mineMaxDepth;
        headline->text = fmt::format("Depth <color=#FFD23C>{}m", goal);
        ShowProgress(depth, goal, fmt::format("{} / {}", depth, goal));
        toGo->text = fmt::format("<sprite=icons/arrow_down> {}m to go", goal - depth);
    }

    MineDepthRewardManager& track;
    Label* toGo = nullptr;
};

class MinePickaxeRewardGUI : public TrackPanel {
public:
    MinePickaxeRewardGUI(MinePickaxeRewardManager& track, MineEffects& effects)
        : TrackPanel(track, effects), track(track) {}

private:
    void Build() override {
        BuildFrame();
        headline->text = "Tools used";
        toolImage = &AddImage(*progress, {Right(0, 54), Top(-58, 54)}, "");
        remainingTimeTimer = &AddTimer(AddLabel(*progress, {Stretch(), Bottom(4, 40)}, "", theme::small),
                                       "<sprite=icons/clock> ");
        Follow(Singleton<MineManager>::get()->OnChanged);
    }

    void Refresh() override {
        ShowPrize("x");
        remainingTimeTimer->SetGoalTimeAtWeeklyReset();
        const MinePickaxeRewardInstance* current = track.GetCurrentRewardInstance();
        if (!current) return;
        const SelectedTool tool = Singleton<MineManager>::get()->GetSelectedTool();
        const int steps = tool == SelectedTool::Pickaxe ? track.pickaxeSteps : track.drillOrBombSteps;
        const int target = current->GetModel()->targetAmount;
        toolImage->picture = MineManager::GetResource(tool)->resourceIcon;
        ShowProgress(
            current->currentValue, target,
            fmt::format("{} <color=#edf518>(+{})</color> / {}", current->currentValue, steps, target));
    }

    MinePickaxeRewardManager& track;
    Image* toolImage = nullptr;
    TimerObject* remainingTimeTimer = nullptr;
};

}  // namespace

void AddMineTrackPanels(Parent parent, const Place& place, MineEffects& effects) {
    Box& row = AddBox(parent, place);
    AddBox(row, {{0, 0, 0.5f, -6}, Stretch()}, "Depth")
        .GetObject()
        .Add<MineDepthRewardGUI>(*Singleton<MineDepthRewardManager>::get(), effects);
    AddBox(row, {{0.5f, 6, 1, 0}, Stretch()}, "Tools")
        .GetObject()
        .Add<MinePickaxeRewardGUI>(*Singleton<MinePickaxeRewardManager>::get(), effects);
}
