#include "battle/spawn_manager.h"

#include <algorithm>
#include <limits>

#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_manager.h"
#include "battle/tracks_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "framework/game_speed.h"
#include "framework/variables_validation_manager.h"
#include "platform/services/attribution.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/resources.h"
#include "records/player/unlocking.h"
#include "startup/services/outside_services.h"
#include "widgets/sounds.h"

namespace {

// The road, in world units.
constexpr float laneHeights[] = {1.15f, 0.4f, -0.35f, -1.1f};
constexpr float closestNeighbours = 1.3f, farthestNeighbours = 2;
constexpr Vec3 bossPlace = {fightEdge + 1, -0.1f}, goldRushBossPlace = {fightEdge + 2, -0.5f};

// The grandmother starts with a cane, and a zombie carries her first gun. It comes in the wave after the one
// that the gun's lock names.
const NamedAsset<UnlockeableSlotSO> firstGunLock("gun_common_1");
const NamedAsset<EnemyUnitModelSO> gunCarrier("gun_carrier");
const Prefab firstGun("pistol");

const Sound coinSound("coin");

constexpr int bossIcons = 12, swarmIcons = 6;
// The zombie king and the prologue's boss start this many world units farther to the right.
constexpr float distanceOfGreatBosses = 6;

// Enemies whose x is smaller than the line's have crossed it. If there is no line, none have.
float FindX(const Ref<Object>& line) {
    return line ? line->GetWorldPosition().x : -std::numeric_limits<float>::infinity();
}

bool IsWalkingCaneActivated() {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    return soldier && soldier->WeaponBehaviourExecutor &&
           soldier->WeaponBehaviourExecutor->IsWalkingCaneActivated();
}

}  // namespace

void BuildSpawner() {
    Create("Spawner", nullptr, [](Object& object) {
        auto& spawner = object.Add<SpawnManager>();
        // The places are not children of the spawner, because `CleanTracks` destroys all its children.
        Create("Places", nullptr, [&](Object& places) { spawner.AddPlaces(places); });
    });
}

void SpawnManager::AddPlaces(Object& places) {
    places.Add<TracksManager>();
    for (const float height : laneHeights) {
        Object& lane = AddPoint(places, "Lane", {fightEdge, height});
        lane.Add<TrackController>().trackIndex = static_cast<int>(spawnTracks.size());
        spawnTracks.push_back(lane);
    }
    bossPosition = bossRushPosition = AddPoint(places, "Boss", bossPlace);
    goldRushBossPosition = AddPoint(places, "Gold-rush boss", goldRushBossPlace);
    // Throws without a target land where the next enemies can first be hit.
    noTargetPosition = enemiesCanBeAttackedPosition = AddPoint(places, "Hit line", {hittableLine});
    allyBulletsTransform = AddPoint(places, "Soldier's bullets", {});
    enemyBulletsTransform = AddPoint(places, "Enemies' bullets", {});
}

// Chooses random places for a wave: one behind another, and never two in a row on the same lane.
class SpawnManager::Lanes {
public:
    // With a `density` of 2, zombies are half as far apart.
    explicit Lanes(const SpawnManager& spawner, float density = 1) : spawner(spawner), density(density) {}

    Vec3 Next() {
        const float step = RandomFloat(closestNeighbours, farthestNeighbours) / density;
        int lane = RandomInt(0, static_cast<int>(spawner.spawnTracks.size()) - 1);
        if (lane >= previous) ++lane;
        previous = lane;
        const Vec3 place = spawner.spawnTracks[lane]->GetWorldPosition() + Vec3{offset, 0, 0};
        offset += step;
        return place;
    }

private:
    const SpawnManager& spawner;
    float density;
    int previous = 0;
    float offset = 0;
};

Event<Vec3, std::shared_ptr<ResourceAmount>, int>& SpawnManager::OnCommunicateResources() {
    static Event<Vec3, std::shared_ptr<ResourceAmount>, int> event;
    return event;
}

