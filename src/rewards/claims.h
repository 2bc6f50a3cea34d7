#pragma once

#include <functional>
#include <utility>

enum class ClaimState { Ready, Pending, Claimed };  // sorted lists show them in this order

constexpr ClaimState FindClaimState(bool isReached, bool isClaimed) {
    return isClaimed ? ClaimState::Claimed : isReached ? ClaimState::Ready : ClaimState::Pending;
}
// Works for any record with `isCompleted` and `isClaimed`.
template <class Record>
ClaimState FindClaimState(const Record& record) {
    return FindClaimState(record.isCompleted, record.isClaimed);
}

// Use this to claim a reward. If it has been reached and not yet claimed, marks it as claimed, pays it, plays
// the sound and saves, all in one step. Otherwise does nothing, whatever a button may have shown. Returns
// whether it paid.
//
//     Claim(quest, [&] { AddResource(ResourceAmount(quest.GetModel()->reward)); });
bool Claim(bool isReached, bool& isClaimed, const std::function<void()>& pay);
template <class Record>
bool Claim(Record& record, const std::function<void()>& pay) {
    return Claim(record.isCompleted, record.isClaimed, pay);
}

// For a reward that is first marked as claimed, and paid only when its animation ends. The manager also calls
// `Pay` at `OnPayoutsDue()`, so that no save has the mark without the payment.
class OwedPayment {
public:
    void Owe(std::function<void()> payment) {
        Pay();
        owed = std::move(payment);
    }
    void Pay() {
        if (const auto payment = std::exchange(owed, {})) payment();
    }

private:
    std::function<void()> owed;
};
