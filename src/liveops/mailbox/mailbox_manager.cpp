#include "liveops/mailbox/mailbox_manager.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "engine/objects/create_manager.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/liveops/calendars.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "rewards/claims.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "widgets/badges.h"

namespace {

using Mail = MailboxClaimableInstance;

constexpr int mostKeysForMail = 9;
constexpr int heroLevelsForChest = 100;  // sum of the levels of all the player's heroes

const std::vector<std::shared_ptr<Mail>>& Mails() {
    return Shared<MailboxClaimableInstanceListSO>().GetItems();
}

bool NeedsNoKey(ResourceConfigurationSO* key) {
    return GetOwned(key).amountInteger > mostKeysForMail ||
           Shared<PlayerTrackingDataInstance>().totalDaysEntered <= 1;
}

int SumHeroLevels() {
    int levels = 0;
    for (const auto& hero : GetPlayerData()->charactersList)
        levels += hero->IsUnlocked ? hero->GetLevel() : 0;
    return levels;
}

void LockMails() {
    for (const auto& mail : Mails()) {
        const std::string& id = mail->GetModel()->ID;
        mail->isLocked = (id == "MDGoldRush" && NeedsNoKey(kinds::goldKeys)) ||
                         (id == "MDBossRush" && NeedsNoKey(kinds::bossKeys)) ||
                         (id == "MDPromoChest" && SumHeroLevels() < heroLevelsForChest);
    }
}

}  // namespace

void MailboxManager::Wake() {
    OnResetActionEnded().Add(*this, &MailboxManager::StartMailbox);
    OnDailyReset().Add(*this, &MailboxManager::Refresh);
}

void MailboxManager::StartMailbox() {
    if (!GetPlayerData()) return;
    if (ClientServerConnection::get()) StartRoutine(AskServer());
    for (const auto& mail : Mails()) mail->GetPrefs();
    LockMails();
    isStarted = true;
    Refresh();
}

Routine MailboxManager::AskServer() {
    co_await ClientServerConnection::GetMailboxRewardsSequence();
    Refresh();
}

std::vector<Mail*> MailboxManager::ListMails() const {
    std::vector<Mail*> listed;
    for (const auto& mail : Mails()) {
        const bool isKeptLetter = mail->GetModel()->isLetterMessage && !mail->isDeleted;
        if (isStarted && !mail->isLocked && (!mail->isClaimed || isKeptLetter)) listed.push_back(mail.get());
    }
    return listed;
}

Mail* MailboxManager::FindMail(std::string_view id) const {
    for (Mail* mail : ListMails()) {
        if (mail->GetModel()->ID == id) return mail;
    }
    return nullptr;
}

Reward MailboxManager::GetPrize(const MailboxClaimableModelSO& mail) {
    if (mail.isPromotionChestReward) return Manuals{mail.promotionChestsQuantity, "icons/gift"};
    return ResourceAmount(mail.rewards.front());
}

void MailboxManager::RequestClaim(std::string id) {
    const Mail* mail = FindMail(id);
    if (!mail || mail->isClaimed) return;
    if (!mail->GetModel()->isAdReward) return ClaimUnit(id);
    WatchVideo(*this, {"Mailbox_Ad", "ADS:MAILBOX"}, [this, id] { ClaimUnit(id); });
}

void MailboxManager::ClaimAll() {
    for (const Mail* mail : ListMails()) {
        if (!mail->GetModel()->isAdReward) ClaimUnit(mail->GetModel()->ID);
    }
}

void MailboxManager::ClaimUnit(const std::string& id) {
    Mail* mail = FindMail(id);
    if (!mail) return;
    Claim(!mail->isLocked, mail->isClaimed, [&] {
        mail->SetClaimedPrefs();
        Give(GetPrize(*mail->GetModel()));
    });
    Refresh();
}

void MailboxManager::DeleteRead() {
    for (Mail* mail : ListMails()) {
        if (!mail->isClaimed) continue;
        mail->isDeleted = true;
        mail->SetPrefs();
    }
    Refresh();
}

// The notice to the server names no mail, but closes all that the server has listed. So it has to wait until
// all of them are paid.
bool MailboxManager::IsNoticeDue() {
    bool isOwed = false;
    for (const auto& mail : Mails()) {
        if (!mail->isListedByServer) continue;
        if (!mail->isClaimed) return false;
        isOwed |= mail->WasPaid();
    }
    return isOwed;
}

// The server may close the mails only after their payment has been saved.
Routine MailboxManager::TellServer() {
    co_await ForceSaveAndWait();
    if (ClientServerConnection::get()) co_await ClientServerConnection::UpdateMailboxRewardsSequence();
}

void MailboxManager::Refresh() {
    bool hasGift = false, hasVideo = false;
    for (const Mail* mail : ListMails()) {
        if (!mail->isClaimed) (mail->GetModel()->isAdReward ? hasVideo : hasGift) = true;
    }
    SetBadge("Mailbox", hasGift);
    SetBadge("Mailbox video", hasVideo && !hasGift);
    if (IsNoticeDue() && !telling.IsRunning()) telling = StartRoutine(TellServer());
    OnChanged.Raise();
}

void BuildMailbox() { CreateManager<MailboxManager>("Mailbox manager"); }
