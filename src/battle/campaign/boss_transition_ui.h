#pragma once

#include "engine/interface/build.h"
#include "engine/objects/event.h"

class EnemyUnitModelSO;

// The boss's title for a banner, and his picture. A swarm is shown as three of its zombies.
std::string NameOfBoss(const EnemyUnitModelSO& boss);
void AddBossPicture(Object& place, const EnemyUnitModelSO& boss);

// The banner that slides over the fight before a boss appears.
class BossTransitionUI : public Component {
public:
    float enterTime = 0.55f;
    float waitTime = 1.5f;
    float exitTime = 0.65f;

    Event<> OnBossTransitionFinished;

    void Wake() override;

    void SetUpBossTransition() { StartRoutine(BossTransition()); }
    // Call this if the fight is lost before the boss has appeared.
    void CancelBossTransition();

private:
    Object& BuildPanel(const std::string& name, const std::string& picture);
    Routine BossTransition();
    void ShowBoss(Object& panel, const EnemyUnitModelSO& boss);

    Group* darkness = nullptr;
    Object* bossPanel = nullptr;     // shows bosses that walk
    Object* blockerPanel = nullptr;  // shows blockades
};
