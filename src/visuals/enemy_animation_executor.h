#pragma once

#include <string>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "framework/game_speed.h"
#include "visuals/force.h"

class EnemySkinSetupExecutor;
class ModularZombieAnimationSO;
class ModularZombieSkinSO;
class UnitAvatar;

// Whether `Idle`, `Run`, `Attack` and `Death` also switch the figure on, in case it was switched off.
enum class SwitchesFigureOn { No, Yes };

// Dresses a zombie and plays its animations. Most are chosen at random from a list, so that a crowd of one
// kind does not move in step.
class EnemyAnimationExecutor : public Component {
public:
    ModularZombieSkinSO* modularSkinSO = nullptr;
    TrackHandle TrackEntry;
    bool IsRunning = false;
    bool IsDead = false;

    void SetAvatar(UnitAvatar& avatar);
    // `colorIndex` chooses a colour from each group. If it is empty, the first colour of each group is used,
    // with random eyes.
    void SetSkeleton(Figure& skeleton, ModularZombieSkinSO* skin, ModularZombieAnimationSO* animations,
                     const std::vector<int>& colorIndex, FollowGameSpeed follow,
                     SwitchesFigureOn switchesFigureOn = SwitchesFigureOn::No);

    // An index outside the list chooses a random animation.
    void Idle(Force force, int forcedIndex = -1);
    void Run(Force force, int forcedIndex = -1);
    void Attack(int forcedIndex = -1, Play play = Play::Once);
    void Death(int forcedIndex = -1, Play play = Play::Once);
    void ShowOff(Play play);
    // Shows off, then idles for `delay` seconds, again and again.
    void StartShowOffSequence(float delay);
    void StopShowOffSequence();
    void Stumble();
    // The zombie's head snaps back, while its other animation goes on.
    void Wince();
    void FadeEyes();  // a dead zombie's eyes stop glowing

    void SetTrackStartRandomRange(float startRange, float endRange);
    // With `Force::No`, the game's speed is used instead, if there is one.
    void SetAnimSpeed(float speed, Force force);

private:
    void PlayAny(const std::vector<std::string>& names, int forcedIndex, Play play, float mix);
    void PlayNow(const std::string& name, Play play, float mix);
    bool IsBound() const { return skeletonAnimation && modularZombieAnimationSO; }
    bool IsEntryComplete() const { return TrackEntry && TrackEntry->IsComplete(); }
    Routine RepeatShowOff(float delay);
    Routine PlayWince();
    Routine DarkenEyes();
    void SetupTimeScale();

    Ref<EnemySkinSetupExecutor> enemySkinSetupExecutor;  // on the same object
    ModularZombieAnimationSO* modularZombieAnimationSO = nullptr;
    Ref<UnitAvatar> avatar;
    Ref<Figure> skeletonAnimation;
    bool IsAfterAttack = false;
    bool IsAfterStumble = false;
    SwitchesFigureOn switchesFigureOn = SwitchesFigureOn::No;
    bool useTarselTimeScale = false;  // follows the game's speed
    RoutineHandle showOffRoutine, wince;
};
