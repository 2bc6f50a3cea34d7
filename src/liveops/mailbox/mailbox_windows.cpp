// The windows "Mailbox" and "Letter". The subject of "Letter" is the mail's ID.

#include <fmt/format.h>

#include <algorithm>

#include "framework/date_time.h"
#include "liveops/mailbox/mailbox_manager.h"
#include "rewards/claim_list.h"
#include "widgets/celebration.h"
#include "widgets/simple_panel.h"
#include "widgets/timer_object.h"

namespace {

using Way = ClaimFace::Way;

constexpr float mailboxWidth = 1032, mailHeight = 160, heightAroundMail = 268;
constexpr float fewestRows = 2, mostRows = 7.5f;
constexpr int secondsPerHour = 3600;
constexpr Color paperColor = Color::Hex(0xF6E6C4), envelopeColor = Color::Hex(0xC9965C);
constexpr TextStyle handwriting = {42, Color::Hex(0x4A3426), Font::Normal, 0};

MailboxManager& Mailbox() { return *Singleton<MailboxManager>::get(); }

std::string DescribeExpiry() {
    const std::int64_t secondsLeft = GetNextDailyReset() - TarselDateTimeParser::DateTimeUtcNow();
    return fmt::format("Expires in {}h", std::max<std::int64_t>(secondsLeft, 0) / secondsPerHour);
}

ClaimFace Describe(const MailboxClaimableInstance& mail) {
    const MailboxClaimableModelSO& model = *mail.GetModel();
    return {.id = model.ID,
            .reward = Describe(MailboxManager::GetPrize(model), "x"),
            .text = model.mailboxMessage,
            .note = "<size=30><sprite=icons/clock></size> " + DescribeExpiry(),
            .state = mail.isClaimed ? ClaimState::Claimed : ClaimState::Ready,
            .way = model.isAdReward        ? Way::Video
                   : model.isLetterMessage ? Way::Read
                                           : Way::Claim};
}

class MailboxWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Mailbox", {mailboxWidth, 1400}, "icons/mail");
        size = panel.GetObject().Get<Box>();
        Frame& tray = AddFrame(panel, {Stretch(24, 24), Stretch(80, 172)}, frames::panel, theme::well, 0.72f);
        list = &AddClaimList(tray, Fill(14));
        list->rowHeight = mailHeight;
        Box& empty = AddBox(panel, {Stretch(), Middle(310, -44)}, "No mail");
        AddEmblem(empty, {Middle(180), Top(30, 180)}, "icons/mail_open", theme::selected);
        AddParagraph(empty, {Stretch(), Bottom(0, 80)}, "No mail today.", {44, theme::softText});
        noMailText = &empty.GetObject().Add<ViewContainer>();

        constexpr Span foot = Bottom(28, 120);
        Button& deleteRead = AddActionButton(panel, "Delete read", {Left(26, 380), foot}, theme::quiet,
                                             "Delete read", "icons/trash");
        deleteRead.OnClick.Add(Mailbox(), &MailboxManager::DeleteRead);
        deleteReadFrame = deleteRead.GetObject().Get<Frame>();
        Button& claimAll =
            AddActionButton(panel, "Claim all", {Stretch(424, 26), foot}, theme::buy, "Claim all");
        AddGlint(claimAll);
        claimAllFrame = claimAll.GetObject().Get<Frame>();

        claimAll.OnClick.Add(Mailbox(), &MailboxManager::ClaimAll);
        list->OnPressed.Add(*this, &MailboxWindow::Press);
        Follow(Mailbox().OnChanged);
    }

    // Fits the window's height to its mails. The height then stays the same, so that no button moves.
    void Opened() override {
        list->Clear();
        const auto rows = std::clamp<float>(Mailbox().ListMails().size(), fewestRows, mostRows);
        size->SetPlace(Center(mailboxWidth, heightAroundMail + rows * (mailHeight + theme::gap)));
    }

    void Refresh() override {
        std::vector<ClaimFace> faces;
        for (const MailboxClaimableInstance* mail : Mailbox().ListMails()) faces.push_back(Describe(*mail));
        list->Show(faces);
        faces.empty() ? noMailText->Show() : noMailText->Hide();
        const bool hasGift = std::ranges::any_of(faces, [](const ClaimFace& face) {
            return face.state == ClaimState::Ready && face.way != Way::Video;
        });
        claimAllFrame->color = hasGift ? theme::buy : theme::disabled;
        const bool hasRead = std::ranges::any_of(Mailbox().ListMails(), &MailboxClaimableInstance::isClaimed);
        deleteReadFrame->color = hasRead ? theme::quiet : theme::disabled;
    }

    void Press(std::string id) {
        const MailboxClaimableInstance* mail = Mailbox().FindMail(id);
        if (mail && Describe(*mail).way == Way::Read) return OpenScreen("Letter", id);
        Mailbox().RequestClaim(id);
    }

    Box* size = nullptr;
    ClaimList* list = nullptr;
    ViewContainer* noMailText = nullptr;
    Frame *claimAllFrame = nullptr, *deleteReadFrame = nullptr;
};
const RegisteredWindow<MailboxWindow> mailboxWindow("Mailbox");

class LetterUnit : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Letter", {960, 1240}, "icons/mail_open");
        panel.color = envelopeColor;
        darkness = Darkness::Strong;
        paper = &AddFrame(panel, Fill(), frames::panel, paperColor, 0.72f);
        TextStyle heading = handwriting;
        heading.size = 52;
        messageText = &AddLabel(*paper, {Stretch(48, 48), Top(40, 64)}, "", heading, Align::Center);
        AddImage(*paper, {Stretch(48, 48), Top(118, 5)}, "", envelopeColor);
        letterText = &AddLabel(*paper, {Stretch(52, 52), Stretch(156, 230)}, "", handwriting);
        letterText->wraps = true;
        letterText->alignDown = 0;
        expirationMessage = &AddClockPill(*paper, {Left(44, 300), Bottom(40, 54)});
        AddGlow(*paper, {Right(-22, 300), Bottom(-26, 300)}, theme::number.WithAlpha(0.7f));
        reward = &AddRewardPicture(*paper, {Right(40, 176), Bottom(36, 176)});
        AddImage(*paper, {Left(400, 200), Bottom(24, 200)}, "mail/postmark").GetObject().angle = -12;

        receiveButton =
            &AddActionButton(panel, "Receive", {Stretch(30, 30), Bottom(34, 140)}, theme::buy, "Receive");
        AddGlint(*receiveButton).OnClick.Add(*this, [this] {
            Mailbox().RequestClaim(subject);
            Hide();
        });
    }

    void Refresh() override {
        const MailboxClaimableInstance* mail = Mailbox().FindMail(subject);
        if (!mail) return;
        messageText->text = mail->GetModel()->mailboxMessage;
        expirationMessage->text = DescribeExpiry();
        letterText->text = mail->GetModel()->letterMessage;
        reward->Show(Describe(MailboxManager::GetPrize(*mail->GetModel()), "x"));
        receiveButton->GetObject().SetActive(!mail->isClaimed);
        paper->GetObject().Get<Box>()->SetPlace({Stretch(30, 30), Stretch(76, mail->isClaimed ? 34 : 200)});
    }

    Frame* paper = nullptr;
    Label *messageText = nullptr, *expirationMessage = nullptr, *letterText = nullptr;
    RewardPicture* reward = nullptr;
    Button* receiveButton = nullptr;
};
const RegisteredWindow<LetterUnit> letterWindow("Letter");

}  // namespace
