#include "records/skills/skills.h"

#include <fmt/format.h>

#include "framework/game_speed.h"
#include "framework/string_formatter.h"
#include "records/cards/card_grades.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/upgrades/blessings.h"

const AssetClasses<SkillSO, SkillSlotSO, SkillBarSO, UniqueSkillSO, UltimateSkillSO> skillClasses;

// --- The model ---

std::string SkillSO::GetTotalPercentageAmount(int level) const {
    return (attackPercentage + skillLevelDamageMultiplier * Big(level - 1)).ToString();
}

std::string SkillSO::GetSkillDescription(int level) const {
    return FillIn(skillDescription, std::to_string(repetitions), GetTotalPercentageAmount(level));
}

ICardModel::Facts SkillSO::GetCardFacts() const {
    return {CardKind::Skill, nameSkill, modularSkillSprite, skillTypeSprite, skillFormulaSO};
}

std::shared_ptr<ICard> SkillSO::GetNewCard() { return GetNewInstance(); }

std::shared_ptr<SkillInstance> SkillSO::GetInstance() {
    auto skill = std::make_shared<SkillInstance>();
    skill->Level = MakeLevel(levelAttributeSO);
    skill->attackPercentage = attackPercentage;
    return skill;
}

void SkillSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    CardFields(fields);
    fields("nameSkill", nameSkill);
    fields("skillDescription", skillDescription);
    fields("modularSkillSprite", modularSkillSprite);
    fields("skillTypeSprite", skillTypeSprite);
    fields("levelAttributeSO", levelAttributeSO);
    fields.Optional("skillFormulaSO", skillFormulaSO);
    fields("behaviour", behaviour);
    fields("attackPercentage", attackPercentage);
    fields("skillLevelDamageMultiplier", skillLevelDamageMultiplier);
    fields("MultiplierDPSFixer", MultiplierDPSFixer);
    fields("repetitions", repetitions);
    fields("OneRepetitionDuration", OneRepetitionDuration);
    fields("cooldown", cooldown);
    fields("skillRepsFactor", skillRepsFactor);
    fields("extraMultiplierFactor", extraMultiplierFactor);
    fields("skillDuration", skillDuration);
}

void SkillSO::Check(const ContentComplaint& complain) const {
    if (repetitions < 1) complain("repetitions must be at least 1");
    if (OneRepetitionDuration <= 0) complain("OneRepetitionDuration must be above 0");
    if (cooldown <= 0) complain("cooldown must be above 0");
    if (skillDuration <= 0) complain("skillDuration must be above 0");
    CheckGrade(*this, complain);
}

// --- The owned card ---

IdleNumber SkillInstance::GetPercentage() const {
    return attackPercentage + GetModel()->skillLevelDamageMultiplier * Big(Level->currentLevel - 1);
}

std::string SkillInstance::SkillCooldownText() const {
    return fmt::format("{:g} seconds", GetModel()->cooldown);
}

// --- Its countdowns ---

float SkillInstance::GetExecutionSeconds() const {
    return static_cast<float>(GetModel()->repetitions) * GetModel()->OneRepetitionDuration;
}

void SkillInstance::SetExecuting(std::function<void()> onFinished) {
    ResetCooldown();
    stateMachine.SetStateActive(executingStatus);
    currentDuration = GetExecutionSeconds();
    CountDown(currentDuration, currentDuration, std::move(onFinished));
}

void SkillInstance::SetCooldown(std::function<void()> onFinished) {
    ResetCooldown();
    stateMachine.SetStateActive(cooldownStatus);
    currentCooldown = GetModel()->cooldown;
    const auto* blessing = Shared<BlessingsInstanceListSO>().Find(Shared<SkillBarSO>().cooldownBlessing);
    const float spared = blessing && blessing->isActive ? blessing->currentBlessingValue : 0;
    CountDown(currentCooldown, currentCooldown * (1 - spared), std::move(onFinished));
}

void SkillInstance::ResetCooldown() {
    countdown.Kill();
    currentDuration = currentCooldown = 0;
    stateMachine.SetStateActive(readyState);
}

void SkillInstance::CountDown(float& left, float seconds, std::function<void()> onFinished) {
    countdown = tween::To(*this, left, 0, BattleSeconds(seconds));
    countdown.SetEase(Ease::Linear).OnComplete([this, onFinished = std::move(onFinished)] {
        stateMachine.SetStateActive(readyState);
        if (onFinished) onFinished();
    });
}

// --- Slots, the skill bar, and skills without a card ---

void SkillSlotSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("unlockeableSlotSO", unlockeableSlotSO);
}

void SkillBarSO::Fields(FieldList& fields) {
    fields("autoButtonEnable", autoButtonEnable);
    fields("cooldownBlessing", cooldownBlessing);
}

void UniqueSkillSO::Fields(FieldList& fields) {
    fields("nameSkill", nameSkill);
    fields("skillDescription", skillDescription);
    fields("skillSprite", skillSprite);
    fields("unlockingCharacterLevel", unlockingCharacterLevel);
    fields.Optional("behaviour", behaviour);
    fields("uniqueSkillMultiplier", uniqueSkillMultiplier);
    fields("cooldownSeconds", cooldownSeconds);
}

void UltimateSkillSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("skill", skill);
    fields("ultimateSkillDamageMultiplier", ultimateSkillDamageMultiplier);
    fields("rechargeAmountByEnemy", rechargeAmountByEnemy);
}

void UltimateSkillSO::Check(const ContentComplaint& complain) const {
    if (skill && ultimateSkillDamageMultiplier.empty()) {
        complain("ultimateSkillDamageMultiplier needs an entry for each level of charge");
    }
}
