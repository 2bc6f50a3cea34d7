#pragma once

#include "modes/grenade/parabolic_blast.h"
#include "modes/grenade/parabolic_content.h"

class EnemyAnimationExecutor;
class Figure;
class HealthBars;

// Who fights in grenade defense. The object stands at the middle of the body, from where blasts are measured.
class ParabolicUnit : public Component {
public:
    IdleNumber healthMaxValue, healthValue;
    bool isDead = false;

protected:
    void BuildBody(const char* tag, Vec2 size);
    void FillHealth();
    // By a roll from 0 to 100 above `criticalAbove`, it counts so many times.
    void LoseHealth(IdleNumber damage, float criticalAbove, int criticalFactor);

    Object* feet = nullptr;
    HealthBars* lifeCanvas = nullptr;
};

class CharacterControllerParabolic : public ParabolicUnit {
public:
    static constexpr Vec2 size = {3.2f, 6.4f};

    explicit CharacterControllerParabolic(CharacterUnitSO& hero) : hero(hero) {}

    CharacterUnitSO& hero;
    Object* hand = nullptr;  // where his grenade is held

    void TakeDamage(IdleNumber dmg);
    void ResetCharacter();

    void LeanBack(float share);  // 1 at the full pull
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
    // He gloats, and hurls when the time is over.
    void ShowWindUp(float seconds) { StartRoutine(WindUp(seconds)); }

    void Wake() override;

private:
    Routine WindUp(float seconds);
    void FlyOff(Vec2 explosionPosition, float force);

    EnemyAnimationExecutor* animation = nullptr;
};
