#include "specialops/survival/horde_survival_enemy_manager.h"

#include <algorithm>
#include <array>

#include "engine/interface/theme.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "records/specialops/field_scenery.h"
#include "records/specialops/survivors.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/special_ops_settings.h"
#include "specialops/survival/horde_survival_manager.h"
#include "specialops/survival/horde_survival_pickable_gem.h"
#include "specialops/survival/human_survival_controller.h"
#include "widgets/sounds.h"

namespace {

constexpr float waveDelaySeconds = 1;
constexpr float spawnScatter = 4, gemScatter = 1;  // world units
constexpr int gemsOfZombie = 2;

const Sound hordeSound("horde_alarm");

bool HasLeader(int wave) { return wave > 0 && wave % 2 == 0; }

// Draws two different points far from the soldier. If the map does not have two, takes the farthest ones.
std::array<Vec2, 2> DrawFarPoints() {
    const Vec2 soldier = PlaceOf(*GetRun().startingCharacter);
    const auto distance = [soldier](Vec2 point) { return Distance(point, soldier); };
    std::vector<Vec2> points = GetChosenLevel().SurvivalMapPrefab->enemySpawnList;
    std::ranges::sort(points, std::greater(), distance);
    while (points.size() > 2 && distance(points.back()) < HordeSurvivalManager::SpawnSafeDistanceThreshold) {
        points.pop_back();
    }
    const auto first = points.begin() + RandomInt(0, static_cast<int>(points.size()));
    std::iter_swap(first, points.end() - 1);
    const Vec2 drawn = points.back();
    points.pop_back();
    return {drawn, RandomItem(points)};
}

void Announce(int wave) {
    PlayOneShotHigh(hordeSound);
    if (HasLeader(wave)) return GetRun().OnAnnounced.Raise({"ELITE INCOMING!", "icons/boss", theme::special});
    GetRun().OnAnnounced.Raise({"HORDE INCOMING!", "icons/skull", theme::rare});
}

}  // namespace

// --- Zombies appear ---

Routine HordeSurvivalEnemyManager::PassiveEnemiesSpawn() {
    const HordeManager& run = GetRun();
    while (run.GetWave() < wavesOfLevel) {
        SpawnOrdinary(DrawFarPoints().front(), 0);
        co_await Seconds(passiveSpawnTime);
        co_await Until([&run] { return run.AreTimersRunning(); });
    }
}

// The wave keeps arriving while cards are shown. Zombies that appear then stand still until the game goes on.
Routine HordeSurvivalEnemyManager::SpawnEnemiesSequence(int wave) {
    const InteractiveLevelSO& level = GetChosenLevel();
    isWaveFinishedSpawning = false;
    const int total = wave == 0 ? level.totalEnemiesFirstSpawn : level.totalEnemiesPerWave[wave - 1];
    co_await Seconds(waveDelaySeconds);
    if (wave > 0) wave == wavesOfLevel ? AnnounceBoss("icons/crown") : Announce(wave);

    const std::array<Vec2, 2> points = DrawFarPoints();
    if (HasLeader(wave)) SpawnLeader(points[0], wave);
    Rhythm pauses;
    for (int spawned = HasLeader(wave) ? 1 : 0; spawned < total; ++spawned) {
        GetRun().GetHumans().SpawnHuman(RandomItem(level.SurvivalMapPrefab->civilianSpawnList),
                                        [](Object& object) { object.Add<HumanSurvivalController>(); });
        SpawnOrdinary(points[spawned % 2], HasLeader(wave) ? 0 : wave);
        co_await pauses.Next(DrawPause());
    }
    isWaveFinishedSpawning = true;
    CheckWave();
}

void HordeSurvivalEnemyManager::SpawnOrdinary(Vec2 point, int tableOfWave) {
    if (static_cast<int>(HordeDefenseEnemiesList.size()) >= maxConcurrentEnemies) return;
    const InteractiveLevelSO& level = GetChosenLevel();
    EnemyUnitModelSO* model = level.customSpawns ? level.GiveCustomPonderedEnemySurvivalModel(tableOfWave)
                                                 : GetChosenZone().GiveRandomPonderedEnemySurvivalModel();
    const Vec2 place = GetSurvival().GetGround().FindFreePlace(Scatter(point, spawnScatter));
    CreateZombie(*model, place, CalculateLife(GetRun().GetWave()), Rank::Ordinary);
    Create(Prefab("horde_dust"), OnGround(place));
}

// An elite or boss appears no matter how many zombies there are.
void HordeSurvivalEnemyManager::SpawnLeader(Vec2 point, int wave) {
    const InteractiveLevelSO& level = GetChosenLevel();
    const auto& models = !level.customSpawns ? GetChosenZone().SurvivalHordeDefenseEnemyBossModelList
                         : wave == 2         ? level.firstEliteEnemyModels
                         : wave == 4         ? level.secondEliteEnemyModels
                                             : level.bossEnemyModels;
    HordeEnemyUnit& leader = CreateZombie(*RandomItem(models), point, CalculateLife(wave), Rank::Boss);
    if (wave == wavesOfLevel) {
        finalBoss = leader;
        leader.Crown();
    } else {
        elites.push_back(leader);
    }
}

void HordeSurvivalEnemyManager::BringMissingBoss() {
    if (GetRun().GetWave() == wavesOfLevel && !finalBoss) SpawnHordeEnemies(wavesOfLevel);
}

void HordeSurvivalEnemyManager::SpawnTransformedEnemy(const HumanUnitSO& human, Vec2 place) {
    CreateZombie(*human.EnemyModelToTransform, place, CalculateTransformedLife(GetRun().GetWave()),
                 Rank::Ordinary);
}

// --- Fighting and dying ---

void HordeSurvivalEnemyManager::SetTargetedEnemies(const std::vector<HordeCharacterUnit*>& shooters) const {
    for (const auto& entry : HordeDefenseEnemiesList) {
        HordeEnemyUnit* zombie = entry.Get();
        zombie->SetTargeted(std::ranges::any_of(
            shooters, [zombie](const auto* shooter) { return shooter->EnemyTarget == zombie; }));
    }
}

void HordeSurvivalEnemyManager::ZombieDeath(HordeEnemyUnit& zombie) {
    ++enemiesKilled;
    const Vec2 place = PlaceOf(zombie);
    for (int i = 0; i < gemsOfZombie; ++i) DropGem(place, Scatter(place, gemScatter));
    if (finalBoss == &zombie) GetSurvival().OnFinalBossKill();
    if (std::erase(elites, Ref(zombie))) GetSurvival().OnEliteKill();
    CheckWave();
}
