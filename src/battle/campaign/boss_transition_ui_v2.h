#pragma once

#include "engine/interface/build.h"
#include "engine/objects/event.h"

// Introduces a great boss: the fight goes dark, and the soldier and the boss rise behind a band with the
// boss's title. It ends with the same events as the sliding banner.
class BossTransitionUIV2 : public Component {
public:
    float tarselTimeScale = 1;  // how long a second of the fight takes: less at double speed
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
