#pragma once

#include "engine/interface/build.h"

class BattleUnitController;
class EnemyUnitModelSO;

// The face, name and life of a boss who is the only enemy in a fight.
class BossPlate : public Component {
public:
    static constexpr float height = 184;

    Ref<BattleUnitController> boss;  // null: the bar stays as it is

    void Build(const EnemyUnitModelSO& model, const std::string& name);
    void Update() override;

    // Call this when a boss's life has run out and been refilled: flashes the bar, and shows a hit effect on
    // the boss.
    void ShowRefill();

private:
    class LifeBar;

    LifeBar* life = nullptr;
    Label* lifeText = nullptr;
    Box* healthBarWhiteOverlay = nullptr;
};

BossPlate& AddBossPlate(Parent parent, const Place& place, const EnemyUnitModelSO& model,
                        const std::string& name);
