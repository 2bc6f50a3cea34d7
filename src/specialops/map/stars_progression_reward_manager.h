#pragma once

#include "engine/interface/build.h"

class InteractiveZoneInstance;

// A zone's stars on a bar, with its three milestones above it.
class StarsProgressionRewardManager : public Component {
public:
    static constexpr float height = 220;

    Event<int> OnRewardPressed;  // the milestone's index, from 0

    void Wake() override;
    void SetRewardsInfo(InteractiveZoneInstance& zone);

private:
    struct StarsProgressionRewardItem {
        Button* rewardButton;
        Frame *frame, *objective;
        Image* rewardImage;
        Label* rewardAmount;
        Object *toCollectMark, *completedMark;
    };
    StarsProgressionRewardItem BuildItem(int stage);

    Label* starsAmount = nullptr;
    Slider* progressionSlider = nullptr;
    std::vector<StarsProgressionRewardItem> items;
};
