// The window behind the cog, and the two that open from it. Each is there only while it is open.

#include <fmt/format.h>

#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "platform/application.h"
#include "platform/services/analytics.h"
#include "platform/services/store.h"
#include "player/unlocking_manager.h"
#include "startup/loading/consent_dialogs.h"
#include "startup/server/client_server_connection.h"
#include "startup/services/build_settings.h"
#include "startup/settings/settings_manager.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"
#include "widgets/sounds.h"

namespace {

constexpr const char* adsExplanation =
    "When enabled, you'll see ads that are more relevant to you. "
    "Otherwise, you will still receive ads, but they will no longer be tailored toward you.";

constexpr float secondsToDelete = 5;

// A window that shows itself when it is made, and is gone once it has closed.
class PassingWindow : public Component {
public:
    virtual void Close() {
        PlayCloseMenuAudio();
        view->Hide();
    }
    bool IsOpen() const { return view->IsVisible(); }

protected:
    Frame& Open(const WindowParts& window, Darkness darkness, int order) {
        view = &window.view;
        DrawCurtain(darkness, order);
        PlayOpenMenuAudio();
        window.close.OnClick.Add(*this, &PassingWindow::Close);
        view->OnHidden.Add(*this, [this] { Destroy(GetObject()); });
        view->Show();
        return window.panel;
    }
    ViewContainer* view = nullptr;
};

class SettingsWindow : public PassingWindow {
public:
    void Wake() override {
        Frame& panel = Open(AddWindow(*this, "Settings", {1000, 1286}, "icons/cog"), Darkness::Middle,
                            canvas_order::window);
        float top = 82;
        for (const SettingsManager::Option& option : SettingsManager::options) {
            AddOption(panel, option, top);
            top += 122;
        }
        BuildAccount(panel);
        BuildCommunity(panel);
        BuildLinks(panel);
        AddLabel(panel, {Right(54, 120), Bottom(60, 50)}, "v" + TheApplication().version,
                 {28, theme::mutedText}, Align::Right);
    }

private:
    void AddOption(Parent panel, const SettingsManager::Option& option, float top) {
        Frame& row = AddFrame(panel, {Stretch(26, 26), Top(top, 110)}, frames::panel, theme::card, 0.72f);
        AddImage(row, {Left(28, 74), Middle(74)}, option.icon);
        AddLabel(row, {Left(124, 560), Middle(60)}, option.name);
        Toggle& face = AddSwitch(row, option.name, {Right(26, 132), Middle(64)});
        face.SetIsOn(SettingsManager::IsOn(option), Toggle::Animate::No);
        face.OnValueChanged.Add(*this, [&option](bool isOn) { SettingsManager::Toggle(option, isOn); });
    }

    void BuildAccount(Parent panel) {
        Frame& row = AddFrame(panel, {Stretch(26, 26), Top(586, 102)}, frames::panel, theme::well, 0.72f);
        AddLabel(row, {Stretch(32, 230), Middle(56)},
                 "<color=#C9D2FF>ID</color> " + ClientServerConnection::UserID(), {34, theme::text});
        Button& copy = AddButton(row, "Copy ID", {Right(12, 188), Middle(80)}, theme::action);
        AddCaption(copy, "<size=44><sprite=icons/copy></size> Copy", {Stretch(14, 14), Stretch(8, 14)},
                   {30, theme::text});
        copy.OnClick.Add(*this, [] {
            CopyToClipboard(ClientServerConnection::UserID());
            if (auto* notices = Singleton<UnlockingManager>::get()) {
                notices->onLockedButtonPressed.Raise("ID copied to clipboard!");
            }
        });
    }

    void BuildCommunity(Parent panel) {
        Button& community = AddButton(panel, "Community", {Stretch(26, 26), Top(710, 128)}, theme::quiet);
        AddImage(community, {Left(28, 84), Middle(84, -6)}, "icons/community");
        Label& caption = AddCaption(community, "Community", {Left(138, 400), Stretch(12, 20)});
        caption.align = Align::Left;
        Frame& gift = AddFrame(community, {Right(48, 222), Middle(70, -4)}, frames::pill, theme::well, 0.72f);
        AddLabel(gift, Fill(12),
                 fmt::format("<size=52><sprite=icons/gem></size> x{}", SettingsManager::communityGems),
                 theme::amount, Align::Center);
        community.GetObject().Add<CommunityBadge>();
        const auto refresh = [&gift] {
            gift.GetObject().SetActive(SettingsManager::IsCommunityRewardWaiting());
        };
        refresh();
        community.OnClick.Add(*this, [refresh] {
            if (auto* settings = Singleton<SettingsManager>::get()) settings->GoToDiscord();
            refresh();
        });
    }

