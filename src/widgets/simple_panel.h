#pragma once

#include "engine/interface/screens.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/live_view.h"
#include "widgets/pieces.h"

// Where a window opens.
enum class WindowLayer {
    Stack,    // above the topmost window
    Tab,      // behind a tab of the foot bar, alone; the purse lies over it
    TallTab,  // the same, and covers the purse too
};

// The base of every window. It is built when it is first opened, there is one copy of each, and while closed
// its object is switched off: its routines end. So a window only shows; what pays or saves is a manager's.
//
//     class MailboxWindow : public ISimplePanel {
//         void Build() override {
//             Frame& panel = MakeWindow("Mailbox", {960, 1200}, "icons/mail");
//             ...
//             Follow(GetMailbox().OnChanged);
//         }
//         void Refresh() override { ... }
//     };
//     const RegisteredWindow<MailboxWindow> mailbox("Mailbox");
class ISimplePanel : public LiveView {
public:
    ViewContainer* _uiView = nullptr;
    // Each for the next end of its kind only. What a callback stores while it runs is dropped with it.
    std::function<void()> CurrentOnFinishShowCallback, CurrentOnFinishHideCallback;
    Event<> OnFinishShowEvent, OnFinishHideEvent, OnStartShowEvent, OnStartHideEvent;
    std::string subject;  // what `OpenScreen` was asked to show in it: a page, a kind, a level

    void ShowPanel();  // one that is open already comes to the top and is refreshed
    void HidePanel();  // does nothing to one that is closed
    void Show() { ShowPanel(); }
    void Hide() { HidePanel(); }
    void ShowPanel(std::function<void()> onFinish);
    void HidePanel(std::function<void()> onFinish);
    bool IsOpen() const { return isOpen; }
    const std::string& GetName() const { return GetObject().name; }

    void Wake() final;
    void Enabled() final {}  // `ShowPanel` refreshes
    void Destroyed() override;

protected:
    // `Build` may change these.
    Darkness darkness = Darkness::Middle;  // of the curtain behind it
    WindowLayer layer = WindowLayer::Stack;
    bool playsMenuSounds = true;

    // `Build` begins with one of these, or sets `_uiView` itself. Each answers where the contents go.
    Frame& MakeWindow(const std::string& title, Vec2 size, const std::string& icon = "",
                      Color ribbon = theme::selected);
    // The same, for a window that changes its title or hides its cross.
    WindowParts MakeWindowParts(const std::string& title, Vec2 size, const std::string& icon = "",
                                Color ribbon = theme::selected);
    FullScreenParts MakeFullScreen(const std::string& title);
    // From `top` down to the foot bar, without a cross: its tab closes it. It has no ground of its own.
    Box& MakeTabPage(float top, WindowLayer tabLayer = WindowLayer::Tab);
    // For a cross, an OK or a CANCEL.
    void CloseOn(Button& button);

    virtual void Opened() {}  // at each `ShowPanel`, before `Refresh`
    virtual void Closed() {}  // as it begins to leave, whoever closed it

private:
    friend struct WindowStack;
    void OnFinishShow();
    void OnFinishHide();

    bool isBuilt = false, isOpen = false;
};

// Windows by name, for whoever stands in a room below theirs.
void OpenScreen(std::string_view name, std::string subject = {});
void CloseScreen(std::string_view name);
void CloseAllScreens();
bool IsScreenOpen(std::string_view name);

// What opens by itself waits its turn: `co_await Until([] { return !IsAnyWindowOpen(); })`. Tabs do not
// count.
bool IsAnyWindowOpen();
bool IsAnyTabOpen();
// Windows and the tall tab hide the fight on the main screen; other tabs open below it.
bool IsFightHidden();
// Whether the topmost has a frame, which leaves a strip of the screen free above and below it.
bool IsFramedWindowOpen();
std::vector<ISimplePanel*> ListOpenWindows();  // from back to front, tabs too
Event<>& OnScreensChanged();                   // one has opened or closed

// The one copy, built now if need be; none, and an error, when there is no window of this name.
ISimplePanel* GetWindow(std::string_view name);

template <class Window>
class RegisteredWindow : public RegisteredScreen {
public:
    explicit RegisteredWindow(std::string name)
        : RegisteredScreen(
              std::move(name), [](Object& screen) { screen.Add<Window>(); }, canvas_order::window) {
        isWindow = true;
    }

    // For a window that is handed more than a name: `cardDetail.Get().Present(card)`.
    Window& Get() const { return static_cast<Window&>(*GetWindow(name)); }
};
