#pragma once

#include "framework/independent_manager.h"
#include "skills/skill_cast.h"
#include "skills/skill_effects.h"
#include "skills/skill_prop.h"
#include "widgets/sounds.h"

class AudioChannel;

// The show of a skill: its props, sounds and hits. Each has a file in behaviours/ that reads as its timeline,
// and a name by which cards ask for it:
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
// What stands or hovers for a while asks behaviours/approach.h where there is room.
class ISkillImplementation : public IDependentController {
public:
    std::vector<SkillSO*> _skillModels;  // the cards that it plays

    bool IsCompatibleImplementation(const SkillInstance& skill) const;
    void ExecuteSkill(const SkillCast& cast) { StartRoutine(ExecuteSkillSequence(cast)); }
    // Ends the timeline where it stands. Each prop takes its own exit; bullets and effects play out.
    virtual void ResetSkill();
    // AUTO ends what it has fired after the time that the card names.
    virtual void EndByAuto() { ResetSkill(); }
    void SetSoundsVolume(float multiplierVolume);

    IIndependentManager* TargetManager() const override;

protected:
    virtual Routine ExecuteSkillSequence(SkillCast cast) = 0;

    // An engine, or rain.
    void PlayLoop(AudioClip* clip);
    void StopLoop();

private:
    Ref<AudioChannel> loopChannel;
    bool isLooping = false;
};

// The show of a character's own skill. Once begun, it goes on by itself.
class IUniqueSkillImplementation : public Component {
public:
    UniqueSkillSO* uniqueSkillModel = nullptr;

    void ExecuteSkill() { StartRoutine(ExecuteSkillSequence()); }
    void ResetSkill();

protected:
    virtual Routine ExecuteSkillSequence() = 0;
};
