#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "framework/date_time.h"

class ResourceConfigurationSO;

// A resource that recharges: while the player has less than a limit, one piece is added per period, by the
// server's clock. These components belong to the persistent managers. The pause handler calls
// `CheckGainedAFK` for each of them, for example when the server's time has arrived.
class RechargeManager : public Component {
public:
    virtual ResourceConfigurationSO* GetResource() const = 0;
    virtual int GetLimit() const = 0;
    int GetAmount() const;

    // Call this after spending. Does nothing at the limit, and never restarts a period that is running.
    void StartRecharging();
    // Gives the player what became due while the game was closed or in the background, and counts down the
    // rest of the period.
    void CheckGainedAFK();
    // Call this after the player got resources in another way. Ends the countdown of each resource that is at
    // its limit.
    static void CheckForResourcesOverflow();
    void InstantRecharge();
    void StopRecharge();

    bool IsRecharging() const { return countdown.IsRunning(); }
    int GetRemainingSeconds() const;
    std::string FormatRemainingTime() const;  // "07m 05s"

protected:
    virtual double GetPeriodSeconds() const = 0;
    // When the current period began. This is saved.
    virtual DateTime& LastUpdateDateTime() const = 0;

private:
    void SetLastUpdateTime();
    void CountDown(double seconds);
    Routine RechargeSequence();
    void Give(int pieces) const;

    RoutineHandle countdown;
    DateTime nextPieceTime;
};
