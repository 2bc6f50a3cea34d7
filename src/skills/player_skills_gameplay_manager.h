#pragma once

#include <memory>
#include <vector>

#include "battle/battle_events.h"
#include "framework/independent_manager.h"
#include "skills/skill_implementation.h"

// The skill bar of a fight. It fires the equipped skills when they are pressed or, on AUTO, by itself, and
// then runs their execution times and cooldowns. Every skill's behaviour registers here.
class PlayerSkillsGameplayManager : public IndependentManager<ISkillImplementation> {
public:
    Event<> OnSkillsChanged;  // raised when the skills in the slots may have changed
    Event<bool> OnAutoModeChanged;

    // Reads the equipped skills again. A skill that is being executed gets no cooldown afterwards.
    void RefreshSkills(Cooldowns cooldowns);
    // Makes the equipped skills ready. Those that are running end, or they would soon run twice at once.
    void MakeReady();
    // Call this after a change of the loadout. Skills that stay keep their cooldowns; added and removed
    // skills start a new one.
    void UpdateSomeSkill();

    bool IsAutoOn() const { return isAutoOn; }
    void SetAutoMode(bool isOn);  // remembered on this device; does nothing while AUTO is locked
    void InitializeAutoMode();    // restores what the device remembers

    void ExecuteUltimateSkill(const UltimateSkillSO& ultimate, int level);
    // Starts only the skill's show and its hits, without any cooldown. Returns null if no behaviour plays
    // this card.
    ISkillImplementation* Fire(const std::shared_ptr<SkillInstance>& skill);

    void Start() override;

private:
    using Skill = std::shared_ptr<SkillInstance>;
    enum class Trigger { Pressed, Automatic };

    Routine Setup();
    void UpdateSkills();
    Routine RunAutomaticSkills();
    void Execute(const Skill& skill, Trigger trigger);
    ISkillImplementation* FindBehaviour(const SkillInstance& skill) const;

    std::vector<Skill> currentSkills;  // in the order of their slots
    bool isAutoOn = false;
    int refreshes = 0;  // counted, so that a running skill notices when the bar was refreshed
};
