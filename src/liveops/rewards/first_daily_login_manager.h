#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "liveops/rewards/claims.h"

class DailyLoginDataInstance;

// What one day of the calendar pays, as the server tells it.
struct DailyLoginDataReward {
    enum Type { Resource = 0, Gear = 1, Character = 4 };  // the others, up to 8, pay nothing

    std::string itemID;
    int itemType = Resource;
    int itemAmountInt = 0;
};

// A reward for each of the first seven days on which the player comes. Its window opens by itself, and
// looking at it is all that he has to do.
class FirstDailyLoginManager : public Component {
public:
    // By day; none for one that the server has not told, or not readably.
    std::vector<std::optional<DailyLoginDataReward>> rewards;
    Event<> OnRewardsReceived;
    Event<int> OnDayPaid;  // from 0; the moment for its seal

    void Wake() override;

    static DailyLoginDataInstance& GetCalendar();
    static bool IsCalendarOffered();
    // "gems~0~300~|ranger~1~5~|*". The first reply with any day in it counts.
    void ProcessDailyReward(std::string_view text);
    // Claims today's reward, if there is one, in step with the window that has just opened.
    void ClaimWhileHeWatches();
    // The days whose seals are to be seen.
    int CountSealedDays() const;

private:
    void Launch();
    Routine StartDailyLoginPopUpSequence();
    bool CanClaim() const;
    Routine ClaimRewardSequence();

    bool started = false;
    bool isSealOwed = false;
    RoutineHandle claiming;
    OwedPayment payment;
};

void BuildLoginCalendar();
