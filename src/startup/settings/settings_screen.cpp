// The settings window, and the two windows that open from it.

#include <fmt/format.h>

#include "engine/objects/tween.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/services/analytics.h"
#include "platform/services/store.h"
#include "startup/server/client_server_connection.h"
#include "startup/services/build_settings.h"
#include "startup/settings/settings_manager.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float secondsToDelete = 5, lightSeconds = 0.15f;
constexpr float optionStep = 244;  // from one row of switches to the next
constexpr Span leftColumn = Left(26, 466), rightColumn = Right(26, 466);

void CopyIDAccount() {
    CopyToClipboard(ClientServerConnection::PublicID());
    ShowNotice("ID copied to clipboard!");
}

void OpenContact() { OpenUrl(GetBuildSettings().supportPage); }

void OpenPolicyPrivacy() { OpenUrl(GetBuildSettings().privacyPolicyPage); }

void OpenRestorePurchasesPanel() {
    RestorePurchases([](const ServiceOutcome& outcome) {
        if (outcome.IsCompleted()) return;
        CloseScreen("Restore purchases");
        ShowNotice("The store cannot be reached right now.");
    });
    OpenScreen("Restore purchases");
}

void OpenDeleteAccMenu() { OpenScreen("Delete account"); }

class SettingsWindow : public ISimplePanel {
    void Build() override {
        const std::vector<const SettingsManager::Option*> options = ListOptions();
        const auto rows = static_cast<float>((options.size() + 1) / 2);
        Frame& panel = MakeWindow("Settings", {1000, 912 + rows * optionStep}, "icons/cog");
        BuildOptions(panel, options);
        AddHeading(panel, "Account and help", 592);
        BuildAccount(panel);
        BuildCommunity(panel);
        BuildLinks(panel);
        AddLabel(panel, {Right(54, 120), Bottom(60, 50)}, "v" + TheApplication().version,
                 {28, theme::mutedText}, Align::Right);
    }

    static std::vector<const SettingsManager::Option*> ListOptions() {
        std::vector<const SettingsManager::Option*> shown;
        for (const SettingsManager::Option& option : SettingsManager::options) {
            if (!option.isForHandhelds || TheDevice().isHandheld) shown.push_back(&option);
        }
        return shown;
    }

    // Two cards in each row. If the last one is alone, it fills its row.
    void BuildOptions(Parent panel, const std::vector<const SettingsManager::Option*>& shown) {
        for (std::size_t i = 0; i < shown.size(); ++i) {
            const Span across = i % 2 == 1             ? rightColumn
                                : i + 1 < shown.size() ? leftColumn
                                                       : Stretch(26, 26);
            AddOption(panel, *shown[i], {across, Top(82 + optionStep * static_cast<float>(i / 2), 228)});
        }
    }

    // The card of a switch that is off loses its colour.
    void AddOption(Parent panel, const SettingsManager::Option& option, const Place& place) {
        Frame& card = AddFrame(panel, place, frames::panel, theme::card);
        const TileParts tile = AddTile(card, At(26, 24, 124, 124), theme::card, option.icon);
        AddLabel(card, {Stretch(28, 22), Bottom(20, 52)}, option.name);
        Toggle& face = AddSwitch(card, option.name, {Right(28, 176), Top(44, 84)});
        // The card is dark while its switch is off, so the switch has to be even darker.
        face.GetObject().Get<SwitchFace>()->off = {theme::deepWell, theme::mutedText};
        const auto light = [&card, &option, tile](bool isOn) {
            tween::To(card, &Frame::color, isOn ? theme::card : theme::well, lightSeconds);
            tween::To(tile.frame, &Frame::color, isOn ? option.color : theme::panel, lightSeconds);
        };
        face.SetIsOn(SettingsManager::IsOn(option), Toggle::Animate::No);
        light(SettingsManager::IsOn(option));
        face.OnValueChanged.Add(*this, [&option, tile, light](bool isOn) {
            SettingsManager::Toggle(option, isOn);
            light(isOn);
            Swell(tile.frame.GetObject());
        });
    }

    static void AddHeading(Parent panel, const std::string& text, float bottom) {
        AddCaption(panel, text, {Middle(380), Bottom(bottom, 52)}, {30, theme::mutedText});
        for (const Span side : {Left(40, 260), Right(40, 260)})
            AddImage(panel, {side, Bottom(bottom + 24, 4)}, frames::plain, theme::card);
    }

    void BuildAccount(Parent panel) {
        Frame& row = AddFrame(panel, {Stretch(26, 26), Bottom(470, 112)}, frames::panel, theme::well, 0.72f);
        AddLabel(row, {Stretch(32, 230), Middle(56)},
                 "<color=#C9D2FF>ID</color> " + ClientServerConnection::PublicID(), {34, theme::text});
        Button& copy = AddButton(row, "Copy ID", {Right(16, 188), Middle(80)}, theme::action);
        AddCaption(copy, "<size=44><sprite=icons/copy></size> Copy", {Stretch(14, 14), Stretch(8, 14)},
                   {30, theme::text});
        copy.OnClick.Add(*this, CopyIDAccount);
    }

