#include "modes/grenade/parabolic_defense_manager.h"

#include <algorithm>
#include <cmath>

#include "battle/mode_managers.h"
#include "engine/clock.h"
#include "engine/objects/create_manager.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "modes/grenade/parabolic_camera.h"
#include "modes/grenade/parabolic_hud.h"
#include "modes/grenade/parabolic_scenery.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr float curtainSeconds = 1, overviewSeconds = 2.25f, approachSeconds = 1.15f;
constexpr float turnPause = 0.75f, windUpSeconds = 2;
constexpr float leastLaunch = 11, mostLaunch = 12;
constexpr float behindTheBunker = bunkerTop.x - 4;
constexpr Vec3 slimeOffset = {-2.6f, 1};  // from the zombie's middle

const Sound music("music_sidemode"), victory("victory"), defeat("defeat");

const RegisteredScene grenadeDefense("GrenadeDefense", [] {
    BuildSideMode();
    BuildParabolicScenery();
    CreateManager<ParabolicDefenseManager>("Grenade defense");
    BuildParabolicHud();
});

CharacterControllerParabolic& AddSoldier(CharacterUnitSO& hero, Vec2 foot) {
    Object& soldier = Create("Soldier", nullptr);
    soldier.position = {foot.x, foot.y + CharacterControllerParabolic::size.y / 2};
    return soldier.Add<CharacterControllerParabolic>(hero);
}

}  // namespace

ParabolicDefenseManager& GetParabolicDefense() { return *Singleton<ParabolicDefenseManager>::get(); }

// --- A level begins ---

void ParabolicDefenseManager::Wake() {
    camera = &Create("Camera rig", nullptr).Add<ParabolicCamera>();
    grenades = &Create("Grenades", nullptr);
    const std::vector<CharacterUnitSO*>& comrades = GetParabolicSettings().comrades;
    CharacterUnitSO* hero = GetPlayerData()->currentPlayerCharacter->GetModel();
    CharacterControllerParabolicList = {&AddSoldier(*hero, {}),
                                        &AddSoldier(*comrades[comrades[0] == hero], bunkerTop)};
}

void ParabolicDefenseManager::Start() {
    ChangeMusic(music);
    SetNextLevel();
}

void ParabolicDefenseManager::Enter(Phase next) {
    phase = next;
    OnChanged.Raise();
}

void ParabolicDefenseManager::SetLevel(int number) {
    // Nothing from the last level may affect the next one.
    StopAllRoutines();
    DestroyChildren(*grenades);
    if (currentParabolicLevelController) Destroy(currentParabolicLevelController->GetObject());
    lastTrajectoryPoints.clear();
    CloseAllScreens();
    level = number >= 1 && number <= std::ssize(AllAssets<ParabolicLevelSO>()) ? number : 1;
    StartRoutine(SetUpLevel());
}

Routine ParabolicDefenseManager::SetUpLevel() {
    Enter(Phase::Curtain);
    co_await Seconds(curtainSeconds);
    const ParabolicLevelSO& content = *AllAssets<ParabolicLevelSO>()[level - 1];
    const float factor = GetParabolicSettings().multiplierPerLevel * static_cast<float>(level) + 1;
    currentParabolicLevelController = Create("Level", nullptr).Add<ParabolicLevelController>(content, factor);
    nukeGrenadesAmount = content.nukeGrenadesAmount;
    for (CharacterControllerParabolic* soldier : CharacterControllerParabolicList) soldier->ResetCharacter();
    co_await FirstView();
}

Routine ParabolicDefenseManager::FirstView() {
    const ParabolicLevelController& field = *currentParabolicLevelController;
    camera->ShowSpan(field.GetLeftEdge(), field.GetRightEdge());
    camera->Cut();
    Enter(Phase::Overview);
    co_await Seconds(overviewSeconds / 2);
    camera->ShowSpan(behindTheBunker, field.GetRightEdge());
    co_await Seconds(overviewSeconds / 2);
    camera->ShowThrower(GetThrower().hand->GetWorldPosition().Flat());
    co_await Seconds(approachSeconds);
    SpawnNewGrenade(*GetParabolicSettings().normalGrenade);
}