void SpawnManager::Wake() {
    if (auto* stopper = Singleton<TarselTimeStopper>::get()) {
        stopper->OnTimeStop.Add(*this, &SpawnManager::FreezeEnemies);
        stopper->OnTimeResume.Add(*this, &SpawnManager::ReleaseEnemies);
    }
}

// --- Waves ---

void SpawnManager::CallSpawnEnemies(const GlobalLevelProgression& position, float delay) {
    currentSpawnedEnemies.clear();
    StopAllRoutines();
    SetUpNewWave(position);
    StartRoutine(SpawnEnemies(position, delay));
}

void SpawnManager::SetUpNewWave(const GlobalLevelProgression& position) {
    const GlobalLevelDifficultySO& difficulty = *position.currentLevelDifficulty;
    // Draw a number even if the size is fixed: each wave must take exactly one from the seeded sequence.
    randomEnemiesAmount = GetRandomIntValue(difficulty.minEnemiesPerWave, difficulty.maxEnemiesPerWave);
    for (const auto* fixed : AllAssets<GlobalLevelDifficultyExlusiveEnemiesAmountSO>()) {
        if (fixed->difficulty == &difficulty && fixed->Round == position.currentRound) {
            randomEnemiesAmount = fixed->ExclusiveEnemiesAmountByStage[position.currentStage - 1];
        }
    }
    // An empty wave would never end.
    randomEnemiesAmount = std::max(randomEnemiesAmount, 1);
}

Routine SpawnManager::SpawnEnemies(const GlobalLevelProgression& position, float delay) {
    co_await Seconds(delay);
    Lanes lanes(*this);
    for (int i = 0; i < randomEnemiesAmount; ++i) {
        EnemyUnitModelSO& model = *position.GetRound().GiveRandomPonderedEnemyModel();
        EnemyController& enemy = CreateEnemy(model.ModularBattleUnitPrefab, lanes.Next());
        enemy.SetupEnemy(model, position, Big(randomEnemiesAmount));
        currentSpawnedEnemies.push_back(enemy);
        enemy.OnBattleUnitDead.Add(*this, &SpawnManager::RemoveWaveZombie);
    }
    if (IsWaveOfTheGun(position)) SpawnGunCarrier(position, lanes.Next());
}

void SpawnManager::RemoveWaveZombie(BattleUnitController& zombie) {
    RemoveEnemyBattleUnit(zombie);
    OnWaveZombieKilled.Raise();
}

bool SpawnManager::IsWaveOfTheGun(const GlobalLevelProgression& position) const {
    const GlobalLevelProgression& level = firstGunLock->UnlockingSpecification.Level;
    return position.currentLevelDifficulty == level.currentLevelDifficulty &&
           ComparePositions(position, level) == 0 && position.currentWave == level.currentWave + 1 &&
           IsWalkingCaneActivated();
}

void SpawnManager::SpawnGunCarrier(const GlobalLevelProgression& position, Vec3 place) {
    EnemyController& carrier = CreateEnemy(gunCarrier->ModularBattleUnitPrefab, place);
    carrier.SetupEnemy(*gunCarrier, position, Big(randomEnemiesAmount));
    carrier.HideHealthBar();
    currentSpawnedEnemies.push_back(carrier);
    carrier.OnBattleUnitDead.Add(*this, &SpawnManager::TakeGun);
}

// The soldier takes the gun in place of his cane.
void SpawnManager::TakeGun(BattleUnitController& carrier) {
    RemoveEnemyBattleUnit(carrier);
    PlayerBattleManager::GetSoldier()->TakeWeapon(firstGun);
    SendAttributionEvent("af_tutorial_completion", {{"af_success", "true"}});
    if (auto* social = Singleton<SocialSdkManager>::get()) social->SendCompletedTutorialEvent();
    OnFirstGunTaken.Raise();
}

// --- Bosses ---

