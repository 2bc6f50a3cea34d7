#pragma once

#include "engine/interface/build.h"

class PlayerSkillsGameplayManager;

// The six slots and the AUTO switch. Their places are measured from the top of the screen.
void AddSkillSlots(Parent bar, PlayerSkillsGameplayManager& manager);
void AddAutoSwitch(Parent bar, PlayerSkillsGameplayManager& manager);
// The hollows in which the slots and the ultimate sit: they are what is left while those hide.
void AddSkillSockets(Parent bar);

// Takes all that lies on its object out of sight and reach, while a banner or a defeat holds the stage.
class HideSkillsAction : public Component {
public:
    void HideUI() { Show(0); }
    void ShowUI() { Show(1); }

    void Wake() override;

private:
    void Show(float alpha);

    Group* skillsGUI = nullptr;
};
