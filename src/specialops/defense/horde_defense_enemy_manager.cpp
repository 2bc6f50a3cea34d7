#include "specialops/defense/horde_defense_enemy_manager.h"

#include <algorithm>

#include "engine/random.h"
#include "framework/game_speed.h"
#include "specialops/defense/enemy_unit_horde_defense.h"
#include "specialops/defense/human_controller.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"

namespace {

constexpr float waveDelaySeconds = 1;
constexpr float spawnScatter = 4;  // world units

}  // namespace

void HordeDefenseEnemyManager::SpawnHordeEnemies(int wave) {
    StopHordeEnemies();
    StartRoutine(SpawnEnemiesSequence(wave));
}

Routine HordeDefenseEnemyManager::SpawnEnemiesSequence(int wave) {
    const InteractiveZoneSO& zone = GetChosenZone();
    isWaveFinishedSpawning = false;
    co_await Seconds(waveDelaySeconds);

    int missing = GetChosenLevel().totalEnemiesPerWave[wave - 1];
    const bool isBossWave = wave == wavesOfLevel;
    enemiesWaveToKill += missing + (isBossWave ? 1 : 0);
    const BaseSpawnerReacher bossWay = RandomItem(ListSpawners());
    const auto chooseWay = [&] { return isBossWave ? bossWay : RandomItem(ListSpawners()); };
    if (isBossWave) {
        AnnounceBoss("icons/boss");
        Spawn(*RandomItem(zone.HordeDefenseEnemyBossModelList), bossWay.spawnPosition, bossWay.reachPosition,
              CalculateLife(wave), Rank::Boss);
    }

    Rhythm pauses;
    while (missing > 0) {
        const BaseSpawnerReacher humanWay = chooseWay();
        GetRun().GetHumans().SpawnHuman(humanWay.spawnPosition, [&](Object& object) {
            object.Add<HumanController>(humanWay.reachPosition);
        });
        int batch =
            zone.baseEnemiesPerWave + RandomInt(zone.minExtraEnemiesPerWave, zone.maxExtraEnemiesPerWave);
        for (; batch > 0 && missing > 0; --batch, --missing) {
            const Vec2 place = Scatter(chooseWay().spawnPosition, spawnScatter);
            Spawn(*zone.GiveRandomPonderedEnemyModel(), place, FindPlaceAtWalls(place), CalculateLife(wave),
                  Rank::Ordinary);
            Create(Prefab("horde_dust"), OnGround(place));
            co_await pauses.Next(DrawPause());
        }
        co_await pauses.Next(zone.timeBetweenSpawns);
    }
    isWaveFinishedSpawning = true;
    CheckWave();
}

void HordeDefenseEnemyManager::Spawn(EnemyUnitModelSO& model, Vec2 place, Vec2 reachPosition, IdleNumber life,
                                     Rank rank) {
    CreateZombie(model, place, life, rank).As<EnemyUnitHordeDefense>()->targetAttackPosition = reachPosition;
}

void HordeDefenseEnemyManager::SpawnTransformedEnemy(const HumanUnitSO& /*human*/, Vec2 place) {
    const auto way = std::ranges::min_element(ListSpawners(), {}, [place](const BaseSpawnerReacher& way) {
        return Distance(way.reachPosition, place);
    });
    Spawn(*GetChosenZone().GiveRandomPonderedEnemyModel(), place, way->reachPosition,
          CalculateTransformedLife(GetRun().GetWave()), Rank::Ordinary);
    ++enemiesWaveToKill;
}

void HordeDefenseEnemyManager::ZombieDeath(HordeEnemyUnit& /*zombie*/) {
    --enemiesWaveToKill;
    CheckWave();
}