void SpawnManager::CallSpawnBoss() {
    CleanTracks();
    randomEnemiesAmount = 1;
    const GlobalLevelProgression& position = *PlayerBattleManager::GetPosition();
    EnemyUnitModelSO& boss = position.GetBoss();
    if (boss.IsSwarm()) {
        SpawnSwarmBoss(boss, position);
    } else if (boss.IsBlockade) {
        SpawnBlockadeBoss(boss, position);
    } else {
        SpawnBoss(boss, position);
    }
}

void SpawnManager::SpawnBoss(EnemyUnitModelSO& boss, const GlobalLevelProgression& position) {
    EnemyController& enemy =
        CreateEnemy(boss.ModularBattleUnitPrefab, bossPosition->GetWorldPosition(), boss.bossExtraSizeValue);
    enemy.SetupEnemy(boss, position, {1, 0});
    Join(enemy);
    OnBossSpawned.Raise();
}

void SpawnManager::SpawnBlockadeBoss(EnemyUnitModelSO& boss, const GlobalLevelProgression& position) {
    EnemyController& enemy = CreateEnemy(boss.BlockadePrefab, bossPosition->GetWorldPosition());
    enemy.SetupBlockade(boss, position, boss.HPMinorMultiplier);
    Join(enemy);
    OnBossSpawned.Raise();
}

void SpawnManager::SpawnSwarmBoss(EnemyUnitModelSO& boss, const GlobalLevelProgression& position) {
    Lanes lanes(*this, 2);
    for (int i = 0; i < boss.zombieSpawnQuantity; ++i) {
        const Vec3 place = lanes.Next();
        EnemyUnitModelSO& unit = *RandomItem(boss.SwarmUnitSOList);
        EnemyController& enemy = CreateEnemy(unit.ModularBattleUnitPrefab, place);
        enemy.SetupSwarmEnemy(unit, position, boss.atkPowerMultiplier, boss.hpPowerMultiplier);
        Join(enemy);
    }
    OnBossSpawned.Raise();
}

void SpawnManager::CallSpawnZombieKing(EnemyUnitModelSO& boss) {
    CleanTracks();
    randomEnemiesAmount = 1;
    GlobalLevelProgression start;  // the king begins with the strength of the first stage, and gets stronger
    start.currentLevelDifficulty = GetPlayerData()->GetModel()->defaultDifficulty;
    const Vec3 place = bossPosition->GetWorldPosition() + Vec3{distanceOfGreatBosses, 0, 0};
    EnemyController& enemy = CreateEnemy(boss.ModularBattleUnitPrefab, place, boss.bossExtraSizeValue);
    enemy.SetupZombieKing(boss, start, {1, 0});
    currentSpawnedEnemies.push_back(enemy);
    OnBossSpawned.Raise();
}

void SpawnManager::CallSpawnBossRushBoss(EnemyUnitModelSO& boss, IdleNumber attack, IdleNumber health) {
    CleanTracks();
    randomEnemiesAmount = 1;
    EnemyController& enemy = CreateEnemy(boss.ModularBattleUnitPrefab, bossRushPosition->GetWorldPosition(),
                                         boss.bossExtraSizeValue);
    enemy.SetupBossRushBoss(boss, attack, health);
    currentSpawnedEnemies.push_back(enemy);
    enemy.OnBattleUnitDead.Add(*this, &SpawnManager::RemoveDungeonBoss);
    OnBossSpawned.Raise();
}

EnemyController& SpawnManager::CallSpawnGoldRushBoss(EnemyUnitModelSO& boss, IdleNumber health) {
    CleanTracks();
    randomEnemiesAmount = 1;
    EnemyController& enemy =
        CreateEnemy(boss.ModularBattleUnitPrefab, goldRushBossPosition->GetWorldPosition());
    enemy.GetObject().SetParent(&GetObject());  // he runs by himself, so the ground must not carry him
    enemy.SetupGoldRushBoss(boss, health);
    currentSpawnedEnemies.push_back(enemy);
    enemy.OnBattleUnitDead.Add(*this, &SpawnManager::RemoveDungeonBoss);
    OnBossSpawned.Raise();
    return enemy;
}

