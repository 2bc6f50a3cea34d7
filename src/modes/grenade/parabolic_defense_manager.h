#pragma once

#include <array>

#include "modes/grenade/drag_and_shoot.h"
#include "modes/grenade/parabolic_level_controller.h"

class ParabolicCamera;

// Grenade defense: soldiers and zombies take turns throwing until one side is dead. Nothing of this is saved.
class ParabolicDefenseManager : public Component {
public:
    enum class Phase { Curtain, Overview, Holding, Aiming, Thrown, ZombiesTurn, Won, Lost };
    enum Thrower { Base, Up };

    Event<> OnChanged;
    int level = 0;  // from 1
    Ref<ParabolicLevelController> currentParabolicLevelController;
    std::array<CharacterControllerParabolic*, 2> CharacterControllerParabolicList = {};
    Thrower characterSelected = Base;
    Ref<DragAndShoot> currentGrenade;
    int nukeGrenadesAmount = 0;
    bool isViewingEnemies = false;
    std::vector<Vec2> lastTrajectoryPoints;

    Phase GetPhase() const { return phase; }

    // If there is no level with this number, starts again at the first one.
    void SetLevel(int number);
    void SetNextLevel() { SetLevel(level + 1); }

    // These work only while a soldier holds a grenade and nobody is aiming it.
    void SelectCharacter(Thrower thrower);
    void SelectGrenade(ParabolicGrenadeSO& kind);
    void SwitchView();

    // Call this when a throw has ended or has hit something: the next turn starts once everything is quiet.
    void RenewAwaitTurn();
    // Points the camera at a prop, and keeps the next turn from starting for this many seconds.
    void FollowEvent(Object& position, float time);
    void Watch(Object& position);  // only points the camera

    // Returns the direction and force of a zombie's shot: up and to the left, and roughly as far as the
    // soldier is.
    static Vec2 CalculateForceVector(Vec2 enemy, Vec2 player, float grav);

    void Wake() override;
    void Start() override;
    void Update() override;

private:
    void Enter(Phase next);
    Routine SetUpLevel();
    Routine FirstView();

    void SpawnNewGrenade(ParabolicGrenadeSO& grenadeSelected);
    void Hold();
    void BeginAiming();
    void CountGrenades(ParabolicGrenadeSO& grenadeShotedModel);

    Routine AwaitToNewTurnSequence();
    bool IsQuiet() const;
    void StartNewTurn();
    void StartZombiesTurn();
    Routine EnemyShot(EnemyControllerParabolic& shooterEnemy, int shot);
    void End(Phase result);

    CharacterControllerParabolic& GetThrower() const {
        return *CharacterControllerParabolicList[characterSelected];
    }
    DragAndShoot& MakeGrenade(ParabolicGrenadeSO& kind, IdleNumber dmgMult, Vec3 place);

    Phase phase = Phase::Curtain;
    ParabolicCamera* camera = nullptr;
    Object* grenades = nullptr;
    RoutineHandle awaitTurnCoroutine;
    double eventEnd = 0;  // real time
};

// Call this only while the mode is running.
ParabolicDefenseManager& GetParabolicDefense();
