#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "framework/game_speed.h"
#include "visuals/force.h"

class ModularCharacterAnimationSO;
class ModularSkinSO;
class SkinSO;
class SkinSetupExecutor;

// Dresses a soldier for his weapon and helmet, and plays his animations.
//
// Weapon classes are "Light", "Medium", "Heavy", "Shoulder" and "Unarmed"; helmets are "Off", "On" (over the
// hair) and "OnFull" (it hides the head).
class PlayerAnimationExecutor : public Component {
public:
    Ref<SkinSetupExecutor> skinSetupExecutor;  // found on the same object if it is not set
    TrackHandle TrackEntry;                    // an animation of the whole body
    TrackHandle AdditiveTrackEntry;            // one of the upper body, while the soldier runs
    Ref<Figure> skeletonAnimation;             // in the world or in the interface
    SkinSO* skinSO = nullptr;
    ModularSkinSO* modularSkinSO = nullptr;
    ModularCharacterAnimationSO* modularCharacterAnimationSO = nullptr;
    std::vector<std::string> skinsToAdd;
    std::string currentMovementType, currentHelmetType;
    bool IsRunning = false;
    bool CanChangeDirection = true;
    bool IsAfterShoot = false;  // a shot was played and the idle pose is not yet back
    bool IsAfterRunShoot = false;
    bool IsRunningShooting = false;  // set by the owner: the soldier shoots while he runs
    std::string modularAimSkin, modularHairSkin;
    int helmetIndex = 0;  // 0 none, 1 over the hair, 2 over the whole head
    bool isModular = false;
    bool IsArmed = false;
    bool useTarselTimeScale = false;  // follows the game's speed
    float timeScaleToApply = 0;       // speed if `useTarselTimeScale` is off; 0 means 1
    bool DebugsAnims = false;

    void SetSkeleton(Figure& skeleton, SkinSO* skin);
    // If `animations` is null, the current ones stay.
    void SetSkeleton(Figure& skeleton, ModularSkinSO* skin, ModularCharacterAnimationSO* animations,
                     FollowGameSpeed follow, float customTimeScale = 0);

    // Dresses the soldier again, and restarts his run or idle animation.
    void ResetTo(std::string_view movementType, std::string_view helmetType);
    // Only dresses the soldier; the caller has to choose the animation.
    void Dress(std::string_view movementType, std::string_view helmetType);
    void SetAim(std::string_view movementType);
    void SetHelmet(std::string_view helmetType);

    void Idle(Force force);
    void Run(Force force);
    void RunAiming();
    void RunAimingBackwards();
    // `weaponSpeed`: seconds between two shots.
    void Shoot(float weaponSpeed = 1);
    void Death();
    void CustomAnim(std::string_view anim, Play play);
    void ShowOff(int forcedIndex);
    void SetupTimeScale();

private:
    bool CanDress() const;
    void Bind(Figure& skeleton);
    const ModularCharacterAnimationSO& GetNames() const;
    std::string Choose(const std::vector<std::string>& names, const std::string& unarmed) const;
    std::string ClassicName(std::string_view state, std::string_view otherwise) const;
    void PlayLooped(const std::string& name, float mix);
    Routine WatchForIdle();
    void StartAimingRun(const std::vector<std::string>& names);

    RoutineHandle idleWatcher;
};
