#pragma once

#include "records/player/resources.h"

class Button;
class Canvas;
class Confetti;
class Image;
class Label;
class ViewContainer;

class RewardPanelUnit : public Component {
public:
    Image* rewardImage = nullptr;
    Label* rewardValue = nullptr;

    void Setup(const ResourceConfigurationSO* kind, const std::string& quantity);
};

// The window that lists what the player has just received. One for the whole game.
class ShowClaimRewardPanelAction : public Component {
public:
    using Rewards =
        std::vector<std::pair<ResourceConfigurationSO*, std::string>>;  // with their amounts as text

    Canvas* panelCanvas = nullptr;  // enabled while the window is shown
    Button* okButton = nullptr;
    Label* message = nullptr;
    Template rewardPrefab;
    Object* gridLayoutObject = nullptr;
    std::vector<RewardPanelUnit*> rewardUnits;
    Event<> OnOkButtonPressed;  // whenever it closes
    // Set while a lesson runs: then the window closes by itself after a moment.
    bool closesItself = false;

    // Amounts of "0" are left out.
    void ShowRewardsObtained(const Rewards& rewardsToShow, const std::string& textToShow);
    void ShowUI();
    void HideUI();

    void Start() override;

    ViewContainer* view = nullptr;   // the panel
    ViewContainer* cover = nullptr;  // all of it, with what darkens the game
    Confetti* confetti = nullptr;

private:
    Routine CloseSoon();
};

Object& CreateClaimRewardPanel();
