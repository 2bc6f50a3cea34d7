#pragma once

#include <vector>

#include "engine/interface/build.h"

class FunelUIController;

// Everything on top of the prologue's fight: the skill bar with its locks and its hint, the captain's
// dialogue box, the warning before the bosses, and the defeat.
class PrologueScreen : public Component {
public:
    explicit PrologueScreen(Object& skillBar) : skillBar(skillBar) {}

    FunelUIController* dialogue = nullptr;

    void UnlockSkills();
    // Shows the hint. It disappears when a skill is pressed or AUTO is switched.
    void ShowSkillHint();
    void HideSkillHint();
    void ShowBossAttack();
    Routine DefeatMessageSequence();

    void Wake() override;
    void Update() override;

private:
    void PlaceParts();
    void LockSkills();
    void BuildHint();
    void BuildBossAttackPanel();

    Object& skillBar;
    Vec2 screenSize;
    std::vector<Box*> playerSkillsLockedShadowList;
    Box *skillTextObject = nullptr, *bossAttackPanel = nullptr, *defeatBubble = nullptr;
    Image* alarm = nullptr;
};

// A red screen, and then the game's name in the dark.
struct DefeatScreen {
    Box& defeatFullPanel;
    Box& defeatRedPanel;
    Label& defeatLogo;
};
DefeatScreen CreateDefeatScreen();
