#pragma once

#include "engine/drawing/camera_rig.h"
#include "engine/objects/event.h"
#include "specialops/decisions/decision.h"

class DecisionManager;
class HordeCharacterUnit;
class HordeEnemyManager;
class HordeHumanManager;

// One run of a level, in either mode: its life and stars, the squad, cards, the one revive, and its end. The
// run's other managers are components of the same object.
class HordeManager : public Component {
public:
    // What each state allows: see `rulesOfStates`.
    enum class State {
        Starting,
        Running,
        Choosing,    // the player is choosing a card
        Dying,       // the revive is offered
        Reviving,    // the bomber is on its way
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
    IdleNumber lifeCurrent, lifeMax;  // life of the base in a defense, of the soldier in survival
    int decisionsTaken = 0;
    bool revived = false;
    Vec2 currentMovement;  // the joystick's tilt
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
    bool CanRescue() const;  // true even while the revive is offered
    virtual int GetWave() const = 0;

    HordeEnemyManager& GetEnemies() const { return *enemies; }
    HordeHumanManager& GetHumans() const { return *humans; }
    DecisionManager& GetDecisions() const { return *decisions; }

    // --- Life ---
    void TakeHit(IdleNumber damage);
    void HealBase(IdleNumber heal);
    void AugmentMaxHealBase(IdleNumber life) { lifeMax = lifeMax + life; }
    void Recover();  // restores the life that the cards give each wave or minute
    // Returns the stars for the life that is left, whatever its maximum is.
    int GetLevelStars() const;

    // --- The squad ---
    std::vector<HordeCharacterUnit*> ListCharacters() const;  // the soldier last
    void ImproveAllCharacters(int levels);
    void SpawnSquadCharacter(const Recruit& recruit);
    void EquipNewWeapon(const GearSO& weapon);
    // `moreOwned` is added to the effects of the owned cards.
    IdleNumber CalculateAttack(const Recruit& recruit, IdleNumber moreOwned = {}) const;

    // --- The end ---
    bool CanGiveUp() const { return canGiveUp; }
    float GetSecondsToRevive() const;  // negative if no countdown is running
    void AskForRevive();
    void GameOver();
    void RunAway();

protected:
    void Enter(State next);
    void OpenCards(float waitSeconds);
    void Win(float celebrationSeconds);

    virtual void BuildField() = 0;
    // Creates the soldier or the next member of the squad, at his starting place.
    virtual HordeCharacterUnit& CreateCharacter() = 0;
    virtual Object& GetLifeCarrier() const = 0;  // where hits and healing are shown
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
    double offerEnds = 0;  // game time; 0 if no countdown is running
    HordeEnemyManager* enemies = nullptr;
    HordeHumanManager* humans = nullptr;
    DecisionManager* decisions = nullptr;
};

// Returns the current run. Use it only in the run's own scene.
HordeManager& GetRun();

enum class HordeMode { Defense, Survival };
// Call this first in the scenes of both modes. If the scene was opened without the map, the player gets the
// first level of this mode.
void BuildHordeMode(HordeMode mode);
