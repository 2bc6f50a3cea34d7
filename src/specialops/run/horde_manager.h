#pragma once

#include "engine/drawing/camera_rig.h"
#include "engine/objects/event.h"
#include "specialops/decisions/decision.h"

class DecisionManager;
class HordeCharacterUnit;
class HordeEnemyManager;
class HordeHumanManager;

// One run of a level, in either mode: its life and stars, the squad, cards, the one revive, and its end. The
// other managers of the run stand on the same object.
class HordeManager : public Component {
public:
    // What stands still follows from this alone: see `rulesOfStates`.
    enum class State {
        Starting,
        Running,
        Choosing,    // a card
        Dying,       // the revive is offered
        Reviving,    // the bomber comes
        Recovering,  // the bombs have fallen
        Defeated,
        Won,
    };
    static constexpr int ThreeStarsTresholdHP = 90, TwoStarsTresholdHP = 70;
    static constexpr int reviveLife = 50;

    struct Announcement {
        std::string text, icon;
        Color color;
    };
    Event<> OnStateChanged;
    Event<> OnHurt;
    Event<const Announcement&> OnAnnounced;

    DecisionOwnedEffects effects;
    IdleNumber lifeCurrent, lifeMax;  // of the base, or of the soldier
    int decisionsTaken = 0;
    bool revived = false;
    Vec2 currentMovement;  // the stick's tilt
    Ref<HordeCharacterUnit> startingCharacter;
    std::vector<Ref<HordeCharacterUnit>> squadCharacters;  // in the order in which they joined
    Ref<CameraRig> camera;

    void Wake() override;
    void Start() override;

    State GetState() const { return state; }
    bool HasEnded() const { return hasRunAway || IsDecided(); }
    bool CanSteer() const;
    void RightJoystickMovement(Vec2 tilt) { currentMovement = CanSteer() ? tilt : Vec2{}; }
    bool AreTimersRunning() const;
    bool IsImmune() const;
    bool CanRescue() const;  // also while the revive is offered
    virtual int GetWave() const = 0;

    HordeEnemyManager& GetEnemies() const { return *enemies; }
    HordeHumanManager& GetHumans() const { return *humans; }
    DecisionManager& GetDecisions() const { return *decisions; }

    // --- Life ---
    void TakeHit(IdleNumber damage);
    void HealBase(IdleNumber heal);
    void AugmentMaxHealBase(IdleNumber life) { lifeMax = lifeMax + life; }
    void Recover();  // by what the cards give each wave or minute
    // By the life that is left, whatever its maximum.
    int GetLevelStars() const;

    // --- The squad ---
    std::vector<HordeCharacterUnit*> ListCharacters() const;  // the soldier last
    void ImproveAllCharacters(int levels);
    void SpawnSquadCharacter(const Recruit& recruit);
    void EquipNewWeapon(const GearSO& weapon);
    // `moreOwned`: percent beside what his cards bring by being owned.
    IdleNumber CalculateAttack(const Recruit& recruit, IdleNumber moreOwned = {}) const;

    // --- The end ---
    bool CanGiveUp() const { return canGiveUp; }
    float GetSecondsToRevive() const;  // negative while no clock runs
    void AskForRevive();
    void GameOver();
    void RunAway();

protected:
    void Enter(State next);
    void OpenCards(float waitSeconds);
    void Win(float celebrationSeconds);

    virtual void BuildField() = 0;
    // Furnishes the soldier, or the next of the squad, and puts him in his place.
    virtual HordeCharacterUnit& CreateCharacter() = 0;
    virtual Object& GetLifeCarrier() const = 0;  // where hits and healing are seen
    virtual void Begin() = 0;
    virtual void CardTaken() = 0;
    virtual void BombsFell() {}
    virtual void Revived() {}

private:
    bool IsDecided() const { return state == State::Defeated || state == State::Won; }
    Routine StartLevel();
    void DecisionTaken();
    void FreezeField();
    Routine ReviveSequence();
    Routine Revive();
    void Bomb();

    State state = State::Starting;
    bool canGiveUp = false, hasRunAway = false;
    double offerEnds = 0;  // game time; 0 while no clock runs
    HordeEnemyManager* enemies = nullptr;
    HordeHumanManager* humans = nullptr;
    DecisionManager* decisions = nullptr;
};

// The run under way. Only for what lives in its scene.
HordeManager& GetRun();

enum class HordeMode { Defense, Survival };
// The first line of both modes' scenes. One that was opened without the map plays the first level of its
// kind.
void BuildHordeMode(HordeMode mode);
