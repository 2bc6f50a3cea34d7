#pragma once

#include "engine/objects/object.h"
#include "records/liveops/daily_quests.h"

// Counts and pays today's quests. They make progress from the first day, even if the player cannot see them.
class DailyQuestSystemManager : public Component {
public:
    Event<> OnClaimedQuest;
    Event<> OnChanged;

    void Wake() override;
    void Start() override;

    void UpdateQuestsCounters(DailyQuestType type, int amount = 1);
    // Returns the quests of unlocked features: first those that can be claimed, last those already claimed.
    static std::vector<std::shared_ptr<DailyQuestInstance>> ListQuests();
    // Pays a completed quest once. The bonus quest pays only after a video.
    void RequestClaim(std::string id);

private:
    template <class... Args>
    void CountOn(Event<Args...>& event, DailyQuestType type);
    Routine ListenToTheFight();
    void ClaimUnit(const std::string& id);
    Routine WatchBadges();
};

void BuildDailyQuests();
