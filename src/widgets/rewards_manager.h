#pragma once

#include <list>

#include "framework/independent_manager.h"
#include "records/player/rewards.h"
#include "widgets/travelers.h"

// Pays one kind of reward line.
class IRewardExecutor : public Component {
public:
    virtual bool IsCompatibleWith(const Specification& line) const = 0;
    virtual void ClaimSpecification(const Specification& line) = 0;
};

// Resources go into the wallet.
class ResourcesRewardExecutor : public IRewardExecutor {
public:
    bool IsCompatibleWith(const Specification& line) const override { return line.specificationResource; }
    void ClaimSpecification(const Specification& line) override;
};

// Where the icons of a kind start on the screen, and the counter that they fly to. Both join by themselves.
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

// Both answer none when there is no such place.
class RewardsOriginManager : public IndependentManager<RewardsOrigin> {
public:
    IGUITravelersOrigin* GetOfResource(const ResourceConfigurationSO* kind) const;
};
class RewardsEndManager : public IndependentManager<RewardsEnd> {
public:
    IGUITravelersEnd* GetOfResource(const ResourceConfigurationSO* kind) const;
};

// Turns rewards into what the player owns: each line is paid by the first executor on the manager's object
// that takes it, at once or when its icons have arrived.
class RewardsManager : public Component {
public:
    void ClaimSpecification(const Specification& line);
    void ClaimReward(const RewardData& reward);
    void ClaimRewardWithTravellers(const RewardData& reward);
    // What a "claim" button does.
    std::function<void()> ClaimRewardsAndCallActionCallback(RewardData reward,
                                                            std::function<void()> callback);

    void Destroyed() override;  // pays what is still in the air

private:
    std::list<Specification> flying;
};
