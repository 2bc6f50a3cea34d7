#include "specialops/map/horde_defense_zone_rewards_manager.h"

#include <algorithm>

#include "framework/number_text.h"
#include "records/cards/summons.h"
#include "records/player/resource_kinds.h"
#include "rewards/reward.h"
#include "specialops/special_ops_settings.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "widgets/badges.h"
#include "widgets/show_claim_reward_panel_action.h"

namespace {

struct Stage {
    const char* reward;  // as the server calls it
    bool InteractiveZoneInstance::* isClaimed;
};
constexpr int mostCards = 1000;  // even if the server says more
constexpr Stage stages[] = {{"summon", &InteractiveZoneInstance::zoneReward1Claimed},
                            {"parts", &InteractiveZoneInstance::zoneReward2Claimed},
                            {"gems", &InteractiveZoneInstance::zoneReward3Claimed}};

InteractiveZoneInstance& FindZone(const InteractiveZoneSO* model) {
    return **std::ranges::find(GetSpecialOpsMap()->MapZonesInstances, model,
                               [](const auto& zone) { return zone->GetModel(); });
}

Reward GetPrize(const InteractiveZoneSO& zone, int stage, int amount) {
    if (stage > 0) return ResourceAmount(stage == 1 ? kinds::parts : kinds::gems, amount);
    return RandomCards{std::min(amount, mostCards), zone.ID == "IM1_Z1"
                                                        ? GetSpecialOps().permitedShopSectionsZone1
                                                        : AllAssets<ShopSectionSO>()};
}

}  // namespace

Event<>& HordeDefenseZoneRewardsManager::OnChanged() {
    static auto& event = *new Event<>;
    return event;
}

void HordeDefenseZoneRewardsManager::Start() {
    OnChanged().Add(*this, [this] { ShowBadge(); });
    ShowBadge();
}

auto HordeDefenseZoneRewardsManager::GetMilestone(InteractiveZoneInstance& zone, int stage) const
    -> Milestone {
    if (zone.*stages[stage].isClaimed || std::ranges::count(claims, Claim(zone.GetModel(), stage)))
        return Milestone::Completed;
    return zone.GetTotalZoneStars() >= stageAmounts[stage] ? Milestone::Collectable : Milestone::Unclaimed;
}

void HordeDefenseZoneRewardsManager::ComputeZoneRewardsSequence(InteractiveZoneInstance& zone, int stage) {
    if (GetMilestone(zone, stage) == Milestone::Collectable)
        StartRoutine(ComputeZoneRewards({zone.GetModel(), stage}));
}

Routine HordeDefenseZoneRewardsManager::ComputeZoneRewards(Claim claim) {
    claims.push_back(claim);
    OnChanged().Raise();
    int amount = 0;
    co_await ClientServerConnection::GetSpecialOpsZoneRewardData(
        claim.first->ID, stages[claim.second].reward,
        [&](const std::string& reply) { ReadAmount(reply, amount); });
    std::erase(claims, claim);
    if (amount > 0) GiveZoneRewardsToPlayer(claim, amount);
    OnChanged().Raise();
}

void HordeDefenseZoneRewardsManager::GiveZoneRewardsToPlayer(Claim claim, int amount) {
    const auto [zone, stage] = claim;
    FindZone(zone).*stages[stage].isClaimed = true;
    if (const auto paid = Give(GetPrize(*zone, stage, amount))) ShowRewardsObtained({*paid});
    ForceSaveAll();
}

void HordeDefenseZoneRewardsManager::ShowBadge() const {
    const InteractiveMapInstance* map = GetSpecialOpsMap();
    if (!map) return;
    for (const auto& zone : map->MapZonesInstances) {
        bool isWaiting = false;
        for (int stage = 0; stage < std::ssize(stages); ++stage)
            isWaiting |= GetMilestone(*zone, stage) == Milestone::Collectable;
        SetBadge("Ops/" + zone->GetModel()->ID, isWaiting);
    }
}
