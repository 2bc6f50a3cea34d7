#pragma once

#include "engine/interface/build.h"

class InteractiveLevelInstance;
class InteractiveZoneSO;

// Shows the chosen level: its stars, the prizes that can still be won there, and the button to enter it.
class InteractiveMapLevelPopup : public Component {
public:
    static constexpr float height = 660;

    void Wake() override;
    void RefreshUI(const InteractiveZoneSO& zone, const InteractiveLevelInstance& level);

private:
    struct Prize {
        Object* offer;
        Image* icon;
        Label* amount;
        Object* taken;
    };
    void AddPrize(Parent row, int stars);

    Image* mode = nullptr;
    Label *levelNameText = nullptr, *goal = nullptr, *everyWin = nullptr, *keysAmountText = nullptr;
    std::vector<Image*> starsList;
    std::vector<Prize> rewardsList;
    Frame* enterFrame = nullptr;
    Object* videoMark = nullptr;  // a video pays for the missing energy
};
