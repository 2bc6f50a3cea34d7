// What the player sees of the ServerErrorManager.

#include "engine/interface/screens.h"
#include "startup/connectivity.h"
#include "startup/server_error_manager.h"
#include "widgets/pieces.h"

namespace {

constexpr int errorCanvas = 1950;  // over all but the fader

class ServerErrorPanel : public Component {
public:
    void Wake() override {
        curtain = &AddImage(*this, Fill(), "", theme::curtain.WithAlpha(0.7f));
        curtain->receivesTouches = true;
        const WindowParts window = AddWindow(*this, "UNREACHABLE SERVER", {950, 830}, "", theme::danger);
        window.close.GetObject().SetActive(false);
        view = &window.view;
        title = &window.title;
        Frame& panel = window.panel;
        AddImage(panel, {Middle(310), Top(100, 310)}, "icons/offline");
        body = &AddLabel(panel, {Stretch(60, 60), Top(430, 160)}, "", {36, theme::text}, Align::Center);
        body->wraps = true;
        Button& button =
            AddButton(panel, "Retry connection", {Stretch(54, 54), Bottom(48, 146)}, theme::action);
        caption = &AddCaption(button, "", {Stretch(18, 18), Stretch(10, 16)}, {56, theme::text});
        button.OnClick.Add(*this, [] {
            if (auto* errors = Singleton<ServerErrorManager>::get()) errors->ButtonPressed();
        });
    }

    void Update() override {
        const auto* errors = Singleton<ServerErrorManager>::get();
        // Without internet another panel says more, and goes by itself.
        const auto* offline = Singleton<CheckConnectionSystem>::get();
        const bool isShowing = errors && errors->IsShowing() && !(offline && offline->IsShowing());
        curtain->GetObject().SetActive(isShowing);
        if (!isShowing) return view->Hide();
        title->text = errors->errorTitle;
        body->text = errors->errorCodeText;
        caption->text = "<size=70><sprite=icons/restore></size> " + errors->buttonText;
        view->Show();
    }

private:
    Image* curtain = nullptr;
    ViewContainer* view = nullptr;
    Label* title = nullptr;
    Label* body = nullptr;
    Label* caption = nullptr;
};

const RegisteredScreen serverError(
    "Server error", [](Object& screen) { screen.Add<ServerErrorPanel>(); }, errorCanvas);

}  // namespace
