#include "records/liveops/mailbox.h"

#include "platform/preferences.h"

namespace {

const AssetClasses<MailboxClaimableModelSO, MailboxClaimableInstanceListSO> mailboxClasses;

// Other preferences of a mail are named after its ID, followed by one of these.
constexpr const char* deletedKey = "Letter";
constexpr const char* paidKey = "NoticeOwed";  // never rename this: it is stored on players' devices

}  // namespace

void MailboxClaimableModelSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("mailboxMessage", mailboxMessage);
    fields("letterMessage", letterMessage);
    fields("isAdReward", isAdReward);
    fields("isPromotionChestReward", isPromotionChestReward);
    fields("isLetterMessage", isLetterMessage);
    fields("rewards", rewards);
    fields("promotionChestsQuantity", promotionChestsQuantity);
    fields("excludedFromDailyReset", excludedFromDailyReset);
}

void MailboxClaimableModelSO::Check(const ContentComplaint& complain) const {
    if (isPromotionChestReward ? promotionChestsQuantity < 1 : rewards.empty())
        complain("pays nothing: needs rewards, or a promotionChestsQuantity");
}

void MailboxClaimableInstance::SetPrefs() const {
    const std::string& id = GetModel()->ID;
    preferences::SetText(id, isClaimed ? "True" : "False");
    if (GetModel()->isLetterMessage) preferences::SetText(id + deletedKey, isDeleted ? "True" : "False");
}

void MailboxClaimableInstance::SetClaimedPrefs() const {
    preferences::SetWithSave(GetModel()->ID, "True");
    if (GetModel()->excludedFromDailyReset) preferences::SetWithSave(GetModel()->ID + paidKey, 1);
}

void MailboxClaimableInstance::GetPrefs() {
    const std::string claimed = preferences::GetText(GetModel()->ID);
    isClaimed = claimed != "False";
    if (claimed == "True") isDeleted = preferences::GetText(GetModel()->ID + deletedKey) != "False";
}

bool MailboxClaimableInstance::WasPaid() const { return preferences::Has(GetModel()->ID + paidKey); }
