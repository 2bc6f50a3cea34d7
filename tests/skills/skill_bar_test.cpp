#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "cards/card_loadout.h"
#include "engine/sound/audio_channel.h"
#include "platform/preferences.h"
#include "records/battle/tap_power.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/upgrades/blessings.h"
#include "skill_field.h"
#include "skills/ultimate_skill_manager.h"
#include "stats/skill_damage.h"
#include "stats/total_power.h"
#include "widgets/audio_manager.h"

namespace {

using SkillBar = SkillField;

// The tank does 180 % damage, and 3.6 % more with each level. It runs for 3 seconds and then cools down for
// 13.
TEST_F(SkillBar, ALevelRaisesDamageDescriptionAndPower) {
    const double bare = CalculateTotalPower(PowerFor::Player).ToDouble();
    const auto tank = Equip("skill_tank");
    EXPECT_NEAR(CalculateTotalPower(PowerFor::Player).ToDouble() - bare, GetAttack() * 1.8 / 16, 0.01);

    tank->Level->currentLevel = 6;
    EXPECT_NEAR(GetTotalDamageAmount(*tank).ToDouble() / GetAttack(), 1.98, 0.001);
    EXPECT_EQ(tank->SkillDescription(), "A tank rolls up and punches all enemies for 198% of ATK.");
    EXPECT_EQ(tank->SkillCooldownText(), "13 seconds");
}

TEST_F(SkillBar, APressFiresOnceAndTheCooldownFollowsSpeedAndBlessing) {
    auto& blessing = static_cast<BlessingSO&>(AddAsset(std::make_unique<BlessingSO>()));
    const auto running = blessing.GetNewInstance();
    running->currentBlessingValue = 0.2f;
    Shared<BlessingsInstanceListSO>().SetInstances({running});
    Shared<SkillBarSO>().cooldownBlessing = &blessing;
    SetSpeed(2);
    AddTarget(1);

    const auto tank = Equip("skill_tank");
    for (const bool isBlessed : {true, false}) {
        running->isActive = isBlessed;
        hits.clear();
        for (int i = 0; i < 4; ++i) {
            tank->OnPressed.Raise();
            Play(0.5);
        }
        EXPECT_EQ(hits.size(), 1u);
        Play(1.5 + 13 * (isBlessed ? 0.8 : 1) / 2 - 2 - 0.1);
        EXPECT_TRUE(tank->IsCooldown());
        Play(0.2);
        EXPECT_TRUE(tank->IsReady());
    }
}

TEST_F(SkillBar, AutoWaitsForItsLockAnEnemyMotionAndALivingSoldier) {
    const auto tank = Equip("skill_tank");
    int& round = GetPlayerData()->maxGlobalLevelProgression.currentRound;
    const int before = std::exchange(round, 0);
    Bar().SetAutoMode(true);
    EXPECT_FALSE(Bar().IsAutoOn()) << "still locked";
    round = before;

    Bar().SetAutoMode(true);
    Play(1);
    EXPECT_TRUE(tank->IsReady());

    Singleton<TarselTimeStopper>::get()->StopGameMotion();
    AddTarget(1);
    Play(1);
    EXPECT_TRUE(tank->IsReady());

    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    soldier.StopAllRoutines();  // so that he does not recover
    IdleNumber& health = soldier.healthInstance.CurrentValue;
    const IdleNumber healthy = std::exchange(health, {});
    Singleton<TarselTimeStopper>::get()->OnTimeResume.Clear();  // its listeners expect zombies
    Singleton<TarselTimeStopper>::get()->ResumeGameMotion();
    Play(0.4);
    EXPECT_TRUE(tank->IsReady());

    health = healthy;
    Play(0.2);
    EXPECT_TRUE(tank->IsExecuting());
    Play(5);
    EXPECT_EQ(hits.size(), 1u);
    EXPECT_EQ(preferences::GetText("SkillsAutoToggle"), "true");
}

TEST_F(SkillBar, ASwapStartsTheCooldownOfBothSkillsAndOfNoOther) {
    AddTarget(1);
    const auto leaves = Equip("skill_bomb"), stays = FindSkill("skill_tank"), comes = FindSkill("skill_acid");
    CardLoadout& loadout = *CardLoadout::Of(CardKind::Skill);
    loadout.TryEquip(stays);
    Bar().RefreshSkills(Cooldowns::Reset);
    for (const auto& skill : {leaves, stays}) skill->OnPressed.Raise();
    Play(1);

    loadout.EquipInOrder({comes, stays});
    EXPECT_TRUE(stays->IsExecuting());
    EXPECT_EQ(comes->CurrentCooldownNormalized(), 1);
    Play(5);
    EXPECT_EQ(hits.size(), 1u) << "the bomb that was removed never fell";

    // When the skill is equipped again, it waits for a whole new cooldown. The old one, from before it was
    // removed, must not cut the new one short.
    loadout.TryEquip(leaves);
    Play(9);
    EXPECT_TRUE(leaves->IsCooldown());
    Play(1);
    EXPECT_TRUE(leaves->IsReady());
}

// After the first volley, some skill is running most of the time, and rarely more than two at once.
TEST_F(SkillBar, SixSkillsOnAutoTakeTurns) {
    AddTarget(1);
    const auto& all = GetPlayerData()->skillPlayerConfiguration.instances;
    int frames = 0, idle = 0, crowded = 0;
    for (std::size_t first = 0; first + 6 <= all.size(); ++first) {
        const std::vector six(all.begin() + first, all.begin() + first + 6);
        CardLoadout::Of(CardKind::Skill)->EquipInOrder(AsCards(six));
        Bar().RefreshSkills(Cooldowns::Reset);
        Bar().SetAutoMode(true);
        Play(5);
        for (int step = 0; step < 600; ++step, ++frames) {
            Play(0.1);
            const auto running = std::ranges::count_if(six, &SkillInstance::IsExecuting);
            idle += running == 0;
            crowded += running > 2;
        }
    }
    EXPECT_LT(idle, frames * 0.25);
    EXPECT_LT(crowded, frames * 0.12);
}

TEST_F(SkillBar, AResetKeepsOrClearsTheCooldowns) {
    const auto tank = Equip("skill_tank");
    tank->OnPressed.Raise();
    Play(1);
    OnSkillsReset().Raise(Cooldowns::Keep);
    Play(2.1);
    EXPECT_TRUE(tank->IsReady()) << "an execution that was cut off costs no cooldown";

    tank->OnPressed.Raise();
    Play(4);
    OnSkillsReset().Raise(Cooldowns::Keep);
    EXPECT_TRUE(tank->IsCooldown());
    OnSkillsReset().Raise(Cooldowns::Reset);
    EXPECT_TRUE(tank->IsReady());
}

// Both squads would stand in the same place, and the first would take the second along when it leaves.
TEST_F(SkillBar, HasteStartsARunningSkillAgainInsteadOfDoublingIt) {
    AddTarget(1);
    const auto troops = Equip("skill_troops");
    troops->OnPressed.Raise();
    Play(2.5);
    EXPECT_FALSE(hits.empty());
    hits.clear();
    Bar().MakeReady();
    troops->OnPressed.Raise();
    Play(8);
    EXPECT_EQ(hits.size(), 6u);
}

TEST_F(SkillBar, AnEngineThatStartsAgainAtOnceIsHeard) {
    Bar().Fire(FindSkill("skill_scout"));
    Play(2);
    OnSkillsReset().Raise(Cooldowns::Reset);
    Play(0.1);
    const auto& engine = *Bar().Fire(FindSkill("skill_scout"))->GetObject().Get<AudioChannel>();
    Play(2);
    EXPECT_TRUE(engine.IsPlaying());
    EXPECT_EQ(engine.volume, 1);
}

TEST_F(SkillBar, ASkillRingsWhenItHasRechargedAndNotAtTheStart) {
    const AudioChannel& bell = *Singleton<AudioManager>::get()->SoundSourceLow;
    const auto tank = Equip("skill_tank");
    Play(0.2);
    EXPECT_FALSE(bell.IsPlaying());
    tank->OnPressed.Raise();
    Play(15.8);
    EXPECT_TRUE(tank->IsCooldown());
    EXPECT_FALSE(bell.IsPlaying());
    Play(0.3);
    EXPECT_TRUE(bell.IsPlaying());
}

// Each level takes twenty hits. The strike does 300 % of the attack, times the level's multiplier.
TEST_F(SkillBar, TheUltimateSpendsAllItsLevelsOnOneStrike) {
    AddTarget(1);
    auto& ultimate = *Singleton<UltimateSkillManager>::get();
    const UltimateSkillInstance& charge = *ultimate.GetItem()->ultimateSkillInstance;
    const struct {
        int taps, level;
        double damage;
    } cases[] = {{19, 0, 0}, {1, 1, 3}, {59, 2, 6.6}, {60, 3, 10.8}, {80, 4, 15.6}, {140, 5, 21}};
    for (const auto& [taps, level, damage] : cases) {
        SCOPED_TRACE(level);
        hits.clear();
        for (int i = 0; i < taps; ++i) ultimate.RechargeUltimateSkill();
        EXPECT_EQ(charge.rechargeLevel, level);
        for (int press = 0; press < 5; ++press) {
            ultimate.UseSkill();
            Play(1);
        }
        ASSERT_EQ(hits.size(), level > 0 ? 1u : 0u);
        if (level == 0) continue;
        EXPECT_NEAR(hits[0].damage / GetAttack(), damage, 0.01);
        EXPECT_EQ(charge.rechargeLevel, 0);
        EXPECT_EQ(charge.currentChargeUltimateSkill, 0);
    }
}

// A new boss resets the skills, and so does a defeat. So does the strike itself, if it kills the boss.
TEST_F(SkillBar, AnUltimateThatIsCalledOffBeforeItHitsKeepsItsCharge) {
    AddTarget(1);
    auto& ultimate = *Singleton<UltimateSkillManager>::get();
    const int& level = ultimate.GetItem()->ultimateSkillInstance->rechargeLevel;
    ultimate.RechargeFully();
    for (const double moment : {0.5, 1.5, 2.9}) {
        ultimate.UseSkill();
        Play(moment);
        OnSkillsReset().Raise(Cooldowns::Reset);
        EXPECT_TRUE(ultimate.CanBeUsed()) << moment;
        Play(5);
        EXPECT_TRUE(hits.empty()) << moment;
    }
    afterHit = [] { OnSkillsReset().Raise(Cooldowns::Reset); };
    ultimate.UseSkill();
    Play(5);
    EXPECT_EQ(hits.size(), 1u);
    EXPECT_EQ(level, 0);
}

TEST_F(SkillBar, AnUltimateThatHasHitIsPaidForEvenIfThePlayerLeavesDuringTheStrike) {
    AddTarget(1);
    auto& ultimate = *Singleton<UltimateSkillManager>::get();
    const int& level = ultimate.GetItem()->ultimateSkillInstance->rechargeLevel;
    ultimate.RechargeFully();
    ultimate.UseSkill();
    Play(3.5);
    ASSERT_EQ(hits.size(), 1u);
    ASSERT_GT(level, 0) << "the strike is already over";
    Destroy(ultimate.GetObject());
    Play(0.1);
    EXPECT_EQ(level, 0);
}

}  // namespace
