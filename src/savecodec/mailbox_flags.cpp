#include "records/liveops/mailbox.h"
#include "records/shared.h"
#include "savecodec/optimized_persistence_manager.h"

void OptimizedPersistenceManager::RefreshMailBox() {
    for (const auto& mail : Shared<MailboxClaimableInstanceListSO>().GetItems()) {
        mail->isClaimed = mail->isDeleted = mail->GetModel()->excludedFromDailyReset;
        mail->isListedByServer = false;  // otherwise, a mail that is only hidden would count as paid
        mail->SetPrefs();
    }
}

void OptimizedPersistenceManager::SetExcludedMailboxPrefs() {
    for (const auto& mail : Shared<MailboxClaimableInstanceListSO>().GetItems()) {
        if (!mail->GetModel()->excludedFromDailyReset) continue;
        mail->isClaimed = mail->isDeleted = true;
        mail->isListedByServer = false;
        mail->SetPrefs();
    }
}
