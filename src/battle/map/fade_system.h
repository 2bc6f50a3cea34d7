#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class Group;

enum class AfterFade { Tell, DoNothing };

// A black cover that hides the battlefield while it is rebuilt.
class FadeSystem : public Component {
public:
    Ref<Group> canvasGroup;

    Event<> OnFadeInCompleted;
    Event<> OnFadeOutCompleted;

    // Covers the battlefield within `duration` seconds.
    void FadeIn(float duration, AfterFade after);
    // Uncovers the battlefield within `duration` seconds.
    void FadeOut(float duration);
};

FadeSystem& BuildFade();
