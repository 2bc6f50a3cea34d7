#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/liveops/season_pass.h"
#include "rewards/reward.h"

enum class PassTrack { Free, Premium };

// The season pass: quests pay tokens, every 20 tokens are a level, and each level opens a free reward and one
// for players who have bought the pass. 20 tokens after the last level, a chest begins to fill. Once the
// season is over, an end date in the remote configuration that is at least two weeks later starts a new one.
class SeasonPassManager : public Component {
public:
    static constexpr int tokensPerLevel = 20, lastLevel = 30;

    Event<> OnQuestClaimed, OnRewardClaimed, OnSeasonRunsAgain;
    Event<> OnChanged;

    static bool IsSeasonPassUnlocked();
    static int GetTokens();
    static int GetLevel();
    static bool IsChestOpen();                                                // whether tokens fill the chest
    static SeasonPassRewardInstance* FindReward(PassTrack track, int level);  // or null
    // A player who already has the hero gets a box of cards instead.
    static Reward GetPrize(const SeasonPassRewardInstance& reward);
    static bool CanClaim(const SeasonPassQuestInstance& quest);
    static bool CanClaim(PassTrack track, int level);
    static bool CanClaimChest();

    void UpdateQuestsCounters(SeasonPassQuestType type);              // adds 1, up to the target
    void UpdateQuestsCounters(SeasonPassQuestType type, int amount);  // can go beyond the target

    // These do nothing if there is nothing to claim.
    void ClaimQuestUnit(std::string questId);
    void ClaimReward(PassTrack track, int level);
    void ClaimChest();

    void ActivatePremiumPass();
    void ShowSeasonPassPromo();  // with the first premium reward
    void CheckForReset();

    void Start() override;

private:
    Routine ListenToTheGame();
    Routine AwaitNextSeason();
    void ResetSeasonPass();
    void TellChange();
};

inline SeasonPassManager& GetPassManager() { return *Singleton<SeasonPassManager>::get(); }

void BuildSeasonPass();
