#pragma once

#include "engine/objects/object.h"
#include "records/modes/mine.h"

// A row of milestones of which one is shown at a time: the first that is not claimed.
class MineTrack : public Component {
public:
    Event<> OnChanged;
    Event<const ResourceAmount&> OnResourcePaid;  // cards and manuals bring windows of their own

    virtual const MinePrize* GetPrize() const = 0;  // none: the track has ended
    virtual bool IsClaimable() const = 0;
    // Does nothing while the milestone is not reached.
    void Claim();

    void Start() override { RefreshReward(); }

protected:
    explicit MineTrack(std::string badge) : badge(std::move(badge)) {}

    virtual void MarkClaimed() = 0;
    virtual void ChooseCurrent() = 0;  // and sees whether it is reached
    void RefreshReward();

private:
    void Pay(const MinePrize& prize);

    std::string badge;
};

// Once, for each depth.
class MineDepthRewardManager : public MineTrack {
public:
    MineDepthRewardManager() : MineTrack("Camp/Mine/Depth") {}

    MineDepthRewardInstance* GetCurrentRewardInstance() const;
    void UpdateMineDepth() { RefreshReward(); }

    const MinePrize* GetPrize() const override;
    bool IsClaimable() const override;

private:
    void MarkClaimed() override;
    void ChooseCurrent() override;
};

// Every week, for the tools used.
class MinePickaxeRewardManager : public MineTrack {
public:
    static constexpr int pickaxeSteps = 1, drillOrBombSteps = 3;

    MinePickaxeRewardManager() : MineTrack("Camp/Mine/Tools") {}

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
