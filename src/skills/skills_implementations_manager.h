#pragma once

#include <vector>

#include "battle/battle_events.h"
#include "engine/objects/object.h"

class ISkillImplementation;

// Makes the behaviours that the skill cards name, resets them when the fight says so, and keeps their engines
// as loud as the other sounds.
class SkillsImplementationsManager : public Component {
public:
    void ResetSkills(Cooldowns cooldowns);
    void SetSoundsVolumeSkillsImplementations(float volume);

    void Wake() override;
    void Start() override;

private:
    std::vector<Ref<ISkillImplementation>> skillImplementationList;
};
