#pragma once

#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"

// A button with a lock and a badge that counts something. What a screen leaves out is skipped.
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
    void SetupNotification(int number);  // also shows a 0
    void HideNotification();

    // Lays `origin` over `target`, which may stand in the world.
    static void CopyRectTransformInto(Object& origin, const Object& target, bool isScreenSpace);
};
