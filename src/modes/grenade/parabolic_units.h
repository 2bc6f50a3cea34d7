#pragma once

#include "modes/grenade/parabolic_blast.h"
#include "modes/grenade/parabolic_content.h"

class EnemyAnimationExecutor;
class Figure;
class HealthBars;

// A soldier or zombie in grenade defense. Its object is at the middle of the body, and the distance to a
// blast is measured from there.
class ParabolicUnit : public Component {
public:
    IdleNumber healthMaxValue, healthValue;
    bool isDead = false;

protected:
    void BuildBody(const char* tag, Vec2 size);
    void FillHealth();
    // Rolls a number from 0 to 100. If it is above `criticalAbove`, the damage is multiplied by
    // `criticalFactor`.
    void LoseHealth(IdleNumber damage, float criticalAbove, int criticalFactor);

    Object* feet = nullptr;
    HealthBars* lifeCanvas = nullptr;
};

class CharacterControllerParabolic : public ParabolicUnit {
public:
    static constexpr Vec2 size = {3.2f, 6.4f};

    explicit CharacterControllerParabolic(CharacterUnitSO& hero) : hero(hero) {}

    CharacterUnitSO& hero;
    Object* hand = nullptr;  // where he holds his grenade

    void TakeDamage(IdleNumber dmg);
    void ResetCharacter();

    void LeanBack(float share);  // 1 for a full pull
    void ShowThrow();
    void Cheer();

    void Wake() override;

private:
    void PlayOnce(const char* motion);

    Figure* figure = nullptr;
    Object* grave = nullptr;
};

class EnemyControllerParabolic : public ParabolicUnit {
public:
    EnemyControllerParabolic(const ParabolicZombieSO& kind, float levelFactor);

    const ParabolicZombieSO& kind;
    IdleNumber multDamageValue;

    void TakeDamage(IdleNumber dmg, Vec2 explosionPosition, float force);
    // Shows the zombie gloating, and then throwing so that the slime leaves after this many seconds.
    void ShowWindUp(float seconds) { StartRoutine(WindUp(seconds)); }

    void Wake() override;

private:
    Routine WindUp(float seconds);
    void FlyOff(Vec2 explosionPosition, float force);

    EnemyAnimationExecutor* animation = nullptr;
};
