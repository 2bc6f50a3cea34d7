#pragma once

#include "records/cards/cards.h"
#include "records/equipment.h"

class SkillInstance;
class SkillSlotInstance;
class UltimateSkillInstance;
class UnlockeableSlotSO;

class SkillSO : public ModelSO<SkillInstance>, public ICardModel {
public:
    std::string nameSkill;
    std::string modularSkillSprite, skillTypeSprite;
    LevelAttributeSO* levelAttributeSO = nullptr;
    IdleNumber percentageOwnedStatsMultiplier;  // attack for owning it, at level 1
    ItemLevelMultiplierListSO* itemLevelMultiplierListSO = nullptr;
    RaritySO* rarity = nullptr;
    int grade = 1;
    CardFormulaSO* skillFormulaSO = nullptr;

    Facts GetCardFacts() const override;
    std::shared_ptr<ICard> GetNewCard() override;
    std::shared_ptr<SkillInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};

class SkillSlotSO;

class SkillInstance : public Instance<SkillSO>, public ICard {
public:
    SkillSlotSO* slotUsed = nullptr;
    IdleNumber dps;  // damage a second

    ICardModel* Model() const override { return GetModel(); }
    IdleNumber GetOwnedEffectAmount() const override;
};

class SkillSlotSO : public ModelSO<SkillSlotInstance> {
public:
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;
    void Fields(FieldList& fields) override;
};

class SkillSlotInstance : public Instance<SkillSlotSO> {
public:
    bool isFilled = false, IsUnlocked = false;
    std::shared_ptr<SkillInstance> skillInstance;

    std::shared_ptr<SkillInstance>& Content() { return skillInstance; }
};

class SkillPlayerConfiguration : public PlayerConfiguration<SkillInstance, SkillSlotInstance> {};

// The one skill that taps charge.
class UltimateSkillSO : public ModelSO<UltimateSkillInstance> {};

class UltimateSkillInstance : public Instance<UltimateSkillSO> {
public:
    int rechargeLevel = 0;                 // full charges
    float currentChargeUltimateSkill = 0;  // of the next one, 0 to 1
};
