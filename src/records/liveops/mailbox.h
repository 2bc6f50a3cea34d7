#pragma once

#include "records/new_instances.h"
#include "records/player/resources.h"

class MailboxClaimableInstance;

class MailboxClaimableModelSO : public ModelSO<MailboxClaimableInstance> {
public:
    std::string mailboxMessage = "Enjoy your reward!";
    std::string letterMessage;
    bool isAdReward = false;
    bool isPromotionChestReward = false;  // pays manuals in place of `rewards`
    bool isLetterMessage = false;         // can be read, and stays until it is thrown away
    std::vector<Specification> rewards;   // only the first is paid
    int promotionChestsQuantity = 0;
    bool excludedFromDailyReset = false;  // a mail of the server: hidden until that lists it

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Its two marks are kept on the device, not in the save.
class MailboxClaimableInstance : public Instance<MailboxClaimableModelSO> {
public:
    bool isClaimed = false, isDeleted = false;
    bool isLocked = false;          // worked out at every start
    bool isListedByServer = false;  // in its last answer, and not closed since

    void SetPrefs() const;
    // For the moment of the claim: the marks reach the disk together with the payment.
    void SetClaimedPrefs() const;
    void GetPrefs();  // a mail without marks is a claimed one

    // For mails of the server. The device remembers it for good: after a power loss, or when a backup is put
    // back, the server offers paid mails again.
    bool WasPaid() const;
};

class MailboxClaimableInstanceListSO : public InstanceListSO<MailboxClaimableInstance> {};
