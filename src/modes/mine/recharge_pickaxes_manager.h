#pragma once

#include "player/recharge_manager.h"

// Pickaxes grow back over time. Research speeds this up and raises their limit.
class RechargePickaxesManager : public RechargeManager {
public:
    double baseRechargeTime = 15;  // minutes

    ResourceConfigurationSO* GetResource() const override;
    int GetLimit() const override;
    // Schedules the phone's reminder for when all pickaxes are back, in place of the previous one.
    void SetPickaxesNotification() const;

protected:
    double GetPeriodSeconds() const override;
    DateTime& LastUpdateDateTime() const override;
};
