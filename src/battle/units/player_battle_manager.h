#pragma once

#include <vector>

#include "battle/units/battle_unit_controller.h"
#include "records/battle/campaign.h"

class AllyController;
class CompanionSlotSO;
class PlayerVFXManager;

// The battle's way to the player: his soldier, his profile and the lines on the ground by which enemies
// count.
class PlayerBattleManager : public Component {
public:
    Ref<AllyController> player;
    Ref<PlayerVFXManager> playerVFXManager;
    std::vector<CompanionSlotSO*> companionSlots;
    std::vector<Ref<Object>> companionPositions;  // one for each of these slots

    // An enemy left of such a line can be shot, struck with the cane, or makes the soldier halt.
    Ref<Object> defaultAttackPosition, meleeAttackPosition, defaultAimPosition;

    Event<> OnPlayerDataLoaded;
    Event<> OnPlayerAttack;

    void Start() override;

    // Shows the current character; his next veteran point is a minute away again.
    void SetCharacterAvatar();
    // Up again, with full health.
    void ResetPlayer();
    // Nobody is hit any more: a defeat or the end of the time comes.
    void MakeEnemiesInvincibles();
    void PlayerLevelUpEffects();

    // The player's own record of this statistic, or none.
    static std::shared_ptr<StatisticInstance> GetStatistic(const StatisticSO* statistic);

    // The soldier of the running battle, or none.
    static AllyController* GetSoldier();
    // Where the player stands in the campaign, or none.
    static GlobalLevelProgression* GetPosition();

private:
    Routine BeginBattle();
    Routine AddVeteranPoints();
    void RunOn();
    void StandStill();

    RoutineHandle veteranPointsAdder;
};

// The soldier with his effects and his lines.
void BuildPlayerBattle();
