#pragma once

#include <functional>
#include <utility>

class ICardModel;

enum class ClaimState { Ready, Pending, Claimed };  // in the order in which lists show them

constexpr ClaimState FindClaimState(bool isReached, bool isClaimed) {
    return isClaimed ? ClaimState::Claimed : isReached ? ClaimState::Ready : ClaimState::Pending;
}
// Of any record with `isCompleted` and `isClaimed`.
template <class Record>
ClaimState FindClaimState(const Record& record) {
    return FindClaimState(record.isCompleted, record.isClaimed);
}

// The one way to claim. A reward that is reached and not claimed is marked, paid, heard and saved in one
// step; for any other nothing happens, whatever a button may have shown. Answers whether it paid.
//
//     Claim(quest, [&] { AddResource(ResourceAmount(quest.GetModel()->reward)); });
bool Claim(bool isReached, bool& isClaimed, const std::function<void()>& pay);
template <class Record>
bool Claim(Record& record, const std::function<void()>& pay) {
    return Claim(record.isCompleted, record.isClaimed, pay);
}

// What claims pay beside resources and summons.
void GiveCopies(const ICardModel& card, int copies);
void GiveManuals(int quantity);  // spread over the roles by chance, and shown

// For a use that is booked at once and paid when its animation ends. Its manager also calls `Pay` at
// `OnPayoutsDue()`, so that no save holds the use without the payment.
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
