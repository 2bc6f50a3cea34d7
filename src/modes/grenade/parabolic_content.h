#pragma once

#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "framework/idle_number.h"

class AudioClip;
class CharacterUnitSO;
class ModularZombieAnimationSO;
class ModularZombieSkinSO;

// The content of grenade defense. Places are in world units from the feet of the lower soldier, who is 6.6
// high. The place of a thing is the middle of its lower edge.

// A kind of grenade, or of slime that zombies throw.
class ParabolicGrenadeSO : public Asset {
public:
    std::string GrenadeSprite;
    float AOE = 1;
    IdleNumber Damage;  // at the centre of the blast
    Prefab ExplosionParticlesPrefab;
    AudioClip* explosionSound = nullptr;
    bool explosionShake = false;  // shakes the camera harder
    bool isEnemyShot = false;
    float mass = 1, gravityScale = 1;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ParabolicZombieSO : public Asset {
public:
    ModularZombieSkinSO* skin = nullptr;
    ModularZombieAnimationSO* animations = nullptr;
    Vec2 size = {3.4f, 6.2f};  // the area that a grenade can hit
    float figureScale = 2.5f;
    IdleNumber healthMaxValue;
    int numberShots = 1;
    ParabolicGrenadeSO* toxicShot = nullptr;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The place of something that stands in the level or rides on its wheel.
struct ParabolicPlace {
    static constexpr int noArm = -1, arms = 4;

    Vec2 at;
    // The arm of the wheel: 0 is the lowest, 1 the right one. `at` is then relative to the arm's deck.
    int arm = noArm;

    void Fields(FieldList& fields);
};

struct ParabolicZombiePlace : ParabolicPlace {
    ParabolicZombieSO* kind = nullptr;

    void Fields(FieldList& fields);
};

struct ParabolicWall {
    // Concrete stops everything. Slime flies through girders and decks. A deck stands on stilts.
    enum class Kind { Concrete, Girder, Deck };

    Kind kind = Kind::Concrete;
    Vec2 at, size;

    void Fields(FieldList& fields);
};
inline EnumNames NamesOf(ParabolicWall::Kind) { return {"Concrete", "Girder", "Deck"}; }

struct ParabolicWeightPlace {
    Vec2 at;
    float goDown = 0;  // the height at which the weight lands

    void Fields(FieldList& fields);
};

// Each hit on the panel turns the wheel by a quarter: the left arm moves to the bottom.
struct ParabolicWheelPlace {
    Vec2 hub, panel;
    float radius = 0;  // 0: the level has no wheel

    void Fields(FieldList& fields);
};

// Levels are played in the order in which the content file lists them.
class ParabolicLevelSO : public Asset {
public:
    std::string title, hint;
    int nukeGrenadesAmount = 0;
    std::vector<ParabolicZombiePlace> zombies;
    std::vector<ParabolicPlace> barrels, boxes;
    std::vector<ParabolicWall> walls;
    std::vector<ParabolicWeightPlace> weights;
    ParabolicWheelPlace wheel;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ParabolicSettingsSO : public Asset {
public:
    ParabolicGrenadeSO *normalGrenade = nullptr, *nukeGrenade = nullptr;
    float multiplierPerLevel = 0;
    float marginOfError = 0.1f;  // of the zombies' aim
    IdleNumber soldierHealth;
    // The first of these heroes who is not the player's own stands on the bunker.
    std::vector<CharacterUnitSO*> comrades;
    IdleNumber barrelDamage, weightDamage;
    float barrelAOE = 25, weightAOE = 45;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

const ParabolicSettingsSO& GetParabolicSettings();
