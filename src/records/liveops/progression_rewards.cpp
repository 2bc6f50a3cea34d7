#include "records/liveops/progression_rewards.h"

#include "engine/content/content.h"
#include "records/characters/characters.h"

namespace {

const AssetClasses<ProgressionRewardsLootSO> trackClasses;

constexpr struct {
    int cards, manuals;
} chests[] = {{0, 0}, {35, 0}, {105, 0}, {0, 5}, {0, 10}, {0, 15}};

}  // namespace

int ProgressionRewardsLootSO::CountCards() const { return chests[static_cast<int>(typeChest)].cards; }
int ProgressionRewardsLootSO::CountManuals() const { return chests[static_cast<int>(typeChest)].manuals; }

void ProgressionRewardsLootSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("RewardPanelProgression", RewardPanelProgression);
    fields.Optional("rewardResource", rewardResource);
    fields.Optional("rewardCharacter", rewardCharacter);
    fields("typeChest", typeChest);
    fields("unlockablesStrings", unlockablesStrings);
    fields("unlockablesSprites", unlockablesSprites);
}

void ProgressionRewardsLootSO::Complete() {
    const auto difficulties = AllAssets<GlobalLevelDifficultySO>();
    auto& difficulty = RewardPanelProgression.currentLevelDifficulty;
    if (!difficulty && !difficulties.empty()) difficulty = difficulties.front();
}

void ProgressionRewardsLootSO::Check(const ContentComplaint& complain) const {
    if (unlockablesStrings.size() != unlockablesSprites.size())
        complain("unlockablesStrings and unlockablesSprites go together");
}
