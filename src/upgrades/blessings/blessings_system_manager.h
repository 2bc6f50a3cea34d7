#pragma once

#include "engine/objects/object.h"
#include "records/upgrades/blessings.h"

// Three blessings that a video switches on for a while and slowly makes stronger, and the two of the Ad King,
// which grow with the videos that the player watches anywhere. The time of a blessing only passes on the main
// screen.
class BlessingsSystemManager : public Component {
public:
    Event<> OnChanged;  // also raised once a second

    static std::vector<BlessingInstance*> ListMenuBlessings();
    static std::vector<BlessingInstance*> ListVipBlessings();
    static bool IsFree(const BlessingInstance& blessing) { return !blessing.isActive && blessing.level == 1; }

    // Switches a blessing on: the first time immediately, later after a video. Does nothing if it is active.
    void AskForBlessing(const BlessingSO& model);
    // For the shop: switches on all blessings of the menu. From now on, each restarts when it ends.
    void ActivateAutoBlessings();

    void Start() override;

private:
    void ActivateBlessing(BlessingInstance& blessing);
    void UpgradeBlessingLevelOnWatchedAd();
    Routine CompleteBlessingCooldown();
    void TellChange();
};

void BuildBlessings();
