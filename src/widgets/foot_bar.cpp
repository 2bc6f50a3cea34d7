// The six tabs at the bottom of the main screen. The tab of the open page is lit. Pressing it again, or its
// cross, closes the page.

#include <algorithm>
#include <utility>

#include "engine/objects/tween.h"
#include "player/resources_manager.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/lock_cover.h"
#include "widgets/main_buttons.h"
#include "widgets/main_screen_places.h"
#include "widgets/simple_panel.h"
#include "widgets/sound_actions.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr Color lockedIcon = Color::Hex(0x6A70A0, 0.7f);
constexpr float lightSeconds = 0.15f, glideSeconds = 0.3f;

class FootTab : public LiveView {
public:
    explicit FootTab(const MainButtonSO& content) : content(content) {}

    void Start() override { StartRoutine(WatchLock()); }

private:
    void Build() override {
        icon = &AddImage(*this, {Middle(96), Top(10, 96)}, content.icon);
        name = &AddCaption(*this, content.ID, {Stretch(6, 6), Top(112, 30)}, {26, theme::softText});
        padlock = &AddImage(*this, {Middle(44, 38), Top(66, 44)}, "icons/lock").GetObject();
        corner = &AddBox(*this, {Middle(124), Top(18, 96)}, "Corner").GetObject();
        AddNamedBadge(*corner, content.ID + " video", 42, Badge::Video);
        AddNamedBadge(*corner, content.ID, 42);
        // A thumb that aims at the lit tab's cross may come down above the tab or on the next one.
        aroundCross = &AddTouchArea(*this, {Right(-24, 114), Top(-38, 80)}).GetObject();

        GetObject().Get<Button>()->OnClick.Add(*this, &FootTab::Press);
        OnScreensChanged().Add(*this, &FootTab::Refresh);
    }

    void Refresh() override {
        isOpen = content.IsOpen();
        const bool wasLit = std::exchange(isLit, IsScreenOpen(content.screen));
        padlock->SetActive(!isOpen);
        corner->SetActive(isOpen && !isLit);
        aroundCross->SetActive(isLit);
        icon->color = isOpen ? Color{} : lockedIcon;
        name->color = isLit ? theme::text : isOpen ? theme::softText : theme::mutedText;
        if (isLit && !wasLit) Bounce(0.15f);
    }

    Routine WatchLock() {
        for (;;) {
            co_await Seconds(lockCheckSeconds);
            if (isOpen == content.IsOpen()) continue;
            Refresh();
            if (!isOpen) continue;
            Bounce(0.5f);
            GetWallet().ForceResourceUpdate();  // the feature behind the tab may have red dots to show
        }
    }

    void Bounce(float amount) { Punch(icon->GetObject(), amount, 0.4f, 3, 0.5f); }

    void Press() {
        if (IsScreenOpen(content.screen)) return CloseAllScreens();
        if (!content.IsOpen()) return ShowNotice(content.Explain());
        OpenScreen(content.screen);
    }

    const MainButtonSO& content;
    bool isOpen = false, isLit = false;
    Image* icon = nullptr;
    Label* name = nullptr;
    Object* padlock = nullptr;
    Object *corner = nullptr, *aroundCross = nullptr;
};

// The marker of the lit tab, with a cross. It glides there from the previous one, and the tab takes its taps.
class LandingTabController : public Component {
public:
    struct Tab {
        std::string screen;
        Box& box;
    };
    std::vector<Tab> toogles;

    void Wake() override {
        AddFrame(*this, {Stretch(2, 2), Stretch(-18, -60)}, frames::panel, theme::selected).receivesTouches =
            false;
        // The cross is low enough that a thumb that aims at it does not press what is above the tab.
        Frame& cross = AddFrame(*this, {Right(12, 46), Top(-8, 46)}, frames::panel, theme::danger, 0.4f);
        AddImage(cross, Fill(9), "icons/cross");
        GetObject().Get<Box>()->alpha = 0;
        OnScreensChanged().Add(*this, &LandingTabController::Refresh);
    }

private:
    void Refresh() {
        const auto lit = std::ranges::find_if(toogles, IsScreenOpen, &Tab::screen);
        if (lit != toogles.end()) MoveTabToToggle(lit->box);
        tween::To(*GetObject().Get<Box>(), &Box::alpha, lit == toogles.end() ? 0.0f : 1.0f, lightSeconds);
    }

    void MoveTabToToggle(const Box& tab) {
        Box& marker = *GetObject().Get<Box>();
        if (marker.GetPlace() == tab.GetPlace()) return;
        const float before = GetObject().position.x;
        tween::KillMoves(GetObject());
        marker.SetPlace(tab.GetPlace());
        if (marker.alpha <= 0) return;
        tween::MoveLocalX(GetObject(), std::exchange(GetObject().position.x, before), glideSeconds);
    }
};

void FurnishFootBar(Object& canvas) {
    canvas.Add<SetAudioVolumeAction>();
    Frame& bar = AddFrame(canvas, {Stretch(), Bottom(0, footHeight)}, frames::flat, theme::bar, 0.01f);
    AddImage(bar, {Stretch(), Top(0, 6)}, "", theme::ink);
    auto& marker = AddBox(bar, Fill(), "Marker").GetObject().Add<LandingTabController>();
    const std::vector<MainButtonSO*> tabs = ListMainButtons(MainSide::Foot);
    const float part = 1.0f / static_cast<float>(tabs.size());
    // From right to left, because the lit tab takes some taps that come down on the one to its right.
    for (std::size_t i = tabs.size(); i-- > 0;) {
        const float from = part * static_cast<float>(i);
        if (i > 0) AddImage(bar, {{from, -2, from, 1}, Stretch(30, 30)}, "", theme::back);
        Button& button = AddBareButton(bar, tabs[i]->ID, {{from, 0, from + part, 0}, Stretch(6, 0)});
        button.GetObject().Add<FootTab>(*tabs[i]);
        marker.toogles.push_back({tabs[i]->screen, *button.GetObject().Get<Box>()});
    }
}

}  // namespace

void BuildFootBar() { CreateCanvas("Tabs", canvas_order::footBar, FurnishFootBar); }
