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

// Pays the package of the last win, in the amounts of the server's reply or else in the level's own, and
// answers it. Nothing happens where none is owed.
std::vector<ResourceAmount> PayOwedPackage(std::string_view reply = {});

// Books a win: the grade at once, with the package as a debt that outlasts the game. Who is torn away before
// it is paid gets it on the main screen.
class HordeLevelRewardsManager : public Component {
public:
    struct Result {
        int starsUserHad = 0, starsUserGot = 0;
        std::vector<ResourceAmount> payments;
        int humansSaved = 0;
    };
    Event<const Result&> OnResultShown;

    void ComputeLevelRewardsSequence(int starsUserGot, float celebrationSeconds);
    // Back to the main mode; `Continue` goes by way of the comic while that is due.
    void Continue();
    void Leave();

private:
    void BookWin(int starsUserGot);
    Routine ComputeLevelRewards();
    Routine ShowResult(float waitSeconds);
    bool IsComicDue() const;

    Result result;
    bool isPaid = false, hasLeft = false;
};
