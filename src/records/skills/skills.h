#pragma once

#include "engine/content/prefab.h"
#include "engine/objects/tween.h"
#include "framework/state_machine.h"
#include "records/cards/cards.h"
#include "records/equipment.h"

class BlessingSO;
class SkillInstance;
class SkillSlotInstance;
class SkillSlotSO;
class UltimateSkillInstance;
class UnlockeableSlotSO;

// A skill card, used from the skill bar during a fight. Owning it adds attack. The damage of its hits is
// calculated in stats/skill_damage.h.
class SkillSO : public ModelSO<SkillInstance>, public ICardModel {
public:
    std::string nameSkill;
    std::string skillDescription;  // {0} is the number of repetitions, {1} the damage in percent
    std::string modularSkillSprite;
    std::string skillTypeSprite = "icons/missile";  // marks it as a skill in a list of rewards
    LevelAttributeSO* levelAttributeSO = nullptr;
    CardFormulaSO* skillFormulaSO = nullptr;

    Prefab behaviour;                       // what it does in a fight
    IdleNumber attackPercentage;            // damage at level 1, in percent of the soldier's attack
    IdleNumber skillLevelDamageMultiplier;  // what each further level adds to `attackPercentage`
    float MultiplierDPSFixer = 1;           // factor for the player's skill damage bonus
    int repetitions = 1;
    float OneRepetitionDuration = 1;  // seconds; AUTO ends the skill after `repetitions` times this
    float cooldown = 1;               // seconds

    // Damage per second is the skill's damage, times both factors, divided by `skillDuration`.
    float skillRepsFactor = 1;  // also the number of shots of a vehicle
    float extraMultiplierFactor = 1;
    float skillDuration = 1;

    std::string GetTotalPercentageAmount(int level) const;
    std::string GetSkillDescription(int level) const;

    Facts GetCardFacts() const override;
    std::shared_ptr<ICard> GetNewCard() override;
    std::shared_ptr<SkillInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The player's record of a skill. It is ready, running or cooling down; this state is not saved.
class SkillInstance : public Instance<SkillSO>, public ICard {
public:
    IdleNumber attackPercentage;  // as in the model, but raised by the charge of an ultimate skill
    SkillSlotSO* slotUsed = nullptr;
    float currentDuration = 0;  // seconds left of the execution, at normal speed
    float currentCooldown = 0;  // seconds left of the cooldown, at normal speed and without a blessing
    Event<> OnPressed;          // its button on the skill bar was pressed
    StateMachine stateMachine;

    ICardModel* Model() const override { return GetModel(); }
    IdleNumber GetPercentage() const;  // `attackPercentage` at the skill's current level
    std::string SkillDescription() const { return GetModel()->GetSkillDescription(Level->currentLevel); }
    std::string SkillCooldownText() const;

    // A skill has only one countdown. A new one replaces the old one, whose `onFinished` is then never
    // called.
    void SetExecuting(std::function<void()> onFinished = {});
    void SetCooldown(std::function<void()> onFinished = {});
    void ResetCooldown();

    bool IsReady() const { return !IsExecuting() && !IsCooldown(); }
    bool IsExecuting() const { return stateMachine.IsActiveState(executingStatus); }
    bool IsCooldown() const { return stateMachine.IsActiveState(cooldownStatus); }
    // The share of the execution or cooldown that is left, from 1 down to 0.
    float CurrentDurationNormalized() const { return currentDuration / GetExecutionSeconds(); }
    float CurrentCooldownNormalized() const { return currentCooldown / GetModel()->cooldown; }

private:
    static constexpr std::string_view readyState = "Ready", executingStatus = "Executing",
                                      cooldownStatus = "Cooldown";

    float GetExecutionSeconds() const;
    void CountDown(float& left, float seconds, std::function<void()> onFinished);

    Tween countdown;
};

class SkillSlotSO : public ModelSO<SkillSlotInstance> {
public:
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;
    void Fields(FieldList& fields) override;
};

class SkillSlotInstance : public Instance<SkillSlotSO> {
public:
    bool isFilled = false, IsUnlocked = false;
    std::shared_ptr<SkillInstance> skillInstance;

    std::shared_ptr<SkillInstance>& Content() { return skillInstance; }
};

class SkillPlayerConfiguration : public PlayerConfiguration<SkillInstance, SkillSlotInstance> {};

// Settings for the whole skill bar. There is only one: `Shared<SkillBarSO>()`.
class SkillBarSO : public Asset {
public:
    UnlockeableSlotSO* autoButtonEnable = nullptr;  // the lock of the AUTO button
    BlessingSO* cooldownBlessing = nullptr;

    void Fields(FieldList& fields) override;
};

// A character's own skill, which fires by itself and needs no slot.
class UniqueSkillSO : public Asset {
public:
    std::string nameSkill, skillDescription, skillSprite;
    int unlockingCharacterLevel = 1;
    Prefab behaviour;                  // empty: the skill is described, but never fires
    IdleNumber uniqueSkillMultiplier;  // damage of a hit, as a multiple of the soldier's attack
    int cooldownSeconds = 0;

    void Fields(FieldList& fields) override;
};

// The one skill that is charged by taps.
class UltimateSkillSO : public ModelSO<UltimateSkillInstance> {
public:
    SkillSO* skill = nullptr;
    std::vector<IdleNumber> ultimateSkillDamageMultiplier;  // percent; entry 0 is for one full charge
    float rechargeAmountByEnemy = 0;                        // added to the charge by each tap that hits

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class UltimateSkillInstance : public Instance<UltimateSkillSO> {
public:
    int rechargeLevel = 0;                 // full charges
    float currentChargeUltimateSkill = 0;  // progress to the next full charge, 0 to 1
};
