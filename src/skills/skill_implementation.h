#pragma once

#include "framework/independent_manager.h"
#include "skills/skill_cast.h"
#include "skills/skill_effects.h"
#include "skills/skill_prop.h"
#include "widgets/sounds.h"

class AudioChannel;

// Plays a skill: its props, sounds and hits. Each skill has a file in behaviours/ that reads as its timeline,
// and registers the name that its cards use:
//
//     const PropLook anvil = {.drawing = "anvil", .pieces = {{"body"}}};  // art/skills/shows/anvil.svg
//
//     class SkillAnvil : public ISkillImplementation {
//         Routine ExecuteSkillSequence(SkillCast cast) override {
//             SkillTimeline time;
//             const Vec3 crowd = FindCrowd();
//             AddProp(*this, anvil, crowd + Vec3{0, 9, 0}).Leave(crowd, BattleSeconds(1));
//             co_await time.Scaled(1);
//             DamageAllEnemies(cast.Roll());
//         }
//     };
//     const RegisteredPrefab registered("SkillAnvil", FurnishWith<SkillAnvil>);
//
// behaviours/approach.h finds room for props that stand or hover for a while.
class ISkillImplementation : public IDependentController {
public:
    std::vector<SkillSO*> _skillModels;  // the skills that use this behaviour

    bool IsCompatibleImplementation(const SkillInstance& skill) const;
    void ExecuteSkill(const SkillCast& cast) { StartRoutine(ExecuteSkillSequence(cast)); }
    // Stops the timeline immediately. Each prop leaves in its own way; bullets and effects play to their end.
    virtual void ResetSkill();
    // Called for a skill that AUTO has fired, when its execution time is over.
    virtual void EndByAuto() { ResetSkill(); }
    void SetSoundsVolume(float multiplierVolume);

    IIndependentManager* TargetManager() const override;

protected:
    virtual Routine ExecuteSkillSequence(SkillCast cast) = 0;

    // For long sounds, such as an engine or rain.
    void PlayLoop(AudioClip* clip);
    void StopLoop();

private:
    Ref<AudioChannel> loopChannel;
    bool isLooping = false;
};

// Plays a hero's own skill. Once started, it goes on by itself.
class IUniqueSkillImplementation : public Component {
public:
    UniqueSkillSO* uniqueSkillModel = nullptr;

    void ExecuteSkill() { StartRoutine(ExecuteSkillSequence()); }
    void ResetSkill();

protected:
    virtual Routine ExecuteSkillSequence() = 0;
};
