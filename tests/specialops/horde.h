#pragma once

#include <functional>

#include "engine/objects/create_manager.h"
#include "main_mode.h"
#include "platform/preferences.h"
#include "records/shared.h"
#include "records/specialops/survivors.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_human_manager.h"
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
    // Enters a level and waits until the opening is over. No zombie appears by itself.
    static HordeManager& EnterEmptyField(int zone, int level) {
        HordeManager& run = Enter(zone, level);
        HoldFire();
        run.GetHumans().maxHumanSpawns = 0;
        PlayOn(1.2);
        run.GetEnemies().StopHordeEnemies();
        run.GetEnemies().CollapseAll();
        return run;
    }
    // Adds a zombie, as if a survivor had turned into it at this place.
    static HordeEnemyUnit& Bring(const char* model, Vec2 place) {
        HumanUnitSO human;
        human.EnemyModelToTransform = FindAsset<EnemyUnitModelSO>(model);
        GetChosenZone().EnemyProbablityData = {{human.EnemyModelToTransform, 1}};
        GetRun().GetEnemies().SpawnTransformedEnemy(human, place);
        return *GetRun().GetEnemies().ListZombies().back();
    }
    // Calls `ask`. If that would show a video, its reward is paid immediately instead.
    static void WithoutVideos(const std::function<void()>& ask) {
        if (!Singleton<AdsManager>::get()) CreateManager<AdsManager>("Videos");
        preferences::SetInt("NoAds", 1);
        ask();
        PlayOn(0.5);
        preferences::Delete("NoAds");
    }
    static void TakeAnyCard() {
        DecisionManager& decisions = GetRun().GetDecisions();
        for (int i = 0; i < std::ssize(decisions.deal.cards); ++i) {
            if (!decisions.deal.cards[i].isAd) decisions.TakeDecision(i);
        }
    }
};
