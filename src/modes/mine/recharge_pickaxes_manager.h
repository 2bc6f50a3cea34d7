#pragma once

#include "player/recharge_manager.h"

// Pickaxes grow back; research makes them quicker and raises their limit.
class RechargePickaxesManager : public RechargeManager {
public:
    double baseRechargeTime = 15;  // minutes

    ResourceConfigurationSO* GetResource() const override;
    int GetLimit() const override;
    // Has the phone tell when all are back, in place of what it was to tell before.
    void SetPickaxesNotification() const;

protected:
    double GetPeriodSeconds() const override;
    DateTime& LastUpdateDateTime() const override;
};
