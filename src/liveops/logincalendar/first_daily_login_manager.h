#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "rewards/claims.h"
#include "rewards/reward.h"

class DailyLoginDataInstance;

// What one day of the calendar pays, as the server defines it.
struct DailyLoginDataReward {
    enum Type { Resource = 0, Gear = 1, Character = 4 };  // other types, up to 8, pay nothing

    std::string itemID;
    int itemType = Resource;
    int itemAmountInt = 0;

    std::optional<Reward> GetPrize() const;  // empty if the ID is unknown, or the type pays nothing
};

// Gives one reward a day, seven in all. The window opens and claims the reward by itself, so the player only
// has to watch.
class FirstDailyLoginManager : public Component {
public:
    // One entry for each day in the server's list. An entry is empty if its text could not be read, or if it
    // pays something that this game does not know.
    std::vector<std::optional<DailyLoginDataReward>> rewards;
    Event<> OnRewardsReceived;
    Event<int> OnDayPaid;  // passes the day, from 0, whose seal can now be stamped

    void Wake() override;

    static DailyLoginDataInstance& GetCalendar();
    static bool IsCalendarOffered();
    // Reads the server's text, such as "gems~0~300~|ranger~1~5~|*". Once any day is known, later replies are
    // ignored.
    void ProcessDailyReward(std::string_view text);
    // Claims today's reward, if there is one, in time with the animations of the window that has just opened.
    void ClaimWhileHeWatches();
    // Returns how many days already show their seal.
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
