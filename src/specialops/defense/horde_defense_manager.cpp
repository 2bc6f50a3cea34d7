#include "specialops/defense/horde_defense_manager.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/interface/canvas.h"
#include "engine/interface/theme.h"
#include "engine/objects/scenes.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/defense/base.h"
#include "specialops/defense/defense_hud.h"
#include "specialops/defense/horde_defense_enemy_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/run/horde_level_rewards_manager.h"
#include "specialops/special_ops_settings.h"
#include "widgets/sounds.h"

namespace {

constexpr float cardSeconds = 1;  // from the end of a wave until the cards appear
constexpr float celebrationSeconds = 1.5f;
constexpr Vec2 firstPlace = {0, -7.5f};
constexpr Vec2 squadPlaces[largestSquad] = {{-2, 0.6f}, {2, -0.9f}, {-1.5f, -1.7f}, {1.8f, 1.3f}};
constexpr float headStart = 1 / 3.0f;  // seconds that the squad waits before it follows the soldier

// While the soldier is near the base, the camera keeps the base in view. From `farDistance` on, it follows
// him.
constexpr float screenUnits = 47, tabletScreenUnits = 58, cameraLagSeconds = 0.3f;
constexpr float nearDistance = 11, farDistance = 13;
constexpr float nearLean = 0.45f;  // where the camera looks: 0 is the base, 1 the soldier

const Sound waveSound("reward");

const RegisteredScene hordeDefense("HordeDefense", [] {
    BuildHordeMode(HordeMode::Defense);
    Object& run = Create("Defense", nullptr, [](Object& run) {
        run.Add<HordeDefenseManager>();
        run.Add<HordeDefenseEnemyManager>();
        run.Add<HordeHumanManager>();
        run.Add<DecisionManager>();
        run.Add<HordeLevelRewardsManager>();
    });
    BuildDefenseHud(*run.Get<HordeDefenseManager>());
});

}  // namespace

HordeDefenseManager& GetDefense() { return *Singleton<HordeDefenseManager>::get(); }

// --- The start ---

void HordeDefenseManager::Wake() {
    HordeManager::Wake();
    GetEnemies().OnWaveEnded.Add(*this, &HordeDefenseManager::WaveEnded);
    squadCharactersParent = Create("Squad", nullptr);
    squadCharactersParent->position = OnGround(firstPlace);
}

void HordeDefenseManager::BuildField() {
    ::BuildField(GetChosenZone().mapBackgroundSprite, GetChosenZone().defenseScenery);
    BuildCordon();
    base = BuildBase();
    safeHumanPlaces = ListSafePlaces();
    OnHurt.Add(*this, [this] { ShakeBase(*base); });
    nearView = Create("Near view", nullptr);
    camera->followed = nearView;
    camera->screenUnits = IsTablet(GetScreenSize()) ? tabletScreenUnits : screenUnits;
    camera->lagSeconds = cameraLagSeconds;
    ChooseCamera();
}

HordeCharacterUnit& HordeDefenseManager::CreateCharacter() {
    Object& unit = Create("Character", startingCharacter ? squadCharactersParent.Get() : nullptr);
    unit.position = OnGround(startingCharacter ? squadPlaces[squadCharacters.size()] : firstPlace);
    return unit.Add<HordeCharacterUnit>();
}

// --- Each frame ---

// The base is at the origin, so the length of a place is its distance from the base.
void HordeDefenseManager::Update() {
    for (HordeCharacterUnit* character : ListCharacters()) {
        character->canShot = PlaceOf(*character).Length() > baseRangeLimit;
    }
    // The joystick controls only the direction, not the speed.
    const Vec2 place = PlaceOf(*startingCharacter), followingPosition = place + DirectionOf(currentMovement);
    const float step = effects.decisionsOwnedMovSpeed * speed * Now().frameSeconds;
    const bool canMove = followingPosition.Length() <= std::max(limitPosition, place.Length());
    if (canMove) {
        startingCharacter->GetObject().position = OnGround(MoveTowards(place, followingPosition, step));
        startingCharacter->ShowMovement(currentMovement);
        MoveSquad(followingPosition, step);
    } else {
        for (HordeCharacterUnit* character : ListCharacters()) character->ShowMovement({});
    }
    ChooseCamera();
}

void HordeDefenseManager::MoveSquad(Vec2 followingPosition, float step) {
    const auto turnsAround = [](float now, float before) { return now != 0 && now == -before; };
    if (turnsAround(currentMovement.x, lastMovement.x) || turnsAround(currentMovement.y, lastMovement.y)) {
        secondsWaited = 0;
    }
    lastMovement = currentMovement;

    const Vec2 place = squadCharactersParent->position.Flat();
    secondsWaited += Now().frameSeconds;
    const Vec2 next = secondsWaited > headStart ? MoveTowards(place, followingPosition, step) : place;
    squadCharactersParent->position = OnGround(next);
    if (next == followingPosition) secondsWaited = 0;
    for (const auto& member : squadCharacters) member->ShowMovement(next - place);
}

void HordeDefenseManager::ChooseCamera() {
    const Vec2 soldier = PlaceOf(*startingCharacter);
    nearView->position = OnGround(soldier * nearLean);
    if (soldier.Length() > farDistance) camera->followed = startingCharacter->GetObject();
    if (soldier.Length() < nearDistance) camera->followed = nearView;
}

// --- Waves ---

void HordeDefenseManager::Begin() { GetObject().Get<HordeDefenseEnemyManager>()->SpawnHordeEnemies(waves); }

void HordeDefenseManager::WaveEnded() {
    if (GetState() != State::Running && GetState() != State::Recovering) return;
    OnAnnounced.Raise({"WAVE COMPLETED!", "icons/flag", theme::buy});
    ++waves;
    Recover();
    if (waves > wavesOfLevel) return Win(celebrationSeconds);
    PlayOneShotHigh(waveSound);
    OpenCards(cardSeconds);
}

// The rest of the wave will not appear. The field may already be empty, so check whether the wave is over.
void HordeDefenseManager::BombsFell() {
    auto& spawner = *GetObject().Get<HordeDefenseEnemyManager>();
    spawner.enemiesWaveToKill = static_cast<int>(spawner.HordeDefenseEnemiesList.size());
    spawner.CheckWave();
}

Vec2 HordeDefenseManager::GiveHumanSafePlace(Vec2 humanPosition) {
    const auto nearest = std::ranges::min_element(safeHumanPlaces, {},
                                                  [&](Vec2 place) { return Distance(place, humanPosition); });
    if (nearest == safeHumanPlaces.end()) return {};
    const Vec2 place = *nearest;
    safeHumanPlaces.erase(nearest);
    return place;
}
