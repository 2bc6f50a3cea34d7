#pragma once

#include <memory>
#include <vector>

#include "battle/battle_events.h"
#include "framework/independent_manager.h"
#include "skills/skill_implementation.h"

// The skill bar of a fight: fires the equipped skills when they are pressed, or by itself on AUTO, and takes
// each through its execution and its cooldown. Every behaviour enrols here.
class PlayerSkillsGameplayManager : public IndependentManager<ISkillImplementation> {
public:
    Event<> OnSkillsChanged;  // other skills sit in the slots
    Event<bool> OnAutoModeChanged;

    // Takes the equipped skills anew. A skill whose execution is under way goes without its cooldown.
    void RefreshSkills(Cooldowns cooldowns);
    // After a change of the loadout. Those that stay keep their countdowns; who comes or goes cools down.
    void UpdateSomeSkill();

    bool IsAutoOn() const { return isAutoOn; }
    void SetAutoMode(bool isOn);  // and remembers it on this device; does nothing while AUTO is locked
    void InitializeAutoMode();    // as the device remembers it

    void ExecuteUltimateSkill(const UltimateSkillSO& ultimate, int level);
    // Only the show and its hits, without any countdown. None: no behaviour plays this card.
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
    int refreshes = 0;  // by which an execution knows that the bar has been refreshed under it
};
