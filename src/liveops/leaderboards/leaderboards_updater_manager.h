#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// Keeps the eight boards up to date while the main screen is open. Any mode may show them:
//
//     OpenScreen("Leaderboard", "Mine");  // or "Special Ops", "World Boss"; without a name, the campaign's
class LeaderboardsUpdaterManager : public Component {
public:
    static Event<>& OnBoardChanged();

    void Wake() override;

private:
    void InitiateLeaderboards();
    Routine UpdateGlobalAndResetableLeaderboardsSequence();
    Routine UpdateWeeklyLeaderboardsSequence();
};

void BuildLeaderboards();