// --- The soldiers' turn ---

DragAndShoot& ParabolicDefenseManager::MakeGrenade(ParabolicGrenadeSO& kind, IdleNumber dmgMult, Vec3 place) {
    return *Create([&](Object& object) { object.Add<DragAndShoot>(kind, dmgMult); }, place, grenades)
                .Get<DragAndShoot>();
}

void ParabolicDefenseManager::SpawnNewGrenade(ParabolicGrenadeSO& grenadeSelected) {
    if (currentGrenade && !currentGrenade->shotStarted) Destroy(currentGrenade->GetObject());
    DragAndShoot& grenade = MakeGrenade(grenadeSelected, Big(1), GetThrower().hand->GetWorldPosition());
    currentGrenade = grenade;
    grenade.OnAimBegan.Add(*this, &ParabolicDefenseManager::BeginAiming);
    grenade.OnAimChanged.Add(*this, [this] {
        GetThrower().LeanBack(currentGrenade->dragVector.Length() / DragAndShoot::maxDragDistance);
    });
    grenade.OnAimCancelled.Add(*this, &ParabolicDefenseManager::Hold);
    grenade.OnGrenadeShot.Add(*this, &ParabolicDefenseManager::CountGrenades);
    Hold();
}

void ParabolicDefenseManager::Hold() {
    isViewingEnemies = false;
    GetThrower().LeanBack(0);
    camera->ShowThrower(GetThrower().hand->GetWorldPosition().Flat());
    Enter(Phase::Holding);
}

// Keeps room for a full pull even if the phone is folded before the throw.
void ParabolicDefenseManager::Update() {
    if (phase == Phase::Holding && !isViewingEnemies)
        camera->ShowThrower(GetThrower().hand->GetWorldPosition().Flat());
}

void ParabolicDefenseManager::SelectCharacter(Thrower thrower) {
    if (phase != Phase::Holding || CharacterControllerParabolicList[thrower]->isDead) return;
    characterSelected = thrower;
    SpawnNewGrenade(currentGrenade->modelRef);
}

void ParabolicDefenseManager::SelectGrenade(ParabolicGrenadeSO& kind) {
    const bool isOut = &kind == GetParabolicSettings().nukeGrenade && nukeGrenadesAmount <= 0;
    if (phase == Phase::Holding && !isOut) SpawnNewGrenade(kind);
}

void ParabolicDefenseManager::SwitchView() {
    if (phase != Phase::Holding) return;
    if (isViewingEnemies) return Hold();
    isViewingEnemies = true;
    camera->ShowSpan(currentParabolicLevelController->GetLeftEdge(),
                     currentParabolicLevelController->GetRightEdge());
    OnChanged.Raise();
}

void ParabolicDefenseManager::BeginAiming() {
    camera->DrawBack(GetThrower().hand->GetWorldPosition().Flat(),
                     currentParabolicLevelController->GetRightEdge());
    Enter(Phase::Aiming);
}

void ParabolicDefenseManager::CountGrenades(ParabolicGrenadeSO& grenadeShotedModel) {
    if (&grenadeShotedModel == GetParabolicSettings().nukeGrenade) --nukeGrenadesAmount;
    lastTrajectoryPoints = currentGrenade->Trace(currentGrenade->dragVector).points;
    GetThrower().ShowThrow();
    camera->Follow(currentGrenade->GetObject());
    Enter(Phase::Thrown);
}

// --- The turn changes ---

void ParabolicDefenseManager::RenewAwaitTurn() {
    const bool isThrowUnderWay = phase == Phase::Thrown || phase == Phase::ZombiesTurn;
    if (isThrowUnderWay && !awaitTurnCoroutine.IsRunning())
        awaitTurnCoroutine = StartRoutine(AwaitToNewTurnSequence());
}

