#pragma once

#include <optional>

#include "engine/objects/event.h"
#include "records/specialops/special_ops.h"

// What a level offers.
struct LevelPackage {
    IdleNumber goldStarReward;
    int gemsStarReward = 0, partsStarReward = 0, partsFixedReward = 0;
};
// As its designers wrote it.
LevelPackage GetAuthoredPackage(const InteractiveLevelSO& level);
// "2~...|50|10|5": hours of gold, gems, parts and fixed parts. None for anything else.
std::optional<LevelPackage> ReadPackage(std::string_view reply, const InteractiveLevelSO& level);
// A better grade than ever pays all of its package, not only what it adds; the fixed parts come last.
std::vector<ResourceAmount> ListPayments(const InteractiveLevelSO& level, const LevelPackage& package,
                                         int starsUserHad, int starsUserGot);

// Books a win: grade, payment and save in one step, as soon as the server has told the amounts. When it
// fails, or the game saves or leaves before, the level's own amounts are paid.
class HordeLevelRewardsManager : public Component {
public:
    struct Result {
        int starsUserHad = 0, starsUserGot = 0;
        std::vector<ResourceAmount> payments;
        int humansSaved = 0;
    };
    Event<const Result&> OnResultShown;

    void Start() override;

    void ComputeLevelRewardsSequence(int starsUserGot, float celebrationSeconds);
    bool IsComicDue() const;
    // Back to the main mode; `Continue` goes by way of the comic while that is due.
    void Continue();
    void Leave();

private:
    Routine ComputeLevelRewards();
    void GiveLevelRewardsToPlayer(const LevelPackage& package);
    void PayWhatIsOwed();
    Routine ShowResult(float waitSeconds);

    Result result;
    bool isOwed = false, hasLeft = false;
};
