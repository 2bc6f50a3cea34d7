#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "framework/date_time.h"

class ResourceConfigurationSO;

// A resource that grows back, one piece a period on the server's clock, while the player holds less than a
// limit. Stands among the persistent managers; the pause handler lets each one catch up whenever the clock
// was fetched.
class RechargeManager : public Component {
public:
    virtual ResourceConfigurationSO* GetResource() const = 0;
    virtual int GetLimit() const = 0;
    int GetAmount() const;

    // After spending. Does nothing at the limit, and never starts a running period anew.
    void StartRecharging();
    // Gives what fell due while the game was closed or asleep, and counts the rest of the period down.
    void CheckGainedAFK();
    // After the player got resources by other means: the countdowns of those at their limits end.
    static void CheckForResourcesOverflow();
    void InstantRecharge();
    void StopRecharge();

    bool IsRecharging() const { return countdown.IsRunning(); }
    int GetRemainingSeconds() const;
    std::string FormatRemainingTime() const;  // "07m 05s"

protected:
    virtual double GetPeriodSeconds() const = 0;
    // Saved: when the period under way began.
    virtual DateTime& LastUpdateDateTime() const = 0;

private:
    void SetLastUpdateTime();
    void CountDown(double seconds);
    Routine RechargeSequence();
    void Give(int pieces) const;

    RoutineHandle countdown;
    DateTime nextPieceTime;
};