void SpawnManager::CallSpawnPrologueEnemies(GlobalLevelDifficultySO& difficulty,
                                            const std::vector<EnemyUnitModelSO*>& enemies, int amount,
                                            bool isBoss) {
    CleanTracks();
    Lanes lanes(*this);
    for (int i = 0; i < amount; ++i) {
        const Vec3 place = lanes.Next();
        EnemyUnitModelSO& model = *enemies[isBoss ? i : RandomInt(0, static_cast<int>(enemies.size()))];
        EnemyController& enemy =
            CreateEnemy(model.ModularBattleUnitPrefab, place, isBoss ? model.bossExtraSizeValue : 1);
        enemy.SetupPrologueEnemy(model, difficulty, isBoss ? 2 : 0, Big(amount), FinalBoss::No);
        Join(enemy);
    }
}

void SpawnManager::CallSpawnPrologueBoss(GlobalLevelDifficultySO& difficulty, EnemyUnitModelSO& boss) {
    StopAllRoutines();  // the wave before the boss stays on the field
    const Vec3 place = bossPosition->GetWorldPosition() + Vec3{distanceOfGreatBosses, 0, 0};
    EnemyController& enemy = CreateEnemy(boss.ModularBattleUnitPrefab, place);
    enemy.SetupPrologueEnemy(boss, difficulty, 1, {1, 0}, FinalBoss::Yes);
    Join(enemy);
}

// Creates an enemy out of sight, who scrolls with the ground.
EnemyController& SpawnManager::CreateEnemy(const Prefab& prefab, Vec3 place, float size) {
    place.x += FindExtraSight();
    Object& object = Create(prefab, place, &GetObject());
    object.scale = {size, size};
    ScrollWithGround(object);
    EnemyController* enemy = object.Get<EnemyController>();
    return enemy ? *enemy : object.Add<EnemyController>();
}

void SpawnManager::Join(EnemyController& enemy) {
    currentSpawnedEnemies.push_back(enemy);
    enemy.OnBattleUnitDead.Add(*this, &SpawnManager::RemoveEnemyBattleUnit);
}

// --- Kills ---

void SpawnManager::RemoveEnemyBattleUnit(BattleUnitController& unit) {
    Forget(unit);
    bool isBoss = false;
    if (auto* enemy = dynamic_cast<EnemyController*>(&unit)) {
        enemy->OnBattleUnitDead.Clear();
        const std::shared_ptr<ResourceAmount> drop = enemy->droppedResourceInstance;
        PayDrop(drop);
        // The last zombie of a swarm counts as its boss.
        isBoss = enemy->isSwarmEnemy ? currentSpawnedEnemies.empty() : enemy->enemyModelSO->IsBoss;
        const int icons =
            enemy->isSwarmEnemy ? (isBoss ? swarmIcons : 1) : (isBoss ? bossIcons : RandomInt(2, 4));
        Vec3 place = enemy->GetObject().GetWorldPosition();
        if (enemy->enemyModelSO->IsBlockade) place.y = bossPlace.y;  // its object is far below the street
        OnCommunicateResources().Raise(place, drop, icons);
    }
    OnDefeatedEnemy.Raise(isBoss);
    DefeatedWaveCheck();
}

void SpawnManager::RemoveDungeonBoss(BattleUnitController& unit) {
    Forget(unit);
    OnDungeonBossDefeated.Raise();
}

void SpawnManager::Forget(const BattleUnitController& unit) {
    crowd.Leave(unit.GetObject());
    std::erase_if(currentSpawnedEnemies,
                  [&](const Ref<BattleUnitController>& enemy) { return !enemy || enemy == &unit; });
}

