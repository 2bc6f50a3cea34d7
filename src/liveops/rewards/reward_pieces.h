#pragma once

#include "widgets/pieces.h"

class Specification;

// What the windows of the shelf are put together from.

// What something pays, as a tile shows it.
struct RewardFace {
    std::string icon, amount;

    static RewardFace Of(const Specification& reward, const std::string& prefix = "");  // "x" makes "x50"
};

// An icon above its amount.
class RewardPicture : public Component {
public:
    void Show(const RewardFace& face);
    // It was paid: the tile jumps, and its icons fly to where the player keeps them.
    void Celebrate();

    Frame* frame = nullptr;
    Image* icon = nullptr;
    Label* amount = nullptr;
};
RewardPicture& AddRewardPicture(Parent parent, const Place& place);

// Icons spring from there and fly to their counter, or into the bag where they have none.
void FlyReward(const std::string& icon, const Object& from, int count = 10);

// A dark pill with a clock. Answers its label, for `AddTimer`.
Label& AddClockPill(Parent parent, const Place& place);

// Scrolls what its owner places by hand. He also sets the height of the content.
struct ScrollRoom {
    ScrollView& view;
    Box& content;
};
ScrollRoom AddScrollRoom(Parent parent, const Place& place);
