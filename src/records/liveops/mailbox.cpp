#include "records/liveops/mailbox.h"

#include "platform/preferences.h"

const AssetClasses<MailboxClaimableModelSO, MailboxClaimableInstanceListSO> mailboxClasses;

void MailboxClaimableModelSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("isLetter", isLetter);
    fields("excludedFromDailyReset", excludedFromDailyReset);
}

void MailboxClaimableInstance::SetPrefs() const {
    const std::string& id = GetModel()->ID;
    preferences::SetText(id, isClaimed ? "True" : "False");
    if (GetModel()->isLetter) preferences::SetText(id + "Letter", isDeleted ? "True" : "False");
}
