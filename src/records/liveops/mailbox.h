#pragma once

#include "records/new_instances.h"

class MailboxClaimableInstance;

class MailboxClaimableModelSO : public ModelSO<MailboxClaimableInstance> {
public:
    bool isLetter = false;                // can be read and thrown away
    bool excludedFromDailyReset = false;  // does not come back the next day

    void Fields(FieldList& fields) override;
};

class MailboxClaimableInstance : public Instance<MailboxClaimableModelSO> {
public:
    bool isClaimed = false, isDeleted = false;

    void SetPrefs() const;  // keeps both on the device
};

class MailboxClaimableInstanceListSO : public InstanceListSO<MailboxClaimableInstance> {};
