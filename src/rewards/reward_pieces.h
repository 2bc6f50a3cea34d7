#pragma once

#include "rewards/reward.h"
#include "widgets/pieces.h"
#include "widgets/show_claim_reward_panel_action.h"

// Building blocks for the windows in which the player claims rewards.

// An icon above its amount, or a hero's head.
class RewardPicture : public Component {
public:
    void Show(const RewardFace& next);
    // Call this when the reward is paid: the tile swells, and its icons fly to their counter. If they have
    // none, they fly to `destination`, or into the bag if that is null. Heroes and surprises do not fly.
    void Celebrate(Object* destination = nullptr);

    Frame* frame = nullptr;
    Image* icon = nullptr;
    Label* amount = nullptr;

private:
    RewardFace face;
};
RewardPicture& AddRewardPicture(Parent parent, const Place& place, Color color = Color::Hex(0x5F6BB0));

constexpr int flyingIcons = 10;
// Lets icons fly from an object to their counter. If they have none, they fly to `destination`, or into the
// bag if that is null.
void FlyReward(const std::string& icon, const Object& from, int count = flyingIcons,
               Object* destination = nullptr);

// Returns a hero as the window "Rewards obtained" shows him.
ObtainedReward Portray(const CharacterUnitSO& hero);

// A scrolling area whose content the caller places by hand. The caller also sets the content's height.
struct ScrollRoom {
    ScrollView& view;
    Box& content;
};
ScrollRoom AddScrollRoom(Parent parent, const Place& place);
