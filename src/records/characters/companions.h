#pragma once

#include "engine/content/prefab.h"
#include "records/cards/cards.h"
#include "records/equipment.h"

class CompanionInstance;
class CompanionSlotInstance;
class UnlockeableSlotSO;

class CompanionSO : public ModelSO<CompanionInstance>, public ICardModel {
public:
    std::string companionName;
    std::string companionSprite, companionTypeSprite;
    LevelAttributeSO* level = nullptr;
    CardFormulaSO* companionFormulaSO = nullptr;
    IdleNumber attackBase;      // damage of one hit at level 1, in percent of the soldier's attack
    float attackSpeed = 1;      // seconds from one attack to the next
    Prefab companionBehaviour;  // builds the companion beside the soldier
    Prefab basicAttackPrefab;   // its bullet
    std::string figure;         // "dog", "parrot" ...

    Facts GetCardFacts() const override;
    std::shared_ptr<ICard> GetNewCard() override;
    std::shared_ptr<CompanionInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class CompanionInstance : public Instance<CompanionSO>, public ICard {
public:
    ICardModel* Model() const override { return GetModel(); }
};

class CompanionSlotSO : public ModelSO<CompanionSlotInstance> {
public:
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;
    void Fields(FieldList& fields) override;
};

class CompanionSlotInstance : public Instance<CompanionSlotSO> {
public:
    bool isFilled = false, IsUnlocked = false;
    std::shared_ptr<CompanionInstance> companionInstance;

    std::shared_ptr<CompanionInstance>& Content() { return companionInstance; }
};

class CompanionPlayerConfiguration : public PlayerConfiguration<CompanionInstance, CompanionSlotInstance> {};
