#pragma once

#include "engine/objects/object.h"
#include "records/modes/mine.h"
#include "rewards/reward.h"

// A series of milestones. Only the first unclaimed one is shown.
class MineTrack : public Component {
public:
    Event<> OnChanged;
    Event<const ResourceAmount&> OnResourcePaid;  // not raised for cards and manuals, which open a window

    virtual const MinePrize* GetPrize() const = 0;  // null if all are claimed
    static Reward GetReward(const MinePrize& prize);
    virtual bool IsClaimable() const = 0;
    // Pays the current milestone's prize. Does nothing until the milestone is reached.
    void Claim();

    void Start() override { RefreshReward(); }

protected:
    explicit MineTrack(std::string badge) : badge(std::move(badge)) {}

    virtual void MarkClaimed() = 0;
    virtual void ChooseCurrent() = 0;  // may also mark the milestone as reached
    void RefreshReward();

private:
    std::string badge;
};

// Pays for depth. Each milestone pays only once.
class MineDepthRewardManager : public MineTrack {
public:
    MineDepthRewardManager() : MineTrack("Camp/Mine:Depth") {}

    MineDepthRewardInstance* GetCurrentRewardInstance() const;
    void UpdateMineDepth() { RefreshReward(); }

    const MinePrize* GetPrize() const override;
    bool IsClaimable() const override;

private:
    void MarkClaimed() override;
    void ChooseCurrent() override;
};

// Pays for the tools used. Its milestones start over every week.
class MinePickaxeRewardManager : public MineTrack {
public:
    static constexpr int pickaxeSteps = 1, drillOrBombSteps = 3;

    MinePickaxeRewardManager() : MineTrack("Camp/Mine:Tools") {}

    MinePickaxeRewardInstance* GetCurrentRewardInstance() const;
    void CountUsedPickaxe() { AddSteps(pickaxeSteps); }
    void CountUsedDrillOrBomb() { AddSteps(drillOrBombSteps); }

    const MinePrize* GetPrize() const override;
    bool IsClaimable() const override;

    void Wake() override;

private:
    void AddSteps(int steps);
    void MarkClaimed() override;
    void ChooseCurrent() override;
};
