#include "specialops/survival/horde_survival_manager.h"

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "engine/clock.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "records/specialops/field_scenery.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/run/horde_level_rewards_manager.h"
#include "specialops/special_ops_settings.h"
#include "specialops/survival/horde_survival_enemy_manager.h"
#include "specialops/survival/horde_survival_pickable_gem.h"
#include "specialops/survival/horde_survival_time_manager.h"
#include "specialops/survival/survival_hud.h"
#include "widgets/camera_shake_manager.h"

namespace {

constexpr float cardSeconds = 0.25f;  // from the moment the game stops until the cards appear
constexpr float celebrationSeconds = 2;
constexpr float rangeAttack = 7;
constexpr float wallCollisionRadius = 0.7f;
constexpr int lastLevelWithEquippedEffect = 3;
constexpr int spawnRedraws = 10;
constexpr Vec2 cameraOffset = {0, 1.2f};
constexpr float innerRing = 2.2f, outerRing = 3.2f;  // rings of gems, within the soldier's reach
constexpr float hitShakeSeconds = 0.15f, hitShakeStrength = 0.18f;

// The squad runs faster while it is far from its places around the soldier, and slows down near them.
constexpr Vec2 followPlaces[largestSquad] = {{-2.1f, 0.9f}, {2.1f, -1.1f}, {-1.7f, -1.7f}, {1.9f, 1.5f}};
// `hurry` multiplies the soldier's speed. Near its place, a member's speed is `easing` times the distance.
constexpr float hurry = 2, easing = 7;
constexpr float closeEnough = 0.25f;
// A member whose place is in a wall comes closer to the soldier, step by step, down to this share of the way.
constexpr float closest = 0.3f, closerStep = 0.05f;

const RegisteredScene hordeSurvival("HordeSurvival", [] {
    BuildHordeMode(HordeMode::Survival);
    Object& run = Create("Survival", nullptr, [](Object& run) {
        run.Add<HordeSurvivalManager>();
        run.Add<HordeSurvivalTimeManager>();
        run.Add<HordeSurvivalEnemyManager>();
        run.Add<HordeHumanManager>();
        run.Add<DecisionSurvivalManager>();
        run.Add<HordeLevelRewardsManager>();
    });
    BuildSurvivalHud(*run.Get<HordeSurvivalManager>());
});

}  // namespace

HordeSurvivalManager& GetSurvival() { return *Singleton<HordeSurvivalManager>::get(); }

// --- The start ---

void HordeSurvivalManager::Wake() {
    HordeManager::Wake();
    ground.emplace(*GetChosenLevel().SurvivalMapPrefab);
    spawner = GetObject().Get<HordeSurvivalEnemyManager>();
    timeManager = GetObject().Get<HordeSurvivalTimeManager>();
    timeManager->OnDecisionCall.Add(*this, &HordeSurvivalManager::CallDecision);
    timeManager->OnNextWaveCall.Add(*this, &HordeSurvivalManager::StartNextWave);
    timeManager->OnMinutePassed.Add(*this, &HordeSurvivalManager::Recover);
    OnHurt.Add(*this, &HordeSurvivalManager::ShowHit);
    OnStateChanged.Add(*this, &HordeSurvivalManager::ShowState);
}

void HordeSurvivalManager::BuildField() {
    const HordeSurvivalMapData& map = *GetChosenLevel().SurvivalMapPrefab;
    ::BuildField(GetChosenZone().SurvivalMapSprite, &map);
    BuildFence(map);
    for (const Vec2 place : map.gemList) DropGem(place, place);
    if (GetChosenLevel().levelIndex > lastWeaponLevel) LayFirstGems();
    camera->offset = cameraOffset;

    Create("Health", &startingCharacter->GetObject(), [this](Object& bar) {
        bar.position.y = 3.1f;
        playerHealthBar = bar.Add<HealthBars>();
        playerHealthBar->order = draw_order::healthBars;
        playerHealthBar->size = {1.7f, 0.28f};
    });
}

// Lays two rings of gems that burst out from under the soldier's feet and then fly back to him.
void HordeSurvivalManager::LayFirstGems() {
    const int count = GetSpecialOps().gemsAroundStart;
    for (int i = 0; i < count; ++i) {
        const float angle = 2 * pi * static_cast<float>(i) / static_cast<float>(count);
        DropGem({}, Vec2{std::cos(angle), std::sin(angle)} * (i % 2 == 0 ? outerRing : innerRing));
    }
}

