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
    void Celebrate(Object* destination = nullptr);

    Frame* frame = nullptr;
    Image* icon = nullptr;
    Label* amount = nullptr;
};
RewardPicture& AddRewardPicture(Parent parent, const Place& place);

constexpr int flyingIcons = 10;
// Icons spring from there and fly to their counter, or into the bag where they have none. A window with a
// place of its own for them names that.
void FlyReward(const std::string& icon, const Object& from, int count = flyingIcons,
               Object* destination = nullptr);

// Scrolls what its owner places by hand. He also sets the height of the content.
struct ScrollRoom {
    ScrollView& view;
    Box& content;
};
ScrollRoom AddScrollRoom(Parent parent, const Place& place);
