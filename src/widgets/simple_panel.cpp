#include "widgets/simple_panel.h"

#include "widgets/black_courtain_manager.h"

void ISimplePanel::Wake() {
    if (!_uiView) return;
    _uiView->OnVisible.Add(*this, &ISimplePanel::OnFinishShow);
    _uiView->OnHidden.Add(*this, &ISimplePanel::OnFinishHide);
}

void ISimplePanel::ShowPanel() {
    if (_uiView) _uiView->Show();
    if (auto* curtain = Singleton<BlackCourtainManager>::get()) curtain->ShowObliviousObscuredBackground();
    OnStartShowEvent.Raise();
}

void ISimplePanel::HidePanel() {
    if (_uiView) _uiView->Hide();
    OnStartHideEvent.Raise();
}

void ISimplePanel::ShowPanel(std::function<void()> onFinish) {
    CurrentOnFinishShowCallback = std::move(onFinish);
    ShowPanel();
}

void ISimplePanel::HidePanel(std::function<void()> onFinish) {
    CurrentOnFinishHideCallback = std::move(onFinish);
    HidePanel();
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
}