// A new member of the squad comes running from far away.
HordeCharacterUnit& HordeSurvivalManager::CreateCharacter() {
    Vec2 place;
    for (int draw = 0; startingCharacter && draw <= spawnRedraws; ++draw) {
        place = RandomItem(GetChosenLevel().SurvivalMapPrefab->civilianSpawnList);
        if (Distance(place, PlaceOf(*startingCharacter)) >= SpawnSafeDistanceThreshold) break;
    }
    const Template furnish = [](Object& object) {
        auto& character = object.Add<HordeCharacterUnit>();
        character.isSurvival = true;
        character.rangeAttack = rangeAttack;
        character.countsEquippedEffect = GetChosenLevel().levelIndex <= lastLevelWithEquippedEffect;
    };
    return *Create(furnish, OnGround(place)).Get<HordeCharacterUnit>();
}

Object& HordeSurvivalManager::GetLifeCarrier() const { return startingCharacter->GetObject(); }

void HordeSurvivalManager::Begin() {
    timeManager->StartTimer();
    spawner->SpawnPassiveEnemies();
    spawner->SpawnHordeEnemies(wavesCompleted);
}

// --- Each frame ---

void HordeSurvivalManager::Update() {
    MoveSoldier();
    MoveSquad();
    ShowLife();
    spawner->SetTargetedEnemies(ListCharacters());
}

// The joystick controls only the direction, not the speed.
void HordeSurvivalManager::MoveSoldier() {
    const Vec2 place = PlaceOf(*startingCharacter);
    const Vec2 way = ground->Slide(place, DirectionOf(currentMovement), wallCollisionRadius);
    startingCharacter->GetObject().position =
        OnGround(ground->KeepInside(place + way * (speed * Now().frameSeconds)));
    startingCharacter->ShowMovement(way);
}

// Walls do not stop the squad, or it would be left behind. But nobody stays in a house, where the player
// could not see him.
void HordeSurvivalManager::MoveSquad() {
    for (std::size_t i = 0; i < squadCharacters.size(); ++i) {
        HordeCharacterUnit& member = *squadCharacters[i];
        const Vec2 place = PlaceOf(member), soldier = PlaceOf(*startingCharacter);
        float reach = 1;
        while (reach > closest && !ground->IsFree(soldier + followPlaces[i] * reach)) reach -= closerStep;
        const Vec2 goal = soldier + followPlaces[i] * reach;
        const float distance = Distance(place, goal);
        const bool rests = !IsGameRunning() || (distance < closeEnough && currentMovement == Vec2{});
        const float step = rests ? 0 : std::min(speed * hurry, distance * easing) * Now().frameSeconds;
        member.GetObject().position = OnGround(MoveTowards(place, goal, step));
        member.ShowMovement(rests ? Vec2{} : goal - place);
    }
}

void HordeSurvivalManager::ShowLife() {
    const float share = (lifeCurrent / lifeMax).value;
    if (std::exchange(shownLife, share) != share) playerHealthBar->UpdateHealth(lifeCurrent, lifeMax, false);
}

void HordeSurvivalManager::ShowHit() {
    startingCharacter->DamageColorSequence();
    ShakeMainCamera(hitShakeSeconds, hitShakeStrength, 4);
}

void HordeSurvivalManager::ShowState() {
    if (GetState() == State::Dying || GetState() == State::Defeated) startingCharacter->Fall();
}

// --- Cards and waves ---

void HordeSurvivalManager::CallDecision() {
    if (GetState() != State::Running) {
        ++pendingDecisions;
        return;
    }
    timeManager->RestartDecisionTimer(GetChosenZone().decisionsTime);
    OpenCards(cardSeconds);
}

// An elite's death brings an extra card. If it is shown at once, the clock for the other cards does not
// restart.
void HordeSurvivalManager::OnEliteKill() {
    if (GetState() == State::Running) return OpenCards(cardSeconds);
    ++pendingDecisions;
}

void HordeSurvivalManager::ReleasePendingDecision() {
    if (pendingDecisions == 0) return;
    --pendingDecisions;
    CallDecision();
}

// Zombies of the previous wave that have not appeared yet never will.
void HordeSurvivalManager::StartNextWave() {
    ++wavesCompleted;
    spawner->StopHordeEnemies();
    spawner->SpawnPassiveEnemies();
    spawner->SpawnHordeEnemies(wavesCompleted);
}

void HordeSurvivalManager::Revived() {
    spawner->SpawnPassiveEnemies();
    spawner->BringMissingBoss();
    ReleasePendingDecision();
}

void HordeSurvivalManager::OnFinalBossKill() { Win(celebrationSeconds); }
