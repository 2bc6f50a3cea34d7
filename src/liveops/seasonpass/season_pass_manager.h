#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/liveops/season_pass.h"

enum class PassTrack { Free, Premium };

// The season pass: quests pay tokens, every 20 tokens are a level, and each level opens a free reward and one
// for who has bought the pass. Behind the last level the tokens fill a chest. Once it is over, an end date of
// the remote values that lies at least two weeks later is another season.
class SeasonPassManager : public Component {
public:
    static constexpr int tokensPerLevel = 20, lastLevel = 30;

    Event<> OnQuestClaimed, OnRewardClaimed, OnSeasonRunsAgain;
    Event<> OnChanged;

    static bool IsSeasonPassUnlocked();
    static int GetTokens();
    static int GetLevel();
    static bool IsChestOpen();                                                // tokens go into it
    static SeasonPassRewardInstance* FindReward(PassTrack track, int level);  // or none
    // Who has the hero from an earlier season gets a box of cards in his place.
    static RewardType GetRewardType(const SeasonPassRewardInstance& reward);
    static bool CanClaim(const SeasonPassQuestInstance& quest);
    static bool CanClaim(PassTrack track, int level);
    static bool CanClaimChest();

    void UpdateQuestsCounters(SeasonPassQuestType type);              // one step, up to the target
    void UpdateQuestsCounters(SeasonPassQuestType type, int amount);  // also beyond it

    // Each does nothing when it is not due.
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
