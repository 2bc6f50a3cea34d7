#pragma once

#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "framework/idle_number.h"

class AudioClip;
class CharacterUnitSO;
class ModularZombieAnimationSO;
class ModularZombieSkinSO;

// What designers say of grenade defense. Places are in world units from the feet of the lower soldier, who
// is 6.6 high; things are placed by the middle of their foot.

// A kind of grenade, or of what zombies lob back.
class ParabolicGrenadeSO : public Asset {
public:
    std::string GrenadeSprite;
    float AOE = 1;
    IdleNumber Damage;  // at the very middle of the blast
    Prefab ExplosionParticlesPrefab;
    AudioClip* explosionSound = nullptr;
    bool explosionShake = false;  // the camera reels
    bool isEnemyShot = false;
    float mass = 1, gravityScale = 1;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ParabolicZombieSO : public Asset {
public:
    ModularZombieSkinSO* skin = nullptr;
    ModularZombieAnimationSO* animations = nullptr;
    Vec2 size = {3.4f, 6.2f};  // that a grenade can hit
    float figureScale = 2.5f;
    IdleNumber healthMaxValue;
    int numberShots = 1;
    ParabolicGrenadeSO* toxicShot = nullptr;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Something that stands on the ground, or rides the wheel.
struct ParabolicPlace {
    static constexpr int noArm = -1, arms = 4;

    Vec2 at;
    int arm = noArm;  // 0 is the lowest, 1 the right one; `at` then counts from its deck

    void Fields(FieldList& fields);
};

struct ParabolicZombiePlace : ParabolicPlace {
    ParabolicZombieSO* kind = nullptr;

    void Fields(FieldList& fields);
};

struct ParabolicWall {
    // Concrete stops everything. Slime flies through a girder, and through a deck, which stands on stilts.
    enum class Kind { Concrete, Girder, Deck };

    Kind kind = Kind::Concrete;
    Vec2 at, size;

    void Fields(FieldList& fields);
};
inline EnumNames NamesOf(ParabolicWall::Kind) { return {"Concrete", "Girder", "Deck"}; }

struct ParabolicWeightPlace {
    Vec2 at;
    float goDown = 0;  // the height on which it lands

    void Fields(FieldList& fields);
};

// Each hit on the panel turns the wheel by a quarter: what was on the left comes to the bottom.
struct ParabolicWheelPlace {
    Vec2 hub, panel;
    float radius = 0;  // 0: the level has none

    void Fields(FieldList& fields);
};

// The levels are played in the order of their file.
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
    std::vector<CharacterUnitSO*>
        comrades;  // on the bunker stands the first who is not the player's own hero
    IdleNumber barrelDamage, weightDamage;
    float barrelAOE = 25, weightAOE = 45;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

const ParabolicSettingsSO& GetParabolicSettings();
