#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/figures/world_figure.h"

class EnemySkinSetupExecutor;
class ModularZombieAnimationSO;
class ModularZombieSkinSO;
class UnitAvatar;

// Dresses a zombie and plays what it does, each time with an animation drawn from a list: a crowd of one kind
// does not move in step.
class EnemyAnimationExecutor : public Component {
public:
    Ref<EnemySkinSetupExecutor> enemySkinSetupExecutor;  // found on the same object when nobody sets it
    ModularZombieSkinSO* modularSkinSO = nullptr;
    ModularZombieAnimationSO* modularZombieAnimationSO = nullptr;
    std::vector<int> colorIndex;  // which colour of each group; empty: the first ones, and any eyes
    Ref<UnitAvatar> avatar;
    TrackHandle TrackEntry;
    Ref<WorldFigure> skeletonAnimation;
    bool IsRunning = false;
    bool IsDead = false;
    bool IsAfterAttack = false;
    bool IsAfterStumble = false;
    bool isSurvival = false;
    bool useTarselTimeScale = false;  // follows the game's speed
    RoutineHandle showOffRoutine;

    void SetAvatar(UnitAvatar& avatar);
    void SetSkeleton(WorldFigure& skeleton, ModularZombieSkinSO* skin, ModularZombieAnimationSO* animations,
                     const std::vector<int>& colorIndex, bool useTarselTimeScale, bool isSurvival);

    // An index outside the list means any. Unforced calls do nothing while there is nothing to change.
    void Idle(bool isForced, int forcedIndex = -1);
    void Run(bool isForced, int forcedIndex = -1);
    void Attack(int forcedIndex = -1, bool forceLoop = false);
    void Death(int forcedIndex = -1, bool forceLoop = false);
    void ShowOff(bool forceLoop);
    // Shows off, idles for `delay` seconds and begins again.
    void StartShowOffSequence(float delay);
    void StopShowOffSequence();
    void Stumble();

    void SetTrackStartRandomRange(float startRange, float endRange);
    void SetAnimSpeed(float speed, bool forcedSpeed);
    void SetupTimeScale();

private:
    TrackHandle PlayAny(const std::vector<std::string>& names, int forcedIndex, Play play);
    void FollowGameSpeed();
    Routine ShowOffAgain(float delay);
};
