#pragma once

#include "records/battle/campaign.h"
#include "records/player/resources.h"

class CharacterUnitSO;
class ProgressionRewardsLootInstance;

enum class TrackChest { None, Cards35, Cards105, Manuals5, Manuals10, Manuals15 };
inline EnumNames NamesOf(TrackChest) {
    return {"None", "Cards35", "Cards105", "Manuals5", "Manuals10", "Manuals15"};
}

// A reward on the way through the campaign. Content lists them in the order in which they are reached.
class ProgressionRewardsLootSO : public ModelSO<ProgressionRewardsLootInstance> {
public:
    GlobalLevelProgression RewardPanelProgression;  // the best position must have come this far
    Specification rewardResource;
    CharacterUnitSO* rewardCharacter = nullptr;
    TrackChest typeChest = TrackChest::None;
    // Names and icons of what opens there: only shown.
    std::vector<std::string> unlockablesStrings, unlockablesSprites;

    int CountCards() const;
    int CountManuals() const;

    void Fields(FieldList& fields) override;
    void Complete() override;  // a position without a difficulty lies in the first
    void Check(const ContentComplaint& complain) const override;
};

class ProgressionRewardsLootInstance : public Instance<ProgressionRewardsLootSO> {
public:
    bool isClaimed = false;
};
