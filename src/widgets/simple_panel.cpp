#include "widgets/simple_panel.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/interface/window_names.h"
#include "platform/log.h"
#include "widgets/main_screen_places.h"
#include "widgets/sounds.h"

// The open windows from back to front, and the curtain that follows them.
struct WindowStack {
    static inline std::vector<ISimplePanel*> windows;

    static void Push(ISimplePanel& window) {
        std::erase(windows, &window);
        if (window.layer != WindowLayer::Stack) CloseAllScreens();
        windows.push_back(&window);
        Arrange();
    }
    static void Remove(ISimplePanel& window) {
        if (std::erase(windows, &window)) Arrange();
    }
    static bool EndsWithFrame() {
        return !windows.empty() && windows.back()->layer == WindowLayer::Stack &&
               windows.back()->darkness != Darkness::None;
    }
    static bool HoldsAny(bool (*fits)(WindowLayer)) {
        return std::ranges::any_of(windows, fits, &ISimplePanel::layer);
    }

    // Each window takes two places in the canvas order: the lower one is for the curtain, in case this is the
    // topmost window that uses it.
    static void Arrange() {
        int next = canvas_order::window, curtain = canvas_order::window - 1;
        Darkness darkness = Darkness::None;
        for (ISimplePanel* window : windows) {
            int& order = window->GetObject().Get<Canvas>()->sortOrder;
            if (window->layer != WindowLayer::Stack) {
                order = window->layer == WindowLayer::Tab ? canvas_order::tabPage : canvas_order::tallTabPage;
                continue;
            }
            order = next;
            next += 2;
            if (window->darkness == Darkness::None) continue;
            darkness = window->darkness;
            curtain = order - 1;
        }
        DrawCurtain(darkness, curtain);
    }
};

// --- Building ---

void ISimplePanel::Wake() {
    Build();
    if (!_uiView)
        _uiView = &GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    _uiView->OnVisible.Add(*this, &ISimplePanel::OnFinishShow);
    _uiView->OnHidden.Add(*this, &ISimplePanel::OnFinishHide);
    isBuilt = true;
    // The window was opened while its scene was still being built: show it now.
    if (std::exchange(isOpen, false)) ShowPanel();
}

Frame& ISimplePanel::MakeWindow(const std::string& title, Vec2 size, const std::string& icon, Color ribbon) {
    return MakeWindowParts(title, size, icon, ribbon).panel;
}

WindowParts ISimplePanel::MakeWindowParts(const std::string& title, Vec2 size, const std::string& icon,
                                          Color ribbon) {
    const WindowParts parts = AddWindow(*this, title, size, icon, ribbon);
    _uiView = &parts.view;
    CloseOn(parts.close);
    return parts;
}

FullScreenParts ISimplePanel::MakeFullScreen(const std::string& title) {
    const FullScreenParts parts = AddFullScreen(*this, title);
    _uiView = &parts.view;
    darkness = Darkness::None;
    CloseOn(parts.close);
    return parts;
}

Box& ISimplePanel::MakeTabPage(float top, WindowLayer tabLayer) {
    Box& page = AddBox(*this, {Stretch(), Stretch(top, footHeight)}, "Page");
    _uiView = &page.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    _uiView->showSeconds = _uiView->hideSeconds;
    darkness = Darkness::None;
    layer = tabLayer;
    return page;
}

void ISimplePanel::CloseOn(Button& button) { button.OnClick.Add(*this, &ISimplePanel::Hide); }

// --- Opening and closing ---

void ISimplePanel::ShowPanel() {
    const bool wasOpen = std::exchange(isOpen, true);
    if (!isBuilt) return;
    if (!wasOpen && playsMenuSounds) PlayOpenMenuAudio();
    WindowStack::Push(*this);
    GetObject().SetActive(true);
    if (touchDelay > 0) StartRoutine(TakeTouchesLater());
    _uiView->Show();
    // `Opened` may measure the window, and a phone may have been folded since it was last open.
    GetObject().Get<Box>()->LayOut();
    Opened();
    Refresh();
    OnStartShowEvent.Raise();
    OnScreensChanged().Raise();
}

