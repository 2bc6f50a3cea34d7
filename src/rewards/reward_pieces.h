#pragma once

#include "widgets/pieces.h"

class Specification;

// Building blocks for the windows in which the player claims rewards.

// A reward as a tile shows it.
struct RewardFace {
    std::string icon, amount;

    static RewardFace Of(const Specification& reward, const std::string& prefix = "");  // "x" makes "x50"
};

// An icon above its amount.
class RewardPicture : public Component {
public:
    void Show(const RewardFace& face);
    // Call this when the reward is paid: the tile swells, and its icons fly to their counter. If they have
    // none, they fly to `destination`, or into the bag if that is null.
    void Celebrate(Object* destination = nullptr);

    Frame* frame = nullptr;
    Image* icon = nullptr;
    Label* amount = nullptr;
};
RewardPicture& AddRewardPicture(Parent parent, const Place& place);

constexpr int flyingIcons = 10;
// Lets icons fly from an object to their counter. If they have none, they fly to `destination`, or into the
// bag if that is null.
void FlyReward(const std::string& icon, const Object& from, int count = flyingIcons,
               Object* destination = nullptr);

// A scrolling area whose content the caller places by hand. The caller also sets the content's height.
struct ScrollRoom {
    ScrollView& view;
    Box& content;
};
ScrollRoom AddScrollRoom(Parent parent, const Place& place);
