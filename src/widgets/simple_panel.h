#pragma once

#include "engine/interface/screens.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/live_view.h"
#include "widgets/pieces.h"

// Where a window opens.
enum class WindowLayer {
    Stack,    // above the topmost window
    Tab,      // the page of a foot bar tab: closes all other windows; the purse is in front
    TallTab,  // like `Tab`, but in front of the purse
};

// The base of every window. There is one copy of each, built when it is first opened. While closed, its
// object is switched off and its routines end. So windows only show things; managers pay and save.
//
//     class MailboxWindow : public ISimplePanel {
//         void Build() override {
//             Frame& panel = MakeWindow("Mailbox", {960, 1200}, "icons/mail");
//             ...
//             Follow(Mailbox().OnChanged);
//         }
//         void Refresh() override { ... }
//     };
//     const RegisteredWindow<MailboxWindow> mailbox("Mailbox");
class ISimplePanel : public LiveView {
public:
    ViewContainer* _uiView = nullptr;
    // Each is called once, the next time that the window has finished opening or closing. If a callback sets
    // a new one of its own kind, the new one is lost.
    std::function<void()> CurrentOnFinishShowCallback, CurrentOnFinishHideCallback;
    Event<> OnFinishShowEvent, OnFinishHideEvent, OnStartShowEvent, OnStartHideEvent;
    std::string subject;  // what the window should show, from `OpenScreen`: a page, a kind, a level

    void ShowPanel();  // if the window is already open, brings it to the top and refreshes it
    void HidePanel();  // does nothing if the window is closed
    void Show() { ShowPanel(); }
    void Hide() { HidePanel(); }
    void ShowPanel(std::function<void()> onFinish);
    void HidePanel(std::function<void()> onFinish);
    bool IsOpen() const { return isOpen; }
    const std::string& GetName() const { return GetObject().name; }

    void Wake() final;
    void Enabled() final {}  // `ShowPanel` refreshes the window
    void Destroyed() override;

protected:
    // `Build` may change these.
    Darkness darkness = Darkness::Middle;  // of the curtain behind it
    WindowLayer layer = WindowLayer::Stack;
    bool playsMenuSounds = true;
    // Seconds after opening until the window takes touches. For one that may open under a drumming thumb.
    float touchDelay = 0;

    // `Build` usually starts with one of these. They return the place for the contents.
    Frame& MakeWindow(const std::string& title, Vec2 size, const std::string& icon = "",
                      Color ribbon = theme::selected);
    // Like `MakeWindow`, for a window that changes its title or hides its cross.
    WindowParts MakeWindowParts(const std::string& title, Vec2 size, const std::string& icon = "",
                                Color ribbon = theme::selected);
    FullScreenParts MakeFullScreen(const std::string& title);
    // Makes a page from `top` down to the foot bar. It has no cross, as its tab closes it, and no background.
    Box& MakeTabPage(float top, WindowLayer tabLayer = WindowLayer::Tab);
    // Makes a button close the window: a cross, an OK or a CANCEL.
    void CloseOn(Button& button);

    virtual void Opened() {}  // at each `ShowPanel`, before `Refresh`
    virtual void Closed() {}  // when it starts to close

private:
    friend struct WindowStack;
    Routine TakeTouchesLater();
    void OnFinishShow();
    void OnFinishHide();

    bool isBuilt = false, isOpen = false;
};

// Windows by name, for code in a room below the window's own.
void OpenScreen(std::string_view name, std::string subject = {});
void CloseScreen(std::string_view name);
void CloseAllScreens();
bool IsScreenOpen(std::string_view name);

// Before opening a window unasked, wait: `co_await Until([] { return !IsAnyWindowOpen(); })`. Tabs do not
// count as windows.
bool IsAnyWindowOpen();
bool IsAnyTabOpen();
// Returns whether a window or the tall tab hides the fight on the main screen. Other tabs leave the fight
// visible.
bool IsFightHidden();
// Returns whether the topmost window has a frame, and so leaves the screen free above and below it.
bool IsFramedWindowOpen();
std::vector<ISimplePanel*> ListOpenWindows();  // from back to front, including tabs
Event<>& OnScreensChanged();                   // a window has opened or closed

// Returns the only copy of a window, built now if needed. An unknown name logs an error and returns null.
ISimplePanel* GetWindow(std::string_view name);

template <class Window>
class RegisteredWindow : public RegisteredScreen {
public:
    explicit RegisteredWindow(std::string name)
        : RegisteredScreen(
              std::move(name), [](Object& screen) { screen.Add<Window>(); }, canvas_order::window) {
        isWindow = true;
    }

    // For windows that need more than a subject: `newBonusWindow.Get().Present(*effect, percentage)`.
    Window& Get() const { return static_cast<Window&>(*GetWindow(name)); }
};
