#pragma once

#include "engine/interface/build.h"
#include "engine/objects/event.h"

class EnemyUnitModelSO;

// His title on a banner, and he himself; a swarm sends some of its own.
std::string NameOfBoss(const EnemyUnitModelSO& boss);
void AddBossPicture(Object& place, const EnemyUnitModelSO& boss);

// The banner that crosses the fight before the boss comes.
class BossTransitionUI : public Component {
public:
    float enterTime = 0.55f;
    float waitTime = 1.5f;
    float exitTime = 0.65f;

    Event<> OnBossTransitionFinished;

    void Wake() override;

    void SetUpBossTransition() { StartRoutine(BossTransition()); }
    // The fight is lost before the boss has come.
    void CancelBossTransition();

private:
    Object& BuildPanel(const std::string& name, const std::string& picture);
    Routine BossTransition();
    void ShowBoss(Object& panel, const EnemyUnitModelSO& boss);

    Group* darkness = nullptr;
    Object* bossPanel = nullptr;     // for bosses that walk
    Object* blockerPanel = nullptr;  // for those that stand in the way
};
