#pragma once

#include "records/player/resources.h"

// The window "Rewards obtained" lists what the player has just received; it pays nothing. While a lesson runs
// it closes by itself.

struct ObtainedReward {
    std::string icon;
    std::string amount;  // "0" is left out

    ObtainedReward(std::string icon, std::string amount) : icon(std::move(icon)), amount(std::move(amount)) {}
    ObtainedReward(const ResourceConfigurationSO* kind, std::string amount)
        : ObtainedReward(kind->resourceIcon, std::move(amount)) {}
    ObtainedReward(const ResourceAmount& amount) : ObtainedReward(amount.GetModel(), amount.ToString()) {}
};

void ShowRewardsObtained(std::vector<ObtainedReward> rewards, std::string title = "Rewards obtained!");

Event<>& OnOkButtonPressed();  // whenever the window closes; who hears it may show the next rewards
