#pragma once

#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"

// A button with a lock and a badge that counts something. Parts that a screen does not set are skipped.
class ISimpleButton : public Component {
public:
    Button* button = nullptr;
    Event<> OnButtonClickedEvent;
    Label* notificationText = nullptr;
    Object* notificationContainer = nullptr;
    Image* buttonImage = nullptr;

    void Wake() override;
    void RaiseButtonClickedEvent();
    virtual void OnButtonClicked() {}

    void SetLocked();
    void SetUnlocked();
    void SetupSprite(const std::string& sprite);
    void SetupNotification(int number);  // shows even a 0
    void HideNotification();

    // Moves `origin` over `target`, which may be in the world.
    static void CopyRectTransformInto(Object& origin, const Object& target, bool isScreenSpace);
};
