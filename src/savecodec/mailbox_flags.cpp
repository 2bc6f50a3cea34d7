#include "records/liveops/mailbox.h"
#include "records/shared.h"
#include "savecodec/optimized_persistence_manager.h"

void OptimizedPersistenceManager::RefreshMailBox() {
    for (const auto& mail : Shared<MailboxClaimableInstanceListSO>().GetItems()) {
        mail->isClaimed = mail->isDeleted = mail->GetModel()->excludedFromDailyReset;
        mail->isListedByServer = false;  // otherwise, the server would be told that hidden mails are paid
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