    void BuildLinks(Parent panel) {
        const Span left = Left(26, 464), right = Right(26, 464);
        const Span upper = Top(860, 120), lower = Top(992, 120);
        AddLink(panel, "Support", {left, upper}, "icons/support",
                [] { OpenUrl(GetBuildSettings().supportPage); });
        AddLink(panel, "Privacy policy", {right, upper}, "icons/document",
                [] { OpenUrl(GetBuildSettings().privacyPolicyPage); });
        AddLink(panel, "Restore purchases", {left, lower}, "icons/restore", [] {
            RestorePurchases();
            CreateScreen("Restore purchases");
        });
        AddLink(panel, "Ads and consent", {right, lower}, "icons/video",
                [this] { StartRoutine(AskForConsent(adsExplanation)); });

        Button& remove = AddActionButton(panel, "Delete account", {Middle(500), Bottom(36, 100)},
                                         Color::Hex(0x8E4560), "Delete account", "icons/trash");
        remove.OnClick.Add(*this, [] { SettingsManager::OpenDeleteAccMenu(); });
    }

    void AddLink(Parent panel, const std::string& name, const Place& place, const std::string& icon,
                 std::function<void()> reaction) {
        Button& link = AddButton(panel, name, place, theme::quiet);
        AddImage(link, {Left(28, 66), Middle(66, -6)}, icon);
        AddCaption(link, name, {Stretch(106, 18), Stretch(12, 20)}, {34, theme::text}).align = Align::Left;
        link.OnClick.Add(*this, std::move(reaction));
    }

    void Close() override {
        PassingWindow::Close();
        DrawCurtain(Darkness::None);
    }
};

// The smaller windows give the curtain back to the settings, if those are still open.
void ReturnCurtain(Darkness darkness) {
    const PassingWindow* settings = Singleton<SettingsWindow>::get();
    if (settings && settings->IsOpen()) return DrawCurtain(darkness, canvas_order::window);
    DrawCurtain(Darkness::None);
}

class DeleteAccountWindow : public PassingWindow {
public:
    void Wake() override {
        Frame& panel = Open(AddWindow(*this, "Delete account", {954, 716}, "icons/trash", theme::danger),
                            Darkness::Strong, canvas_order::secondWindow);
        AddParagraph(panel, {Stretch(50, 50), Top(96, 120)},
                     "Your soldier, heroes, cards and gems are lost for good. Nobody can bring them back.",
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
        keep.OnClick.Add(*this, &DeleteAccountWindow::Close);
    }

private:
    void StartFillingBarSequence() {
        if (deleteAccepted) return;
        deleteLoadSliderFill->fill = 0;
        filling = tween::To(*deleteLoadSliderFill, &Image::fill, 1.0f, secondsToDelete).SetEase(Ease::Linear);
        filling.OnComplete([this] {
            deleteAccepted = true;
            SendDesignEvent("ACCOUNT:DELETE", {}, {{"ID", ClientServerConnection::UserID()}});
            StartRoutine(DeleteAccount());
        });
    }
    void StopFillingBarSequence() {
        if (deleteAccepted) return;
        filling.Kill();
        deleteLoadSliderFill->fill = 0;
    }
    // Does not come back when it succeeds: the game starts anew.
    Routine DeleteAccount() {
        co_await ClientServerConnection::DeleteUser(ClientServerConnection::AfterDeletion::Restart);
        deleteAccepted = false;
    }
    void Close() override {
        PassingWindow::Close();
        ReturnCurtain(Darkness::Middle);
    }

    Image* deleteLoadSliderFill = nullptr;
    Tween filling;
    bool deleteAccepted = false;  // sent, and not refused
};

class RestorePurchasesWindow : public PassingWindow {
public:
    void Wake() override {
        Frame& panel = Open(AddWindow(*this, "Restore purchases", {970, 560}, "icons/restore"),
                            Darkness::Strong, canvas_order::thirdWindow);
        AddParagraph(panel, {Stretch(60, 60), Top(110, 200)},
                     "What you have bought for good on this account is yours again.");
        Button& ok = AddButton(panel, "OK", {Middle(520), Bottom(50, 138)}, theme::buy);
        AddCaption(ok, "OK", {Stretch(20, 20), Stretch(12, 22)}, theme::title);
        ok.OnClick.Add(*this, &RestorePurchasesWindow::Close);
    }

private:
    void Close() override {
        PlayOpenMenuAudio();
        view->Hide();
        ReturnCurtain(Darkness::Strong);
    }
};

const RegisteredScreen settings(
    "Settings", [](Object& screen) { screen.Add<SettingsWindow>(); }, canvas_order::window);
const RegisteredScreen deleteAccount(
    "Delete account", [](Object& screen) { screen.Add<DeleteAccountWindow>(); }, canvas_order::secondWindow);
const RegisteredScreen restorePurchases(
    "Restore purchases", [](Object& screen) { screen.Add<RestorePurchasesWindow>(); },
    canvas_order::thirdWindow);

template <class Window>
void CloseWindow() {
    if (PassingWindow* window = Singleton<Window>::get()) window->Close();
}

}  // namespace

void SettingsManager::OpenSettings() { CreateScreen("Settings"); }
void SettingsManager::CloseSettings() { CloseWindow<SettingsWindow>(); }
void SettingsManager::OpenDeleteAccMenu() { CreateScreen("Delete account"); }
void SettingsManager::CloseDeleteAccMenu() { CloseWindow<DeleteAccountWindow>(); }
