#pragma once

#include <vector>

#include "battle/units/battle_unit_controller.h"
#include "records/battle/campaign.h"

class AllyController;
class CompanionSlotSO;
class PlayerVFXManager;

// Gives the battle access to the player: his soldier, his records, and the lines on the ground that enemies
// are counted by.
class PlayerBattleManager : public Component {
public:
    Ref<AllyController> player;
    Ref<PlayerVFXManager> playerVFXManager;
    std::vector<CompanionSlotSO*> companionSlots;
    std::vector<Ref<Object>> companionPositions;  // one for each of these slots

    // Three lines on the ground. The soldier can shoot enemies left of the first, and strike enemies left of
    // the second with his cane. With a gun, he does not move on while an enemy is left of the third.
    Ref<Object> defaultAttackPosition, meleeAttackPosition, defaultAimPosition;

    Event<> OnPlayerDataLoaded;
    Event<> OnPlayerAttack;

    void Start() override;

    // Shows the current character, and restarts the minute until his next veteran point.
    void SetCharacterAvatar();
    // Gets the soldier up again, with full health.
    void ResetPlayer();
    // Called when a fight is lost or a dungeon is over: the enemies within reach can no longer be hurt.
    void MakeEnemiesInvincibles();
    void PlayerLevelUpEffects();

    // Returns the player's record of this statistic, or null.
    static std::shared_ptr<StatisticInstance> GetStatistic(const StatisticSO* statistic);

    // Returns the soldier of the current battle, or null.
    static AllyController* GetSoldier();
    // Returns the player's place in the campaign, or null.
    static GlobalLevelProgression* GetPosition();

private:
    Routine BeginBattle();
    Routine AddVeteranPoints();
    void RunOn();
    void StandStill();

    RoutineHandle veteranPointsAdder;
};

// Builds the soldier, his effects, and the lines on the ground.
void BuildPlayerBattle();
