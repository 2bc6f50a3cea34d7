#pragma once

#include "engine/interface/view_container.h"

// Base of the game's panels: shows and hides with an animation, darkens what lies behind, and tells when each
// way has begun and ended. The screen's own close handler lifts the curtain again.
class ISimplePanel : public Component {
public:
    ViewContainer* _uiView = nullptr;
    // Each for the next end of its kind only. What a callback stores while it runs is dropped with it.
    std::function<void()> CurrentOnFinishShowCallback, CurrentOnFinishHideCallback;
    Event<> OnFinishShowEvent, OnFinishHideEvent, OnStartShowEvent, OnStartHideEvent;

    void Wake() override;
    virtual void ShowPanel();
    virtual void HidePanel();
    virtual void Show() { ShowPanel(); }
    virtual void Hide() { HidePanel(); }
    virtual void ShowPanel(std::function<void()> onFinish);
    virtual void HidePanel(std::function<void()> onFinish);

    void OnFinishShow();
    void OnFinishHide();
};