    void BuildCommunity(Parent panel) {
        Button& community = AddButton(panel, "Community", {Stretch(26, 26), Bottom(662, 160)}, theme::rare);
        AddImage(community, {Left(30, 112), Middle(112, -6)}, "icons/community");
        Label& caption =
            AddCaption(community, "Community", {Left(164, 460), Stretch(12, 20)}, {48, theme::text});
        caption.align = Align::Left;
        Frame& gift = AddFrame(community, {Right(40, 236), Middle(80, -4)}, frames::pill, theme::well, 0.72f);
        AddLabel(gift, Fill(12),
                 fmt::format("<size=52><sprite=icons/gem></size> x{}", SettingsManager::communityGems),
                 theme::amount, Align::Center);
        AddNamedBadge(community, SettingsManager::communityBadge, 42);
        gemsToGiveObject = &gift.GetObject();
        gemsToGiveObject->name = "Gift";
        community.OnClick.Add(*this, [this] {
            if (auto* settings = Singleton<SettingsManager>::get()) settings->GoToDiscord();
            Refresh();
        });
    }

    // The tab SOCIAL pays the same gems.
    void Refresh() override { gemsToGiveObject->SetActive(SettingsManager::IsCommunityRewardWaiting()); }

    void BuildLinks(Parent panel) {
        const Span upper = Bottom(320, 132), lower = Bottom(174, 132);
        AddLink(panel, "Support", {leftColumn, upper}, "icons/support", OpenContact);
        AddLink(panel, "Privacy policy", {rightColumn, upper}, "icons/document", OpenPolicyPrivacy);
        AddLink(panel, "Restore purchases", {leftColumn, lower}, "icons/restore", OpenRestorePurchasesPanel);
        AddLink(panel, "Ads and consent", {rightColumn, lower}, "icons/video",
                [] { Singleton<SettingsManager>::get()->ShowConsentPanel(); });

        Button& remove = AddActionButton(panel, "Delete account", {Middle(500), Bottom(36, 100)},
                                         Color::Hex(0x8E4560), "Delete account", "icons/trash");
        remove.OnClick.Add(*this, OpenDeleteAccMenu);
    }

    void AddLink(Parent panel, const std::string& name, const Place& place, const std::string& icon,
                 std::function<void()> reaction) {
        Button& link = AddButton(panel, name, place, theme::quiet);
        AddImage(link, {Left(28, 66), Middle(66, -6)}, icon);
        AddCaption(link, name, {Stretch(106, 26), Stretch(12, 20)}, {32, theme::text}).align = Align::Left;
        link.OnClick.Add(*this, std::move(reaction));
    }

    Object* gemsToGiveObject = nullptr;
};

class DeleteAccountWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Delete account", {954, 716}, "icons/trash", theme::danger);
        darkness = Darkness::Strong;
        AddParagraph(
            panel, {Stretch(50, 50), Top(96, 120)},
            "Your soldier, heroes, cards and gems will be lost for good. Nobody can bring them back.",
            {34, theme::text});
        Button& hold = AddButton(panel, "Hold to delete", {Stretch(56, 56), Top(288, 156)}, theme::danger);
        deleteLoadSliderFill = &AddImage(hold, {Stretch(8, 8), Stretch(8, 20)}, "", Color{}.WithAlpha(0.3f));
        deleteLoadSliderFill->fill = 0;
        AddCaption(hold, "Hold to delete", {Stretch(20, 20), Stretch(12, 22)}, {50, theme::text});
        AddLabel(panel, {Middle(400), Top(462, 44)}, fmt::format("Hold for {:.0f} seconds", secondsToDelete),
                 theme::small, Align::Center);
        Button& keep = AddButton(panel, "Keep my account", {Stretch(56, 56), Top(540, 128)}, theme::action);
        AddCaption(keep, "Keep my account", {Stretch(20, 20), Stretch(12, 20)}, {46, theme::text});

        hold.OnPointerDown.Add(*this, &DeleteAccountWindow::StartFillingBarSequence);
        hold.OnPointerUp.Add(*this, &DeleteAccountWindow::StopFillingBarSequence);
        hold.OnPointerExit.Add(*this, &DeleteAccountWindow::StopFillingBarSequence);
        CloseOn(keep);
    }

    void Refresh() override { StopFillingBarSequence(); }

    static bool IsDeleting() {
        const auto* client = ClientServerConnection::get();
        return client && client->IsDeletingAccount();
    }

    void StartFillingBarSequence() {
        StopFillingBarSequence();  // another finger may have started the bar
        if (IsDeleting()) return;
        filling = tween::To(*deleteLoadSliderFill, &Image::fill, 1.0f, secondsToDelete).SetEase(Ease::Linear);
        filling.OnComplete([] {
            SendDesignEvent("ACCOUNT:DELETE", {}, {{"ID", ClientServerConnection::PublicID()}});
            ClientServerConnection::get()->DeleteAccount();
        });
    }
    void StopFillingBarSequence() {
        filling.Kill();
        deleteLoadSliderFill->fill = IsDeleting() ? 1 : 0;
    }
    void Closed() override { filling.Kill(); }

    Image* deleteLoadSliderFill = nullptr;
    Tween filling;
};

class RestorePurchasesWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Restore purchases", {970, 720}, "icons/restore");
        AddEmblem(panel, {Middle(200), Top(110, 200)}, "icons/seal", theme::buy);
        darkness = Darkness::Strong;
        AddParagraph(panel, {Stretch(60, 60), Top(340, 160)},
                     "All your permanent purchases are active again.");
        Button& ok = AddButton(panel, "OK", {Middle(520), Bottom(50, 138)}, theme::buy);
        AddCaption(ok, "OK", {Stretch(20, 20), Stretch(12, 22)}, theme::title);
        CloseOn(ok);
    }
};

const RegisteredWindow<SettingsWindow> settings("Settings");
const RegisteredWindow<DeleteAccountWindow> deleteAccount("Delete account");
const RegisteredWindow<RestorePurchasesWindow> restorePurchases("Restore purchases");

}  // namespace
