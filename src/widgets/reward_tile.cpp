#include "widgets/reward_tile.h"

#include "widgets/celebration.h"
#include "widgets/tooltips.h"

Label& AddRewardTile(Parent parent, const std::string& icon, const std::string& amount) {
    Frame& card =
        AddFrame(parent, At(0, 0, rewardTileSize.x, rewardTileSize.y), frames::panel, theme::card, 0.72f);
    AddGlow(card, {Middle(170), Top(4, 170)}, theme::softText.WithAlpha(0.3f));
    AddImage(card, {Stretch(14, 14), Top(18, 136)}, icon)
        .GetObject()
        .Add<TooltipOrigin>();  // the whole width can be touched
    return AddLabel(card, {Stretch(14, 14), Bottom(14, 50)}, amount, {42, theme::number}, Align::Center);
}
