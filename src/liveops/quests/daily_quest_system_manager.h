#pragma once

#include "engine/objects/object.h"
#include "records/liveops/daily_quests.h"

// Counts and pays today's quests. They count from the first day, whether or not the player can see them yet.
class DailyQuestSystemManager : public Component {
public:
    Event<> OnClaimedQuest;
    Event<> OnChanged;

    void Wake() override;
    void Start() override;

    void UpdateQuestsCounters(DailyQuestType type, int amount = 1);
    // Those whose feature is open: what can be claimed first, what is claimed last.
    static std::vector<std::shared_ptr<DailyQuestInstance>> ListQuests();
    // Pays a completed quest, once; the bonus quest behind its video.
    void RequestClaim(std::string id);

private:
    template <class... Args>
    void CountOn(Event<Args...>& event, DailyQuestType type);
    Routine ListenToTheFight();
    void ClaimUnit(const std::string& id);
    Routine WatchBadges();
};

void BuildDailyQuests();
