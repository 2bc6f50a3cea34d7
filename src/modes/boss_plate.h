#pragma once

#include "engine/interface/build.h"

class BattleUnitController;
class EnemyUnitModelSO;

// The face, the name and the life of a boss who has a fight to himself.
class BossPlate : public Component {
public:
    static constexpr float height = 184;

    Ref<BattleUnitController> boss;  // none: the bar stays as it is

    void Build(const EnemyUnitModelSO& model, const std::string& name);
    void Update() override;

    // His life was emptied and has come back: the bar flashes, and so does he.
    void ShowRefill();

private:
    class LifeBar;

    LifeBar* life = nullptr;
    Label* lifeText = nullptr;
    Box* healthBarWhiteOverlay = nullptr;
};

BossPlate& AddBossPlate(Parent parent, const Place& place, const EnemyUnitModelSO& model,
                        const std::string& name);
