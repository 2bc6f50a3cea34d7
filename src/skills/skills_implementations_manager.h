#pragma once

#include <vector>

#include "battle/battle_events.h"
#include "engine/objects/object.h"

class ISkillImplementation;

// Creates the behaviours that the skill cards name, resets them when the fight demands it, and keeps their
// long sounds as loud as the other sounds.
class SkillsImplementationsManager : public Component {
public:
    void ResetSkills(Cooldowns cooldowns);
    void SetSoundsVolumeSkillsImplementations(float volume);

    void Wake() override;
    void Start() override;

private:
    std::vector<Ref<ISkillImplementation>> skillImplementationList;
};
