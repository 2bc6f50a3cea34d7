#pragma once

#include "records/new_instances.h"
#include "records/player/resources.h"

class MailboxClaimableInstance;

class MailboxClaimableModelSO : public ModelSO<MailboxClaimableInstance> {
public:
    std::string mailboxMessage = "Enjoy your reward!";
    std::string letterMessage;
    bool isAdReward = false;
    bool isPromotionChestReward = false;  // pays manuals instead of `rewards`
    bool isLetterMessage = false;         // can be read, and stays until it is deleted
    std::vector<Specification> rewards;   // only the first is paid
    int promotionChestsQuantity = 0;
    bool excludedFromDailyReset = false;  // sent by the server: hidden until the server lists it

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// `isClaimed` and `isDeleted` are stored on the device, not in the save.
class MailboxClaimableInstance : public Instance<MailboxClaimableModelSO> {
public:
    bool isClaimed = false, isDeleted = false;
    bool isLocked = false;          // hidden from the player; checked at every start
    bool isListedByServer = false;  // in a complete list from the server, and not reported as claimed since

    void SetPrefs() const;
    // Call this when a mail is claimed: the change reaches the disk together with the payment.
    void SetClaimedPrefs() const;
    void GetPrefs();  // a mail without stored values counts as claimed

    // Returns whether this mail from the server was ever paid. The device remembers this permanently: after a
    // power loss, or once a backup is put back, the server offers paid mails again.
    bool WasPaid() const;
};

class MailboxClaimableInstanceListSO : public InstanceListSO<MailboxClaimableInstance> {};
