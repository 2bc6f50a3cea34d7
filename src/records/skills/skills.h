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

// A card that fires from the bar of a fight; owning it adds attack. What its hits deal is worked out in
// stats/skill_damage.h.
class SkillSO : public ModelSO<SkillInstance>, public ICardModel {
public:
    std::string nameSkill;
    std::string skillDescription;  // {0} takes the repetitions, {1} the percentage of a hit
    std::string modularSkillSprite;
    std::string skillTypeSprite = "icons/missile";  // tells it from gear and companions in a list of prizes
    LevelAttributeSO* levelAttributeSO = nullptr;
    CardFormulaSO* skillFormulaSO = nullptr;

    Prefab behaviour;                       // its show in a fight
    IdleNumber attackPercentage;            // of the soldier's attack, at level 1
    IdleNumber skillLevelDamageMultiplier;  // what each further level adds to that
    float MultiplierDPSFixer = 1;           // how much the player's skill-damage bonus counts
    int repetitions = 1;
    float OneRepetitionDuration = 1;  // seconds; AUTO cuts off a show that outlasts all repetitions
    float cooldown = 1;               // seconds

    // Damage a second is a hit times both factors, over `skillDuration`.
    float skillRepsFactor = 1;  // also the shots of a vehicle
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

// An owned skill. It is ready, running or cooling down; which of them is not saved.
class SkillInstance : public Instance<SkillSO>, public ICard {
public:
    IdleNumber attackPercentage;  // the model's, but for the ultimate, whose charge raises it
    SkillSlotSO* slotUsed = nullptr;
    float currentDuration = 0;  // what is left of the execution, in seconds at normal speed
    float currentCooldown = 0;  // the same of the cooldown, which a blessing makes pass faster
    Event<> OnPressed;          // its button on the bar
    StateMachine stateMachine;

    ICardModel* Model() const override { return GetModel(); }
    IdleNumber GetPercentage() const;  // of a hit, at its level
    std::string SkillDescription() const { return GetModel()->GetSkillDescription(Level->currentLevel); }
    std::string SkillCooldownText() const;

    // A skill has one countdown: a new one takes the place of the old, whose `onFinished` never comes.
    void SetExecuting(std::function<void()> onFinished = {});
    void SetCooldown(std::function<void()> onFinished = {});
    void ResetCooldown();

    bool IsReady() const { return !IsExecuting() && !IsCooldown(); }
    bool IsExecuting() const { return stateMachine.IsActiveState(executingStatus); }
    bool IsCooldown() const { return stateMachine.IsActiveState(cooldownStatus); }
    // From 1 down to 0.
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

// What holds for the whole bar. There is one: `Shared<SkillBarSO>()`.
class SkillBarSO : public Asset {
public:
    UnlockeableSlotSO* autoButtonEnable = nullptr;  // the lock of AUTO
    BlessingSO* cooldownBlessing = nullptr;

    void Fields(FieldList& fields) override;
};

// A character's own skill, which fires by itself and needs no slot.
class UniqueSkillSO : public Asset {
public:
    std::string nameSkill, skillDescription, skillSprite;
    int unlockingCharacterLevel = 1;
    Prefab behaviour;                  // none: it is only told of
    IdleNumber uniqueSkillMultiplier;  // a hit, in times the soldier's attack
    int cooldownSeconds = 0;

    void Fields(FieldList& fields) override;
};

// The one skill that taps charge.
class UltimateSkillSO : public ModelSO<UltimateSkillInstance> {
public:
    SkillSO* skill = nullptr;
    std::vector<IdleNumber> ultimateSkillDamageMultiplier;  // percent; entry 0 is for one full charge
    float rechargeAmountByEnemy = 0;                        // what a tap that hits adds to the charge

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class UltimateSkillInstance : public Instance<UltimateSkillSO> {
public:
    int rechargeLevel = 0;                 // full charges
    float currentChargeUltimateSkill = 0;  // of the next one, 0 to 1
};
