#include "widgets/unused/simple_button.h"

#include "engine/drawing/camera.h"

void ISimpleButton::Wake() {
    if (button) button->OnClick.Add(*this, &ISimpleButton::RaiseButtonClickedEvent);
}

void ISimpleButton::RaiseButtonClickedEvent() {
    OnButtonClickedEvent.Raise();
    OnButtonClicked();
}

void ISimpleButton::SetLocked() {
    if (button) button->interactable = false;
}

void ISimpleButton::SetUnlocked() {
    if (button) button->interactable = true;
}

void ISimpleButton::SetupSprite(const std::string& sprite) {
    if (buttonImage) buttonImage->picture = sprite;
}

void ISimpleButton::SetupNotification(int number) {
    if (notificationText) notificationText->text = std::to_string(number);
    if (notificationContainer) notificationContainer->SetActive(true);
}

void ISimpleButton::HideNotification() {
    if (notificationContainer) notificationContainer->SetActive(false);
}

void ISimpleButton::CopyRectTransformInto(Object& origin, const Object& target, bool isScreenSpace) {
    Box* box = origin.Get<Box>();
    if (const Box* goal = target.Get<Box>()) box->SetPlace(Center(goal->size.x, goal->size.y));
    const Vec3 position = target.GetWorldPosition();
    origin.SetWorldPosition(isScreenSpace ? FindOnScreen(position) : position);
    origin.scale = target.scale;
}
