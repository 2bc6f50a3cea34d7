#pragma once

#include "engine/objects/object.h"

class IUniqueSkillImplementation;

// Starts the own skill of the character who fights, a little after the scene. It stays his skill when the
// player chooses another character.
class UniqueSkillsImplementationManager : public Component {
public:
    // And begins anew, with whoever fights by then.
    void ResetUniqueSkills();

    void Start() override { ResetUniqueSkills(); }

private:
    Routine ExecuteCurrentCharacterUniqueSkill();

    Ref<IUniqueSkillImplementation> running;
};
