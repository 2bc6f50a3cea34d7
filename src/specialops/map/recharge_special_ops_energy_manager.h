#pragma once

#include "player/recharge_manager.h"

// The energy that entering a level costs.
class RechargeSpecialOpsEnergyManager : public RechargeManager {
public:
    double baseRechargeTime = 20;  // minutes

    ResourceConfigurationSO* GetResource() const override;
    int GetLimit() const override;

    void Wake() override;
    // Takes this much energy for a run.
    void Spend(int energy);

protected:
    double GetPeriodSeconds() const override { return baseRechargeTime * 60; }
    DateTime& LastUpdateDateTime() const override;

private:
    void OweForBrokenRun();

    int spentOnRun = 0;  // energy for the run that is starting or in progress
};
