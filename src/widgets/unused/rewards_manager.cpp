#include "widgets/unused/rewards_manager.h"

#include "player/resources_manager.h"
#include "records/shared.h"
#include "widgets/vibration_manager.h"

void ResourcesRewardExecutor::ClaimSpecification(const Specification& line) {
    ResourceConfigurationSO* kind = line.specificationResource;
    const ResourceAmount reward(line);
    auto pay = [&](auto amount) {
        if (auto* manager = Singleton<ResourcesManager>::get()) {
            manager->AddResource(kind, amount);
        } else {
            Shared<ResourceInstanceListSO>().Add(kind, amount);  // the scene is closing
        }
    };
    switch (kind->resourceType) {
        case ResourceDataType::isInteger:
            return pay(reward.amountInteger);
        case ResourceDataType::isIdleNumber:
            return pay(reward.amountIdleNumber);
    }
    LogError("Resource incorrect!");
}

// --- Where icons fly from and to ---

IIndependentManager* RewardsOrigin::TargetManager() const { return Singleton<RewardsOriginManager>::get(); }
IIndependentManager* RewardsEnd::TargetManager() const { return Singleton<RewardsEndManager>::get(); }

IGUITravelersOrigin* RewardsOriginManager::GetOfResource(const ResourceConfigurationSO* kind) const {
    for (const RewardsOrigin* origin : GetDependentControllers()) {
        if (origin->_resourceConfiguration == kind) return origin->_travellerOrigin;
    }
    return nullptr;
}

IGUITravelersEnd* RewardsEndManager::GetOfResource(const ResourceConfigurationSO* kind) const {
    for (const RewardsEnd* end : GetDependentControllers()) {
        if (end->_resourceConfiguration == kind) return end->_travellerEnd;
    }
    return nullptr;
}

// --- Paying ---

void RewardsManager::ClaimSpecification(const Specification& line) {
    bool isPaid = false;
    GetObject().VisitOwnComponents([&](Component& component) {
        auto* executor = component.As<IRewardExecutor>();
        if (isPaid || !executor || !executor->IsCompatibleWith(line)) return;
        executor->ClaimSpecification(line);
        isPaid = true;
    });
    if (isPaid) return;
    const std::string kind = line.specificationResource ? line.specificationResource->ID : "nothing";
    LogError("NO executor found to claim specification : " + ResourceAmount(line).ToString() + " of " + kind);
}

void RewardsManager::ClaimReward(const RewardData& reward) {
    for (const Specification& line : reward.rewardsToClaim) ClaimSpecification(line);
}

void RewardData::ClaimRewards() const {
    if (auto* manager = Singleton<RewardsManager>::get()) return manager->ClaimReward(*this);
    LogError("A reward was claimed where nobody pays");
}

void RewardsManager::ClaimRewardWithTravellers(const RewardData& reward) {
    auto* icons = Singleton<GUITravelersManager>::get();
    const auto* origins = Singleton<RewardsOriginManager>::get();
    const auto* ends = Singleton<RewardsEndManager>::get();
    for (const Specification& line : reward.rewardsToClaim) {
        ResourceConfigurationSO* kind = line.specificationResource;
        IGUITravelersOrigin* origin = kind && origins ? origins->GetOfResource(kind) : nullptr;
        IGUITravelersEnd* end = kind && ends ? ends->GetOfResource(kind) : nullptr;
        if (!icons || !origin || !end) {
            ClaimSpecification(line);
            if (kind) VibrationManager::Light();
            continue;
        }
        origin->SetCurrency(line.specificationNumberIdleNumber);
        const auto flight = flying.insert(flying.end(), line);
        auto arrive = [manager = Ref(*this), flight] {
            if (!manager) return;  // `Destroyed` has already paid
            const Specification arrived = *flight;
            manager->flying.erase(flight);
            VibrationManager::Light();
            manager->ClaimSpecification(arrived);
        };
        icons->ClaimWithTravelersProcess(*origin, *end, arrive, kind->resourceIcon);
    }
}

std::function<void()> RewardsManager::ClaimRewardsAndCallActionCallback(RewardData reward,
                                                                        std::function<void()> callback) {
    return [manager = Ref(*this), reward = std::move(reward), callback = std::move(callback)] {
        if (!manager) return;
        manager->ClaimReward(reward);
        VibrationManager::Light();
        if (callback) callback();
    };
}

void RewardsManager::Destroyed() {
    for (const Specification& line : flying) ClaimSpecification(line);
    flying.clear();
}
