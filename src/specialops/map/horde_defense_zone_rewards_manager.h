#pragma once

#include <array>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class InteractiveZoneInstance;
class InteractiveZoneSO;

// Pays the three milestones for a zone's stars: cards, parts and gems, as many as the server says. A
// milestone is marked as claimed only when it is paid, so it can be claimed again if the request fails.
class HordeDefenseZoneRewardsManager : public Component {
public:
    static constexpr std::array<int, 3> stageAmounts = {6, 15, 30};  // stars

    enum class Milestone { Unclaimed, Collectable, Completed };
    // A claim that waits for the server counts as completed. Stages count from 0.
    Milestone GetMilestone(InteractiveZoneInstance& zone, int stage) const;
    void ComputeZoneRewardsSequence(InteractiveZoneInstance& zone, int stage);

    static Event<>& OnChanged();

    void Start() override;

private:
    using Claim = std::pair<const InteractiveZoneSO*, int>;
    Routine ComputeZoneRewards(Claim claim);
    void GiveZoneRewardsToPlayer(Claim claim, int amount);
    void ShowBadge() const;

    std::vector<Claim> claims;  // waiting for the server
};
