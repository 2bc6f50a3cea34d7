#pragma once

#include "records/battle/campaign.h"
#include "records/player/resources.h"

class CharacterUnitSO;
class ProgressionRewardsLootInstance;

enum class TrackChest { None, Cards35, Cards105, Manuals5, Manuals10, Manuals15 };
inline EnumNames NamesOf(TrackChest) {
    return {"None", "Cards35", "Cards105", "Manuals5", "Manuals10", "Manuals15"};
}

// A reward for progress in the campaign. The content file lists them in the order in which they are reached.
class ProgressionRewardsLootSO : public ModelSO<ProgressionRewardsLootInstance> {
public:
    GlobalLevelProgression RewardPanelProgression;  // the player's best position must have reached this one
    Specification rewardResource;
    CharacterUnitSO* rewardCharacter = nullptr;
    TrackChest typeChest = TrackChest::None;
    // Names and icons of the features that open at this point, only for display.
    std::vector<std::string> unlockablesStrings, unlockablesSprites;

    int CountCards() const;
    int CountManuals() const;

    void Fields(FieldList& fields) override;
    void Complete() override;  // if the position names no difficulty, sets the first one
    void Check(const ContentComplaint& complain) const override;
};

class ProgressionRewardsLootInstance : public Instance<ProgressionRewardsLootSO> {
public:
    bool isClaimed = false;
};
