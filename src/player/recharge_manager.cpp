#include "player/recharge_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "player/resources_manager.h"

int RechargeManager::GetAmount() const {
    const ResourceAmount* held = ResourcesManager::Wallet().Find(GetResource());
    return held ? held->amountInteger : 0;
}

void RechargeManager::StartRecharging() {
    if (IsRecharging() || GetAmount() >= GetLimit()) return;
    SetLastUpdateTime();
    CountDown(GetPeriodSeconds());
}

void RechargeManager::CheckGainedAFK() {
    const int missing = GetLimit() - GetAmount();
    if (missing <= 0) return;
    const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    DateTime& began = LastUpdateDateTime();
    began = std::min(began, now);  // if the clock went back, this loses one period at most
    const double period = GetPeriodSeconds();
    const double periods = std::trunc(static_cast<double>(now - began) / period);
    if (periods >= missing) {
        // A countdown that is running continues, and gives one more than the limit.
        SetLastUpdateTime();
        return Give(missing);
    }
    if (periods > 0) {
        began = began + static_cast<std::int64_t>(periods * period);
        Give(static_cast<int>(periods));
    }
    CountDown(period - static_cast<double>(now - began));
}

void RechargeManager::CheckForResourcesOverflow() {
    for (RechargeManager* recharge : FindAll<RechargeManager>()) {
        if (!recharge->IsRecharging() || recharge->GetAmount() < recharge->GetLimit()) continue;
        recharge->StopRecharge();
        recharge->SetLastUpdateTime();
    }
}

void RechargeManager::InstantRecharge() {
    StopRecharge();
    Give(1);
    StartRecharging();
}

void RechargeManager::StopRecharge() { countdown.Stop(); }

void RechargeManager::SetLastUpdateTime() { LastUpdateDateTime() = TarselDateTimeParser::DateTimeUtcNow(); }

int RechargeManager::GetRemainingSeconds() const {
    const std::int64_t left = nextPieceTime - TarselDateTimeParser::DateTimeUtcNow();
    return IsRecharging() && left > 0 ? static_cast<int>(left) : 0;
}

std::string RechargeManager::FormatRemainingTime() const {
    const int seconds = GetRemainingSeconds();
    return fmt::format("{:02}m {:02}s", seconds / 60, seconds % 60);
}

void RechargeManager::CountDown(double seconds) {
    StopRecharge();
    nextPieceTime = TarselDateTimeParser::DateTimeUtcNow() + static_cast<std::int64_t>(seconds);
    countdown = StartRoutine(RechargeSequence());
}

Routine RechargeManager::RechargeSequence() {
    do {
        while (TarselDateTimeParser::DateTimeUtcNow() < nextPieceTime) co_await Seconds(1);
        co_await Seconds(1);
        SetLastUpdateTime();
        nextPieceTime = LastUpdateDateTime() + static_cast<std::int64_t>(GetPeriodSeconds());
        Give(1);
    } while (GetAmount() < GetLimit());
}

void RechargeManager::Give(int pieces) const {
    // Between two modes, there is no ResourcesManager to show the change.
    if (auto* wallet = Singleton<ResourcesManager>::get()) return wallet->AddResource(GetResource(), pieces);
    ResourcesManager::Wallet().Add(GetResource(), pieces);
}