// Also waits for long chains of barrels and for a zombie's other shots: they belong to the turn that started
// them.
Routine ParabolicDefenseManager::AwaitToNewTurnSequence() {
    co_await Seconds(turnPause);
    while (!IsQuiet()) {
        co_await Until([this] { return IsQuiet(); });
        co_await Seconds(turnPause);
    }
    StartNewTurn();
}

bool ParabolicDefenseManager::IsQuiet() const {
    const auto hasBurst = [](const Object* grenade) { return grenade->Get<DragAndShoot>()->endThrow; };
    return Now().realTime >= eventEnd && !currentParabolicLevelController->IsAnyBarrelBurning() &&
           std::ranges::all_of(grenades->GetChildren(), hasBurst);
}

void ParabolicDefenseManager::FollowEvent(Object& position, float time) {
    Watch(position);
    eventEnd = Now().realTime + time;
}

void ParabolicDefenseManager::Watch(Object& position) { camera->Follow(position); }

void ParabolicDefenseManager::StartNewTurn() {
    if (std::ranges::all_of(CharacterControllerParabolicList, &ParabolicUnit::isDead))
        return End(Phase::Lost);
    if (currentParabolicLevelController->ListLivingZombies().empty()) return End(Phase::Won);
    phase == Phase::Thrown ? StartZombiesTurn() : SpawnNewGrenade(*GetParabolicSettings().normalGrenade);
}

void ParabolicDefenseManager::End(Phase result) {
    camera->ShowThrower(CharacterControllerParabolicList[Base]->hand->GetWorldPosition().Flat());
    for (CharacterControllerParabolic* soldier : CharacterControllerParabolicList) soldier->Cheer();
    PlayOneShotHigh(result == Phase::Won ? victory : defeat);
    Enter(result);
    OpenScreen(result == Phase::Won ? "Grenades won" : "Grenades lost");
}

// --- The zombies' turn ---

void ParabolicDefenseManager::StartZombiesTurn() {
    const std::vector<EnemyControllerParabolic*> living =
        currentParabolicLevelController->ListLivingZombies();
    EnemyControllerParabolic& shooterEnemy = *living[RandomInt(0, std::ssize(living))];
    shooterEnemy.ShowWindUp(windUpSeconds);
    for (int shot = 0; shot < shooterEnemy.kind.numberShots; ++shot)
        StartRoutine(EnemyShot(shooterEnemy, shot));
    Enter(Phase::ZombiesTurn);
}

Routine ParabolicDefenseManager::EnemyShot(EnemyControllerParabolic& shooterEnemy, int shot) {
    ParabolicGrenadeSO& kind = *shooterEnemy.kind.toxicShot;
    const Vec3 place = shooterEnemy.GetObject().GetWorldPosition();
    DragAndShoot& slime = MakeGrenade(kind, shooterEnemy.multDamageValue, place + slimeOffset);
    slime.mainShot = shot == 0;
    if (slime.mainShot) camera->Follow(slime.GetObject());
    const Object& soldier = CharacterControllerParabolicList[RandomInt(0, 2)]->GetObject();
    const Vec2 launch =
        CalculateForceVector(place.Flat(), soldier.GetWorldPosition().Flat(), kind.gravityScale);
    co_await Seconds(windUpSeconds);
    slime.Launch(launch * RandomFloat(leastLaunch, mostLaunch));
}

Vec2 ParabolicDefenseManager::CalculateForceVector(Vec2 enemy, Vec2 player, float grav) {
    const float marginOfError = GetParabolicSettings().marginOfError;
    const float error = RandomFloat(-marginOfError, marginOfError);
    const float angle = (error + static_cast<float>(RandomInt(35, 50))) * radiansPerDegree;
    const float speed = std::sqrt((enemy - player).Length() * grav / std::sin(2 * angle));
    return Vec2{-std::cos(angle), std::sin(angle)} *
           (speed * RandomFloat(1 - marginOfError, 1 + marginOfError));
}
