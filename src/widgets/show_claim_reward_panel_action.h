#pragma once

#include <functional>

#include "records/player/resources.h"

// The window "Rewards obtained" lists what the player has just received; it pays nothing. While a lesson runs
// it closes by itself.

class Object;

struct ObtainedReward {
    std::string icon;
    std::string amount;                          // rewards with "0" are left out
    std::string name;                            // instead of an amount, for things that are not counted
    std::function<void(Object& place)> furnish;  // draws something instead of the icon

    static ObtainedReward Named(std::string icon, std::string name) {
        ObtainedReward reward(std::move(icon), "1");
        reward.name = std::move(name);
        return reward;
    }

    ObtainedReward(std::string icon, std::string amount) : icon(std::move(icon)), amount(std::move(amount)) {}
    ObtainedReward(const ResourceConfigurationSO* kind, std::string amount)
        : ObtainedReward(kind->resourceIcon, std::move(amount)) {}
    ObtainedReward(const ResourceAmount& amount) : ObtainedReward(amount.GetModel(), amount.ToString()) {}
};

void ShowRewardsObtained(std::vector<ObtainedReward> rewards, std::string title = "Rewards obtained!");

Event<>& OnOkButtonPressed();  // raised when the window closes; a listener may show the next rewards
