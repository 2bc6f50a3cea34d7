#include "specialops/run/horde_enemy_manager.h"

#include <algorithm>

#include "engine/interface/theme.h"
#include "engine/random.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"
#include "widgets/sounds.h"

namespace {

constexpr float shortestPause = 0.1f, longestPause = 0.2f;  // seconds

const Sound bossTransitionSound("boss_banner"), bossMusic("music_boss");

IdleNumber GetLevelLife() {
    return GetChosenZone().baseHealthEnemies * GetChosenLevel().multiplierHealthEnemiesLevel;
}

}  // namespace

void HordeEnemyManager::Wake() { ShotsParent = Create("Shots", &GetObject()); }

std::vector<HordeEnemyUnit*> HordeEnemyManager::ListZombies() const {
    std::vector<HordeEnemyUnit*> zombies;
    for (const auto& zombie : HordeDefenseEnemiesList) zombies.push_back(zombie.Get());
    return zombies;
}

HordeEnemyUnit* HordeEnemyManager::FindNearest(Vec2 place, float range) const {
    HordeEnemyUnit* nearest = nullptr;
    for (const auto& zombie : HordeDefenseEnemiesList) {
        const float distance = Distance(place, zombie->GetObject().position.Flat());
        if (distance >= range) continue;
        nearest = zombie.Get();
        range = distance;
    }
    return nearest;
}

// --- Zombies appear ---

IdleNumber HordeEnemyManager::CalculateLife(int wave) {
    IdleNumber life = GetLevelLife();
    for (int i = 0; i < std::max(wave, 1); ++i) life = life * GetChosenZone().multiplierHealthEnemiesPerWave;
    return life;
}

IdleNumber HordeEnemyManager::CalculateTransformedLife(int wave) {
    return GetLevelLife() * GetChosenZone().multiplierHealthEnemiesPerWave * Big(wave);
}

HordeEnemyUnit& HordeEnemyManager::CreateZombie(EnemyUnitModelSO& model, Vec2 place, IdleNumber life,
                                                Rank rank) {
    const InteractiveZoneSO& zone = GetChosenZone();
    const bool isSurvival = GetChosenLevel().isSurvival, isBoss = rank == Rank::Boss;
    const Prefab& body =
        isSurvival ? model.ModularHordeSurvivalUnitPrefab : model.ModularHordeDefenseUnitPrefab;
    HordeEnemyUnit& zombie = *Create(body, OnGround(place), &GetObject()).Get<HordeEnemyUnit>();
    zombie.SetEnemyHorde(model, isSurvival ? zone.SurvivalSkinProbabilityData : zone.skinProbabilityData,
                         isBoss ? life * Big(BossLifeMultiplier) : life,
                         isBoss ? BossSpeedMultiplier : EnemiesSpeedMultiplier);
    if (isBoss) {
        zombie.atk = Big(bossAttack);
        zombie.GetObject().scale = {model.bossExtraSizeValue, model.bossExtraSizeValue};
    }
    HordeDefenseEnemiesList.push_back(zombie);
    zombie.OnBattleUnitDead.Add(*this, [this, &zombie](BattleUnitController&) {
        std::erase(HordeDefenseEnemiesList, Ref(zombie));
        ZombieDeath(zombie);
    });
    return zombie;
}

void HordeEnemyManager::AnnounceBoss(const char* icon) {
    PlayOneShotHigh(bossTransitionSound);
    ChangeMusic(bossMusic);
    GetRun().OnAnnounced.Raise({"BOSS INCOMING!", icon, theme::danger});
}

float HordeEnemyManager::DrawPause() { return RandomFloat(shortestPause, longestPause); }

// --- The end of a wave ---

void HordeEnemyManager::CheckWave() {
    if (!HordeDefenseEnemiesList.empty() || !isWaveFinishedSpawning) return;
    OnWaveEnded.Raise();
    DestroyChildren(*ShotsParent);
}

void HordeEnemyManager::CollapseAll() {
    for (const auto& zombie : std::exchange(HordeDefenseEnemiesList, {})) zombie->DeathBehaviour();
}
