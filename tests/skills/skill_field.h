#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <vector>

#include "battle/units/battle_unit_controller.h"
#include "skills/player_skills_gameplay_manager.h"
#include "the_player.h"

// A battlefield without a campaign, like that of a dungeon: the skill bar, a soldier who does not shoot, and
// targets that stand still and record what hits them.
class SkillField : public testing::Test {
protected:
    static constexpr float step = 1 / 60.0f;  // seconds per frame

    struct Taken {
        double time, damage;
        bool isCritical;
        float x;  // of the target
    };

    void SetUp() override;
    void TearDown() override;

    BattleUnitController& AddTarget(float x);
    void AddThreeTargets();
    void RemoveFirstTarget();
    static void SetSpeed(float speed);
    static void Play(double seconds);

    static PlayerSkillsGameplayManager& Bar();
    static std::shared_ptr<SkillInstance> FindSkill(std::string_view id);
    // Equips only this skill, ready to be used.
    static std::shared_ptr<SkillInstance> Equip(std::string_view id);

    std::vector<Taken> hits;
    std::function<void()> afterHit;
};
