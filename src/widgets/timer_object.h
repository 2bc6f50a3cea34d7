#pragma once

#include <cstdint>
#include <string>

#include "engine/interface/build.h"
#include "framework/date_time.h"

// Returns the two largest units of a time span: "2d 5h", "3h", "4m 10s", "9s". Returns "0s" if no time is
// left.
std::string FormatCountdown(std::int64_t seconds);

// The next midnight and the start of the next Monday, UTC. If the game has yet to renew the day, both may
// have passed: the renewal comes as soon as the player is idle.
DateTime GetNextDailyReset();
DateTime GetNextWeeklyReset();

// Makes a label count down to a moment. The countdown resumes by itself when the label is shown again.
//
//     AddTimer(AddLabel(row, place, "", style)).SetGoalTimeAtDailyReset();
class TimerObject : public Component {
public:
    Ref<Label> timerText;
    DateTime goalDate;
    std::string prefix, suffix;  // "Resets in ", " left"

    void SetGoalTime(DateTime date);
    void SetGoalTimeAtDailyReset();  // the next midnight, UTC
    void SetGoalTimeAtWeeklyReset();
    bool CheckGoalReached() const;
    void FinishTimer();  // the text stays as it is

    void Enabled() override;

private:
    void Restart();
    Routine CountDown();

    bool isCounting = false;
};

TimerObject& AddTimer(Label& label, std::string prefix = "");
// Adds a dark pill with a clock. Returns its label, for `AddTimer`.
Label& AddClockPill(Parent parent, const Place& place);
