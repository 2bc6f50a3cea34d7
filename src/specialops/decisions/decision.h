#pragma once

#include <string>

#include "engine/content/content.h"
#include "framework/idle_number.h"

class CharacterUnitSO;
class GearSO;

// The cards that a run offers, three at a time, and what they add up to.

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
constexpr int decisionKinds = static_cast<int>(DecisionKind::NewWeapon) + 1;  // the last one

// How a kind of card looks, and its price in survival.
class DecisionTypeSO : public Asset {
public:
    std::string iconSprite, title;
    Color color;
    int baseCost = 0;

    void Fields(FieldList& fields) override;
};

// Who fights in a run: the soldier, or one who joins by a card.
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
    int finalCost = 0;  // gems of the run
    Recruit recruit;    // of a new weapon only its `weapon`

    const DecisionTypeSO& GetType() const;
    // "ATK" and "+150%". `recoveryPeriod` is "Wave" or "Minute".
    struct Description {
        std::string subject, gain;
    };
    Description Describe(std::string_view recoveryPeriod) const;
    // Halves value and price until so many gems are enough; a card that is worth nothing is worth 2, for
    // free.
    void ReduceDecisionFinalCost(int gems);
};

// Fresh in every run.
struct DecisionOwnedEffects {
    IdleNumber decisionsOwnedATK, decisionsOwnedCritRate, decisionsOwnedCritDmg;  // percent
    IdleNumber decisionsOwnedASPD;                                                // 1 is a weapon's own pace
    float decisionsOwnedMovSpeed = 5;
    IdleNumber decisionsOwnedRecoverHealth;  // each wave, or each minute
    IdleNumber decisionsOwnedMaxHealth;      // at the start

    void Fields(FieldList& fields);
};
