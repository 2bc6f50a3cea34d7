#pragma once

#include <optional>

#include "modes/worldboss/world_boss_air_attack.h"
#include "modes/worldboss/world_boss_character_platform.h"
#include "modes/worldboss/world_boss_enemy.h"
#include "records/player/resources.h"

class CameraRig;

// One try against the world boss: the player chooses a party and pays a ticket, and the fight lasts until the
// last hero is dead. It has at most one result and one payment.
class WorldBossManager : public Component {
public:
    enum class Stage { Choosing, Fighting, Paying, Paid };
    static constexpr int refillsPerTrophy = 4;

    WorldBossParty party;
    Ref<WorldBossEnemy> boss;
    Ref<WorldBossAirAttack> airAttack;
    std::optional<ResourceAmount> prize;  // empty if the server named none

    Event<> OnStageChanged;

    static int CountTickets();
    static int CountTrophies(int timesDefeated) { return timesDefeated / refillsPerTrophy + 1; }

    Stage GetStage() const { return stage; }

    void Wake() override;
    void Start() override;
    void Update() override;

    // These do nothing at the wrong stage.
    void StartFight();
    void CallAirAttack();
    // Leaves the mode. A ticket that is spent is not returned. The result of a finished fight is paid and
    // shown first.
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

// Builds the battlefield, the manager and its two screens.
void BuildWorldBoss();
