// The panels that cover the game without a connection: one if there is no internet, one if the server fails.

#include "engine/interface/screens.h"
#include "platform/web.h"
#include "startup/server/server_error_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"

namespace {

constexpr float secondsBetweenLooks = 3;
const std::string retryIcon = "<size=70><sprite=icons/restore></size> ";

struct ConnectionPanel {
    DialogParts dialog;
    Label& text;
    Button& button;
    Label& caption;
};

ConnectionPanel AddConnectionPanel(Parent parent, const std::string& title, const std::string& text,
                                   const std::string& buttonName) {
    const DialogParts dialog = AddDialog(parent, title, {950, 830}, theme::danger);
    AddImage(dialog.panel, {Middle(310), Top(100, 310)}, "icons/offline");
    Label& words = AddParagraph(dialog.panel, {Stretch(60, 60), Top(430, 160)}, text, {36, theme::text});
    Button& button = AddButton(dialog.panel, buttonName, {Stretch(54, 54), Bottom(48, 146)}, theme::action);
    Label& caption =
        AddCaption(button, retryIcon + "Retry", {Stretch(18, 18), Stretch(10, 16)}, {56, theme::text});
    return {dialog, words, button, caption};
}

// Covers the screen while the device says that there is no internet.
class CheckConnectionSystem : public Component {
public:
    void Wake() override {
        const ConnectionPanel panel = AddConnectionPanel(
            *this, "No connection", "There is no internet connection. The game continues when it is back.",
            "Retry");
        connectionErrorPanel = &panel.dialog.cover;
        connectionErrorPanel->InstantHide();
        panel.button.OnClick.Add(*this, &CheckConnectionSystem::CheckConnection);
    }
    void Start() override { StartRoutine(CheckRepeatedly()); }
    bool IsShowing() const { return connectionErrorPanel->IsVisible(); }

    void CheckConnection() {
        if (IsInternetReachable()) {
            connectionErrorPanel->Hide();
        } else {
            connectionErrorPanel->Show();
        }
    }

private:
    Routine CheckRepeatedly() {
        for (;;) {
            CheckConnection();
            co_await Seconds(secondsBetweenLooks);
        }
    }

    ViewContainer* connectionErrorPanel = nullptr;
};

// Shows the errors of the ServerErrorManager to the player.
class ServerErrorPanel : public Component {
public:
    void Wake() override {
        const ConnectionPanel panel = AddConnectionPanel(*this, "UNREACHABLE SERVER", "", "Retry connection");
        cover = &panel.dialog.cover;
        cover->InstantHide();
        view = &panel.dialog.view;
        title = &panel.dialog.title;
        body = &panel.text;
        caption = &panel.caption;
        panel.button.OnClick.Add(*this, [] {
            auto* errors = Singleton<ServerErrorManager>::get();
            if (errors && errors->IsShowing()) errors->ButtonPressed();
        });
    }

    void Update() override {
        const auto* errors = Singleton<ServerErrorManager>::get();
        if (!errors || !errors->IsShowing()) return cover->Hide();
        // Without internet, the other panel is shown instead: it says more, and closes by itself.
        if (auto* offline = Singleton<CheckConnectionSystem>::get()) {
            if (!offline->IsShowing()) offline->CheckConnection();
            if (offline->IsShowing()) return cover->Hide();
        }
        if (!cover->IsVisible()) view->InstantHide();  // so that it pops up again
        cover->Show();
        title->text = errors->errorTitle;
        body->text = errors->errorCodeText;
        caption->text = retryIcon + errors->buttonText;
        view->Show();
    }

private:
    ViewContainer* cover = nullptr;
    ViewContainer* view = nullptr;
    Label* title = nullptr;
    Label* body = nullptr;
    Label* caption = nullptr;
};

const RegisteredScreen offline(
    "Offline", [](Object& screen) { screen.Add<CheckConnectionSystem>(); }, canvas_order::connection);
const RegisteredScreen serverError(
    "Server error", [](Object& screen) { screen.Add<ServerErrorPanel>(); }, canvas_order::serverError);

}  // namespace
