#pragma once

#include <list>

#include "framework/independent_manager.h"
#include "records/unused/rewards.h"
#include "widgets/unused/travelers.h"

// Pays `RewardData`, either immediately or when its icons have arrived at their counter. No feature uses this
// yet: `Give` (rewards/reward.h) pays what players earn, and `FlyToCounter` (resources_receiver_manager.h)
// shows the icons.

// Pays one kind of reward line.
class IRewardExecutor : public Component {
public:
    virtual bool IsCompatibleWith(const Specification& line) const = 0;
    virtual void ClaimSpecification(const Specification& line) = 0;
};

// Pays resources into the wallet.
class ResourcesRewardExecutor : public IRewardExecutor {
public:
    bool IsCompatibleWith(const Specification& line) const override { return line.specificationResource; }
    void ClaimSpecification(const Specification& line) override;
};

// The place where a resource's icons start, and the counter that they fly to. Both register themselves.
class RewardsOrigin : public IDependentController {
public:
    IGUITravelersOrigin* _travellerOrigin = nullptr;
    ResourceConfigurationSO* _resourceConfiguration = nullptr;

    void Setup(const Specification& line) { _resourceConfiguration = line.specificationResource; }
    IIndependentManager* TargetManager() const override;
};
class RewardsEnd : public IDependentController {
public:
    IGUITravelersEnd* _travellerEnd = nullptr;
    ResourceConfigurationSO* _resourceConfiguration = nullptr;

    IIndependentManager* TargetManager() const override;
};

// Both return null if there is no such place.
class RewardsOriginManager : public IndependentManager<RewardsOrigin> {
public:
    IGUITravelersOrigin* GetOfResource(const ResourceConfigurationSO* kind) const;
};
class RewardsEndManager : public IndependentManager<RewardsEnd> {
public:
    IGUITravelersEnd* GetOfResource(const ResourceConfigurationSO* kind) const;
};

// Each line is paid by the first executor on the manager's object that accepts it.
class RewardsManager : public Component {
public:
    void ClaimSpecification(const Specification& line);
    void ClaimReward(const RewardData& reward);
    void ClaimRewardWithTravellers(const RewardData& reward);
    // Returns what a "claim" button should do: pay the reward, then call `callback`.
    std::function<void()> ClaimRewardsAndCallActionCallback(RewardData reward,
                                                            std::function<void()> callback);

    void Destroyed() override;  // pays rewards whose icons are still flying

private:
    std::list<Specification> flying;
};
