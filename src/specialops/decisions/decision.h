#pragma once

#include <string>

#include "engine/content/content.h"
#include "framework/idle_number.h"

class CharacterUnitSO;
class GearSO;

// The cards that a run offers, three at a time, and their combined effect.

enum class DecisionKind {
    Attack,
    CritRate,
    CritDamage,
    AttackSpeed,
    Heal,
    MaxLife,
    AutoRecover,
    MovementSpeed,
    LevelUp,
    NewCharacter,
    NewWeapon,
};
constexpr int decisionKinds = static_cast<int>(DecisionKind::NewWeapon) + 1;  // NewWeapon is the last one

// How a kind of card looks, and its price in survival.
class DecisionTypeSO : public Asset {
public:
    std::string iconSprite, title;
    Color color;
    int baseCost = 0;

    void Fields(FieldList& fields) override;
};

// A fighter in a run: the soldier, or somebody who joins through a card.
struct Recruit {
    CharacterUnitSO* character = nullptr;
    int level = 1;
    const GearSO* weapon = nullptr;
    IdleNumber damageMultiplier = {1, 0};
};

struct Decision {
    DecisionKind kind = DecisionKind::Attack;
    int value = 0;
    bool isAd = false;  // paid by watching a video
    int finalCost = 0;  // in gems of the run
    Recruit recruit;    // for a new weapon, only `weapon` is used

    const DecisionTypeSO& GetType() const;
    // The card's texts, such as "ATK" and "+150%". `recoveryPeriod` is "Wave" or "Minute".
    struct Description {
        std::string subject, gain;
    };
    Description Describe(std::string_view recoveryPeriod) const;
    // Halves value and price until this many gems are enough. If the value drops to 0, the card gets a value
    // of 2 and is free.
    void ReduceDecisionFinalCost(int gems);
};

// What the cards taken in a run add up to. Every run starts again from the content's values.
struct DecisionOwnedEffects {
    IdleNumber decisionsOwnedATK, decisionsOwnedCritRate, decisionsOwnedCritDmg;  // percent
    IdleNumber decisionsOwnedASPD;  // 1 is the weapon's normal speed
    float decisionsOwnedMovSpeed = 5;
    IdleNumber decisionsOwnedRecoverHealth;  // life that is restored each wave or each minute
    IdleNumber decisionsOwnedMaxHealth;      // at the start of a run

    void Fields(FieldList& fields);
};
