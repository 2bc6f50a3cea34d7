// Tells the player that there is no video to watch right now.

#include "ads/ads_manager.h"
#include "engine/interface/screens.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"

namespace {

class NoVideoScreen : public Component {
public:
    void Wake() override {
        const DialogParts dialog = AddDialog(*this, "No video", {860, 660}, theme::special);
        Image& film = AddImage(dialog.panel, {Middle(240), Top(84, 240)}, "icons/video");
        AddImage(film, {Right(-34, 116), Bottom(0, 116)}, "icons/clock");
        AddParagraph(dialog.panel, {Stretch(60, 60), Top(340, 120)},
                     "No video is ready right now.\nPlease try again in a moment.");
        Button& ok =
            AddActionButton(dialog.panel, "No video OK", {Middle(440), Bottom(48, 124)}, theme::action, "OK");
        adNotLoadedContainer = &dialog.cover;
        adNotLoadedContainer->InstantHide();
        view = &dialog.view;

        ok.OnClick.Add(*this, &NoVideoScreen::Hide);
    }

    void Start() override {
        if (auto* ads = Singleton<AdsManager>::get()) {
            ads->OnAdNotLoadedContainerShown.Add(*this, &NoVideoScreen::Show);
        }
    }

private:
    void Show() {
        view->InstantHide();  // so that the notice pops up again, even if it is still open
        view->Show();
        adNotLoadedContainer->Show();
    }

    void Hide() {
        adNotLoadedContainer->Hide();
        if (auto* ads = Singleton<AdsManager>::get()) ads->HideAdNotLoadedContainer();
    }

    ViewContainer* adNotLoadedContainer = nullptr;
    ViewContainer* view = nullptr;
};

const RegisteredScreen noVideo(
    "No video", [](Object& screen) { screen.Add<NoVideoScreen>(); }, canvas_order::noVideo);

}  // namespace
