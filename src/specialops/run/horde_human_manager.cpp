#include "specialops/run/horde_human_manager.h"

#include "engine/random.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"

void HordeHumanManager::SpawnHuman(Vec2 place, const Template& furnish) {
    if (waitingHuman || spawnedHumans >= maxHumanSpawns) return;
    if (RandomFloat(0, 1) >= HumanSpawnRate * GetChosenZone().humanSpawnerMultiplier) return;
    ++spawnedHumans;
    waitingHuman = Create(furnish, OnGround(place), &GetObject()).Get<HordeHuman>();
    waitingHuman->OnHumanSaved.Add(*this, [this] {
        ++humansSaved;
        waitingHuman = nullptr;
    });
    waitingHuman->OnHumanTransformed.Add(*this, [this] {
        GetRun().GetEnemies().SpawnTransformedEnemy(*waitingHuman->humanUnit, PlaceOf(*waitingHuman));
    });
}