void SpawnManager::PayDrop(const std::shared_ptr<ResourceAmount>& drop) {
    auto* wallet = Singleton<ResourcesManager>::get();
    if (!wallet || !drop) return;
    switch (drop->GetModel()->resourceType) {
        case ResourceDataType::isInteger:
            wallet->AddResource(drop->GetModel(), drop->amountInteger);
            break;
        case ResourceDataType::isIdleNumber:
            wallet->AddResource(drop->GetModel(), drop->amountIdleNumber);
            // The spawner's own routines end with the wave.
            wallet->StartRoutine(RingCoins(PlayOneShotLow, coinSound));
            break;
    }
}

void SpawnManager::DefeatedWaveCheck() {
    if (currentSpawnedEnemies.empty()) OnDefeatedWave.Raise();
}

void SpawnManager::CleanTracks() {
    StopAllRoutines();
    for (const Ref<BattleUnitController>& enemy : currentSpawnedEnemies) {
        if (!enemy) continue;
        enemy->OnBattleUnitDead.Clear();
        Destroy(enemy->GetObject());
    }
    currentSpawnedEnemies.clear();
    DestroyChildren(GetObject());
}

// --- Targets ---

std::vector<Ref<BattleUnitController>> SpawnManager::CurrentSpawnedEnemies() const {
    const float line = FindX(enemiesCanBeAttackedPosition);
    std::vector<Ref<BattleUnitController>> enemies = currentSpawnedEnemies;
    std::erase_if(enemies, [line](const Ref<BattleUnitController>& enemy) {
        return !enemy || enemy->GetObject().GetWorldPosition().x >= line;
    });
    return enemies;
}

BattleUnitController* SpawnManager::GiveFirstAvailableEnemyToAttack(Vec3 position) const {
    const auto* player = Singleton<PlayerBattleManager>::get();
    if (!player) return nullptr;
    BattleUnitController* nearest = nullptr;
    float nearestDistance = std::numeric_limits<float>::infinity();
    const float line = FindX(player->defaultAttackPosition);
    for (const Ref<BattleUnitController>& enemy : currentSpawnedEnemies) {
        if (!enemy || enemy->isInvincible) continue;
        const Vec3 place = enemy->GetObject().GetWorldPosition();
        const float distance = (place - position).Length();
        if (place.x >= line || distance >= nearestDistance) continue;
        nearest = enemy.Get();
        nearestDistance = distance;
    }
    return nearest;
}

int SpawnManager::GiveAvailableEnemiesCountToAttack() const {
    const auto* player = Singleton<PlayerBattleManager>::get();
    if (!player) return 0;
    return CountBehind(IsWalkingCaneActivated() ? player->meleeAttackPosition
                                                : player->defaultAttackPosition);
}

int SpawnManager::GiveAvailableEnemiesCountToStopMap() const {
    const auto* player = Singleton<PlayerBattleManager>::get();
    if (!player) return 0;
    return CountBehind(IsWalkingCaneActivated() ? player->meleeAttackPosition : player->defaultAimPosition);
}

int SpawnManager::CountBehind(const Ref<Object>& line) const {
    const float x = FindX(line);
    return static_cast<int>(std::ranges::count_if(currentSpawnedEnemies, [x](const auto& enemy) {
        return enemy && !enemy->isInvincible && enemy->GetObject().GetWorldPosition().x < x;
    }));
}

// --- Game motion ---

void SpawnManager::FreezeEnemies() {
    for (const Ref<BattleUnitController>& unit : currentSpawnedEnemies) {
        if (auto* enemy = dynamic_cast<EnemyController*>(unit.Get())) {
            enemy->StopEnemy();
            enemy->isInvincible = true;
        }
    }
}

void SpawnManager::ReleaseEnemies() {
    for (const Ref<BattleUnitController>& unit : currentSpawnedEnemies) {
        if (auto* enemy = dynamic_cast<EnemyController*>(unit.Get())) {
            enemy->ResumeEnemy();
            enemy->isInvincible = false;
        }
    }
}
