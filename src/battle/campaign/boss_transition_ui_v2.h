#pragma once

#include "engine/interface/build.h"
#include "engine/objects/event.h"

// The soldier against a great boss: all goes dark, and both rise behind a band with the boss's title. It ends
// like the sliding banner does.
class BossTransitionUIV2 : public Component {
public:
    float tarselTimeScale = 1;  // of this run: shorter at double speed
    float transitionSpeedMultiplier = 1;

    Event<> OnBossTransitionFinished;

    void Wake() override;

    void SetUpBossTransition();
    void EndBossTransition();
    void CancelBossTransition();

private:
    Routine BossTransition();
    void ShowRivals();

    Group* bossTransitionCanvasGroup = nullptr;
    Image* basePanel = nullptr;
    Image* bands[3] = {};
    Object* rivals = nullptr;
    Group* versusPanel = nullptr;
    Label* versusText = nullptr;
};
