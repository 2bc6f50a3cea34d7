#pragma once

#include <optional>

#include "engine/objects/event.h"
#include "records/specialops/special_ops.h"

// What winning a level pays.
struct LevelPackage {
    IdleNumber goldStarReward;
    int gemsStarReward = 0, partsStarReward = 0, partsFixedReward = 0;
};
// Returns the package as it is written in the content.
LevelPackage GetAuthoredPackage(const InteractiveLevelSO& level);
// Reads a reply such as "2|50|10|5": hours of gold, gems, parts and fixed parts. Returns nothing for any
// other text. A survival level pays its own gold, whatever the reply says.
std::optional<LevelPackage> ReadPackage(std::string_view reply, const InteractiveLevelSO& level);
// If the player got more stars than ever before, this lists the payments for all of these stars, not only for
// the new ones. The fixed parts are always paid, and come last.
std::vector<ResourceAmount> ListPayments(const InteractiveLevelSO& level, const LevelPackage& package,
                                         int starsUserHad, int starsUserGot);

// Pays the package of the last win, and returns it. The amounts are those of the server's reply or, without
// one, the level's own. Does nothing if no package is owed.
std::vector<ResourceAmount> PayOwedPackage(std::string_view reply = {});

// Records a win. The stars are saved immediately, together with a note that the package is owed. If the game
// ends before the package is paid, the player gets it on the main screen.
class HordeLevelRewardsManager : public Component {
public:
    struct Result {
        int starsUserHad = 0, starsUserGot = 0;
        std::vector<ResourceAmount> payments;
        int humansSaved = 0;
    };
    Event<const Result&> OnResultShown;

    void ComputeLevelRewardsSequence(int starsUserGot, float celebrationSeconds);
    // Both return to the main mode. `Continue` shows the comic first if it is due.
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
