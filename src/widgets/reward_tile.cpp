#include "widgets/reward_tile.h"

#include "widgets/tooltips.h"

Label& AddRewardTile(Parent parent, const std::string& icon, const std::string& amount) {
    Frame& card =
        AddFrame(parent, At(0, 0, rewardTileSize.x, rewardTileSize.y), frames::panel, theme::card, 0.72f);
    AddImage(card, {Stretch(14, 14), Top(24, 120)}, icon)
        .GetObject()
        .Add<TooltipOrigin>();  // as wide to touch
    return AddLabel(card, {Stretch(14, 14), Bottom(16, 46)}, amount, theme::amount, Align::Center);
}
