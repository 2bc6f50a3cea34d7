#pragma once

#include "engine/objects/object.h"
#include "records/liveops/mailbox.h"
#include "rewards/reward.h"

// The player's mails: daily ones, which return with every daily reset, and those that the server lists.
class MailboxManager : public Component {
public:
    Event<> OnChanged;

    void Wake() override;

    // Returns mails that can be claimed, and claimed letters until they are deleted. Empty until the resets
    // have run.
    std::vector<MailboxClaimableInstance*> ListMails() const;
    MailboxClaimableInstance* FindMail(std::string_view id) const;  // one of the listed mails, or null
    static Reward GetPrize(const MailboxClaimableModelSO& mail);

    // Pays a listed mail once. If it asks for a video, pays only after that.
    void RequestClaim(std::string id);
    void ClaimAll();  // except mails that ask for a video
    void DeleteRead();
    // Returns whether the server should now be told that its mails are claimed.
    static bool IsNoticeDue();

private:
    void StartMailbox();
    Routine AskServer();
    void ClaimUnit(const std::string& id);
    Routine TellServer();
    void Refresh();

    bool isStarted = false;
    RoutineHandle telling;
};

void BuildMailbox();
