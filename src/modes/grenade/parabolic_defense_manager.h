#pragma once

#include <array>

#include "modes/grenade/drag_and_shoot.h"
#include "modes/grenade/parabolic_level_controller.h"

class ParabolicCamera;

// Grenade defense: the soldiers throw, one zombie lobs back, until one side has fallen. Nothing of it is
// saved.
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

    // Behind the last level comes the first.
    void SetLevel(int number);
    void SetNextLevel() { SetLevel(level + 1); }

    // These are heard only while a grenade is held.
    void SelectCharacter(Thrower thrower);
    void SelectGrenade(ParabolicGrenadeSO& kind);
    void SwitchView();

    // A throw has ended, or has hit something: the next turn comes once all is quiet.
    void RenewAwaitTurn();
    // The camera watches a prop at work, and the turn waits.
    void FollowEvent(Object& position, float time);
    void Watch(Object& position);  // the camera alone

    // Up and to the left, about as far as the soldier is.
    static Vec2 CalculateForceVector(Vec2 enemy, Vec2 player, float grav);

    void Wake() override;
    void Start() override;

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

// Only inside the mode.
ParabolicDefenseManager& GetParabolicDefense();
