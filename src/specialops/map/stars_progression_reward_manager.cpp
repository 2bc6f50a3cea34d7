#include "specialops/map/stars_progression_reward_manager.h"

#include <fmt/format.h>

#include "records/specialops/special_ops.h"
#include "specialops/map/horde_defense_zone_rewards_manager.h"
#include "specialops/special_ops_pieces.h"
#include "widgets/pieces.h"

namespace {

using Rewards = HordeDefenseZoneRewardsManager;

constexpr int allStars = Rewards::stageAmounts.back();

}  // namespace

void StarsProgressionRewardManager::Wake() {
    Frame& panel = AddFrame(*this, Fill(), frames::panel, theme::panel);
    AddImage(panel, At(26, 30, 96, 96), "icons/star");
    starsAmount = &AddLabel(panel, At(14, 136, 120, 50), "", {38, theme::text}, Align::Center);
    progressionSlider = &AddSlider(panel, {Stretch(150, 116), Top(150, 42)}, theme::number);
    progressionSlider->maximum = allStars;
    for (int stage = 0; stage < std::ssize(Rewards::stageAmounts); ++stage) items.push_back(BuildItem(stage));
}

auto StarsProgressionRewardManager::BuildItem(int stage) -> StarsProgressionRewardItem {
    const int stars = Rewards::stageAmounts[stage];
    const float part = static_cast<float>(stars) / allStars;
    Button& button = AddBareButton(*progressionSlider, fmt::format("Milestone {}", stage + 1),
                                   {{part, -96, part, 96}, Top(-128, 112)});
    Frame& frame = AddFrame(button, Fill(), frames::panel, theme::card, 0.72f);
    Image& icon = AddImage(frame, {Left(12, 74), Middle(74)}, "");
    Label& amount = AddLabel(frame, {Stretch(84, 10), Stretch()}, "", {36, theme::text}, Align::Center);
    Frame& objective = AddWaveMark(*progressionSlider, {{part, -28, part, 28}, Middle(56)}, theme::quiet, "");
    AddLabel(objective, Fill(), std::to_string(stars), {28, theme::text}, Align::Center);
    button.OnClick.Add(*this, [this, stage] { OnRewardPressed.Raise(stage); });
    return {&button,
            &frame,
            &objective,
            &icon,
            &amount,
            &AddBadge(button, Badge::Alert),
            &AddBadge(button, Badge::InUse)};
}

void StarsProgressionRewardManager::SetRewardsInfo(InteractiveZoneInstance& zone) {
    starsAmount->text = fmt::format("{}/{}", zone.GetTotalZoneStars(), allStars);
    progressionSlider->value = static_cast<float>(zone.GetTotalZoneStars());
    for (int stage = 0; stage < std::ssize(items); ++stage) {
        const StarsProgressionRewardItem& item = items[stage];
        const ResourceAmount reward(stage == 1 ? zone.GetModel()->reward2 : zone.GetModel()->reward3);
        item.rewardImage->picture = stage == 0 ? "icons/chest" : reward.GetModel()->resourceIcon;
        item.rewardAmount->text = stage == 0 ? "1" : reward.ToString();

        const Rewards::Milestone state = Singleton<Rewards>::get()->GetMilestone(zone, stage);
        const bool waits = state == Rewards::Milestone::Collectable,
                   isTaken = state == Rewards::Milestone::Completed;
        item.rewardButton->interactable = waits;
        item.frame->color = waits ? theme::buy : isTaken ? theme::well : theme::card;
        item.objective->color = waits || isTaken ? theme::buy : theme::quiet;
        item.toCollectMark->SetActive(waits);
        item.completedMark->SetActive(isTaken);
    }
}
