#pragma once

#include "engine/objects/object.h"
#include "records/liveops/mailbox.h"

// The mails: daily ones, which every daily reset brings back, and those that the server lists for this
// player.
class MailboxManager : public Component {
public:
    Event<> OnChanged;

    void Wake() override;

    // What is not claimed, and read letters until they are deleted. Nothing before the resets have run.
    std::vector<MailboxClaimableInstance*> ListMails() const;
    MailboxClaimableInstance* FindMail(std::string_view id) const;  // among those, or none

    // Pays a listed mail, once; a video's mail behind its video.
    void RequestClaim(std::string id);
    void ClaimAll();  // but for videos
    void DeleteRead();
    // The server is to hear that its mails are claimed.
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
