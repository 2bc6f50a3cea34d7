#pragma once

#include <optional>

#include "modes/worldboss/world_boss_air_attack.h"
#include "modes/worldboss/world_boss_character_platform.h"
#include "modes/worldboss/world_boss_enemy.h"
#include "records/player/resources.h"

class CameraRig;

// One try against the world boss: the party is chosen, a ticket is paid, and the fight lasts until the last
// hero has fallen. It has one result and one payment.
class WorldBossManager : public Component {
public:
    enum class Stage { Choosing, Fighting, Paying, Paid };
    static constexpr int refillsPerTrophy = 4;

    WorldBossParty party;
    Ref<WorldBossEnemy> boss;
    Ref<WorldBossAirAttack> airAttack;
    std::optional<ResourceAmount> prize;  // none: the server named none

    Event<> OnStageChanged;

    static int CountTickets();
    static int CountTrophies(int timesDefeated) { return timesDefeated / refillsPerTrophy + 1; }

    Stage GetStage() const { return stage; }

    void Wake() override;
    void Start() override;

    // Each does nothing where it is not its turn.
    void StartFight();
    void CallAirAttack();
    // A ticket that is spent stays spent. What a fight has won is paid and shown first.
    void Exit();

private:
    void BuildField();
    void SetStage(Stage next);
    Routine StartWorldBossSequence();
    void BreakOff();
    Routine GetRewards();

    Stage stage = Stage::Choosing;
    bool isExitWanted = false;
    std::vector<WorldBossCharacterPlatform*> platforms;
    CameraRig* camera = nullptr;
};

// The field, the manager and its two screens.
void BuildWorldBoss();