void ISimplePanel::HidePanel() {
    if (!std::exchange(isOpen, false) || !isBuilt) return;
    if (playsMenuSounds) PlayCloseMenuAudio();
    WindowStack::Remove(*this);
    _uiView->Hide();
    Closed();
    OnStartHideEvent.Raise();
    OnScreensChanged().Raise();
}

void ISimplePanel::ShowPanel(std::function<void()> onFinish) {
    CurrentOnFinishShowCallback = std::move(onFinish);
    ShowPanel();
}

void ISimplePanel::HidePanel(std::function<void()> onFinish) {
    CurrentOnFinishHideCallback = std::move(onFinish);
    HidePanel();
}

Routine ISimplePanel::TakeTouchesLater() {
    Group* touches = GetObject().Get<Group>();
    if (!touches) touches = &GetObject().Add<Group>();
    touches->interactable = false;
    co_await Seconds(touchDelay);
    touches->interactable = true;
}

void ISimplePanel::OnFinishShow() {
    if (const auto callback = CurrentOnFinishShowCallback) callback();
    CurrentOnFinishShowCallback = {};
    OnFinishShowEvent.Raise();
}

void ISimplePanel::OnFinishHide() {
    if (const auto callback = CurrentOnFinishHideCallback) callback();
    CurrentOnFinishHideCallback = {};
    OnFinishHideEvent.Raise();
    if (!isOpen) GetObject().SetActive(false);
}

void ISimplePanel::Destroyed() { WindowStack::Remove(*this); }

// --- By name ---

namespace {

// A misspelt name is an error, but is logged only once.
Ref<ISimplePanel>& CopyOf(std::string_view name) {
    static auto& copies = *new std::map<std::string, Ref<ISimplePanel>, std::less<>>;
    const auto found = copies.find(name);
    if (found != copies.end()) return found->second;
    if (!IsWindowName(name)) LogError(fmt::format("There is no window \"{}\"", name));
    return copies[std::string(name)];
}

}  // namespace

ISimplePanel* GetWindow(std::string_view name) {
    Ref<ISimplePanel>& copy = CopyOf(name);
    if (!copy && IsWindowName(name)) copy = CreateScreen(name).Get<ISimplePanel>();
    return copy.Get();
}

void OpenScreen(std::string_view name, std::string subject) {
    ISimplePanel* window = GetWindow(name);
    if (!window) return;
    window->subject = std::move(subject);
    window->ShowPanel();
}

void CloseScreen(std::string_view name) {
    if (const Ref<ISimplePanel>& window = CopyOf(name)) window->HidePanel();
}

// Windows that open because another one closes stay open.
void CloseAllScreens() {
    const std::vector<Ref<ISimplePanel>> topFirst(WindowStack::windows.rbegin(), WindowStack::windows.rend());
    for (const Ref<ISimplePanel>& window : topFirst) {
        if (window) window->HidePanel();
    }
}

bool IsScreenOpen(std::string_view name) {
    const Ref<ISimplePanel>& window = CopyOf(name);
    return window && window->IsOpen();
}

bool IsAnyWindowOpen() {
    return WindowStack::HoldsAny([](WindowLayer layer) { return layer == WindowLayer::Stack; });
}

bool IsAnyTabOpen() {
    return WindowStack::HoldsAny([](WindowLayer layer) { return layer != WindowLayer::Stack; });
}

bool IsFightHidden() {
    return WindowStack::HoldsAny([](WindowLayer layer) { return layer != WindowLayer::Tab; });
}

bool IsFramedWindowOpen() { return WindowStack::EndsWithFrame(); }

std::vector<ISimplePanel*> ListOpenWindows() { return WindowStack::windows; }

Event<>& OnScreensChanged() {
    static auto& event = *new Event<>;
    return event;
}
