#pragma once

#include "engine/objects/object.h"

class IUniqueSkillImplementation;

// Starts the fighting hero's own skill a few seconds after the scene. If the player chooses another hero,
// this skill stays until the scene is loaded again.
class UniqueSkillsImplementationManager : public Component {
public:
    // Stops the skill. A few seconds later, starts that of the hero who is fighting by then.
    void ResetUniqueSkills();

    void Start() override { ResetUniqueSkills(); }

private:
    Routine ExecuteCurrentCharacterUniqueSkill();

    Ref<IUniqueSkillImplementation> running;
};
