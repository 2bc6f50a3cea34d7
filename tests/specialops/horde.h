#pragma once

#include "main_mode.h"
#include "records/shared.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"

// A new player in a run of Special Ops.
struct HordeTest : MainModeTest {
    using State = HordeManager::State;

    static HordeManager& Enter(int zone, int level) {
        auto& data = Shared<HordeDefenseDataSO>();
        data.InteractiveZoneModel = GetSpecialOps().map->mapZones[zone - 1];
        data.InteractiveLevelModel = data.InteractiveZoneModel->zoneLevels[level - 1];
        UnloadEverything();
        Create("Totals", nullptr, [](Object& object) { object.Add<OwnedEffectsManager>(); });
        LoadScene(GetChosenLevel().isSurvival ? "HordeSurvival" : "HordeDefense");
        PlayOn(0.1);
        return GetRun();
    }

    static void HoldFire() { GetRun().startingCharacter->rangeAttack = 0; }
    static void Kill(HordeEnemyUnit& zombie) { zombie.TakeDamage(zombie.healthInstance.CurrentValue, false); }
    static void TakeAnyCard() {
        DecisionManager& decisions = GetRun().GetDecisions();
        for (int i = 0; i < std::ssize(decisions.deal.cards); ++i) {
            if (!decisions.deal.cards[i].isAd) decisions.TakeDecision(i);
        }
    }
};
