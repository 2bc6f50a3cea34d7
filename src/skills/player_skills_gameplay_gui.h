#pragma once

#include "engine/interface/build.h"

class PlayerSkillsGameplayManager;

// The six slots and the AUTO switch. Their places are measured from the top of the screen.
void AddSkillSlots(Parent bar, PlayerSkillsGameplayManager& manager);
void AddAutoSwitch(Parent bar, PlayerSkillsGameplayManager& manager);
// Adds the hollows behind the slots and the ultimate. They stay visible while the buttons are hidden.
void AddSkillSockets(Parent bar);

// Hides everything on its object and blocks its touches, for example during a banner or a defeat.
class HideSkillsAction : public Component {
public:
    void HideUI() { Show(0); }
    void ShowUI() { Show(1); }

    void Wake() override;

private:
    void Show(float alpha);

    Group* skillsGUI = nullptr;
};
