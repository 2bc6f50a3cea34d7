#include "liveops/mailbox/mailbox_manager.h"

#include "device_in_memory.h"
#include "liveops/resets/reset_steps.h"
#include "main_mode.h"
#include "platform/direct_server.h"
#include "records/characters/characters.h"
#include "records/liveops/calendars.h"
#include "records/player/resource_kinds.h"
#include "startup/server/client_server_connection.h"

namespace {

using MailboxTest = MainModeTest;

TEST_F(MailboxTest, TheServerIsNotifiedOfItsMailsOnlyWhenAllArePaid) {
    auto& mailbox = *Singleton<MailboxManager>::get();
    OnResetActionEnded().Raise();
    const auto claimFirstOfTwo = [&] {
        for (const auto& mail : Shared<MailboxClaimableInstanceListSO>().GetItems()) {
            mail->isListedByServer = mail->GetModel()->ID == "MSWelcome" || mail->GetModel()->ID == "MSSorry";
            mail->isClaimed = !mail->isListedByServer;
        }
        mailbox.RequestClaim("MSWelcome");
        EXPECT_FALSE(MailboxManager::IsNoticeDue());
    };
    // A new day, and every return to the main screen, hide the other mail until the server lists it again.
    for (const auto hide : {&OptimizedPersistenceManager::RefreshMailBox,
                            &OptimizedPersistenceManager::SetExcludedMailboxPrefs}) {
        claimFirstOfTwo();
        hide();
        EXPECT_FALSE(MailboxManager::IsNoticeDue());
    }
    claimFirstOfTwo();
    mailbox.RequestClaim("MSSorry");
    EXPECT_TRUE(MailboxManager::IsNoticeDue());
}

TEST_F(MailboxTest, TheServerClosesItsMailOnlyOnceItHasThePayment) {
    DeviceInMemory device;
    PersistencyManager::get()->databaseSave = true;
    Create("Client", nullptr, [](Object& object) { object.Add<ClientServerConnection>(); });
    Reply toSave = {500, ""}, toNotice = {500, ""};
    int notices = 0;
    ServeDirectly("", [&](const Request& request) {
        if (request.path.ends_with("/Validation")) return toSave;
        if (request.path.ends_with("/Get/MailboxRewards")) return Reply{200, "MSWelcome~"};
        if (!request.path.ends_with("/Post/MailboxRewards")) return Reply{200, ""};
        ++notices;
        return toNotice;
    });
    const auto playOn = [] {
        ForceSaveAll();
        OnResetActionEnded().Raise();  // as after every return to the main screen
        PlayOn(2);
    };
    playOn();
    Singleton<MailboxManager>::get()->RequestClaim("MSWelcome");
    playOn();
    EXPECT_EQ(notices, 0) << "the payment could still be lost";
    toSave = {200, saveStored};
    playOn();
    EXPECT_EQ(notices, 1);
    toNotice = {200, ""};
    playOn();
    EXPECT_EQ(notices, 2) << "the first notice had failed";
    ServeDirectly("", {});
}

TEST_F(MailboxTest, ClaimAllTakesLettersAndLeavesVideosAndLockedMail) {
    auto& mailbox = *Singleton<MailboxManager>::get();
    const auto list = [&] {
        std::string ids;
        for (const auto* mail : mailbox.ListMails()) ids += mail->GetModel()->ID + " ";
        return ids;
    };
    const auto nextDay = [] {
        DailyReset();
        OnResetActionEnded().Raise();
    };
    nextDay();
    EXPECT_EQ(list(), "MDGift MDLetter MDVideo ");
    mailbox.ClaimAll();
    mailbox.ClaimAll();
    mailbox.RequestClaim("MDBossRush");
    EXPECT_EQ(Owned(kinds::gems),
              RewardOf<MailboxClaimableModelSO>("MDGift") + RewardOf<MailboxClaimableModelSO>("MDLetter"));
    EXPECT_EQ(list(), "MDLetter MDVideo ");
    mailbox.DeleteRead();
    EXPECT_EQ(list(), "MDVideo ");

    AddResource({kinds::goldKeys, 10 - GetOwned(kinds::goldKeys).amountInteger});
    AddResource({kinds::bossKeys, 9 - GetOwned(kinds::bossKeys).amountInteger});
    for (const auto& hero : GetPlayerData()->charactersList) {
        if (!hero->IsUnlocked) hero->levelAttributeInstance->currentLevel = 100;
    }
    nextDay();
    EXPECT_EQ(list(), "MDGift MDLetter MDVideo MDBossRush ");
    GetPlayerData()->currentPlayerCharacter->levelAttributeInstance->currentLevel = 100;
    nextDay();
    EXPECT_EQ(list(), "MDGift MDLetter MDPromoChest MDVideo MDBossRush ");
}

}  // namespace
