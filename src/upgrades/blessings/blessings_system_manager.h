#pragma once

#include "engine/objects/object.h"
#include "records/upgrades/blessings.h"

// Three blessings that a video switches on for a while, each time a little stronger, and the Ad King's two,
// which grow with every video anywhere. Their time runs only while the main screen does.
class BlessingsSystemManager : public Component {
public:
    Event<> OnChanged;  // also once a second

    static std::vector<BlessingInstance*> ListMenuBlessings();
    static std::vector<BlessingInstance*> ListVipBlessings();
    static bool IsFree(const BlessingInstance& blessing) { return !blessing.isActive && blessing.level == 1; }

    // The first time at once, later for a video. One that runs stays as it is.
    void AskForBlessing(const BlessingSO& model);
    // For the shop: from now on each begins anew when it ends.
    void ActivateAutoBlessings();

    void Start() override;

private:
    void ActivateBlessing(BlessingInstance& blessing);
    void UpgradeBlessingLevelOnWatchedAd();
    Routine CompleteBlessingCooldown();
    void TellChange();
};

void BuildBlessings();
