#include "visuals/player_animation_executor.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "framework/game_speed.h"
#include "platform/log.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"
#include "visuals/skin_setup_executor.h"

namespace {

constexpr std::array<std::string_view, 4> armedClasses = {"Light", "Medium", "Heavy", "Shoulder"};
constexpr float modularMix = 0.3f;      // seconds from one state to the next
constexpr float classicMix = 0.25f;     // seconds
constexpr float aimingMix = 0.25f;      // seconds
constexpr float fastShotPause = 0.25f;  // seconds between shots; below this, light weapons kick for less time
constexpr float idleWatchPause = 0.05f;  // seconds

bool IsOneOf(std::string_view text, std::initializer_list<std::string_view> texts) {
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

bool IsArmedClass(std::string_view movementType) {
    return std::ranges::count(armedClasses, movementType) > 0;
}

void ComplainOf(std::string_view mode, std::string_view unknown) {
    LogInfo(
        fmt::format("<color=red> INCORRECT ANIMATION SKIN: </color> Trying to set {} to: {}", mode, unknown));
}

}  // namespace

void PlayerAnimationExecutor::Bind(Figure& skeleton) {
    skeletonAnimation = skeleton;
    if (!skinSetupExecutor) skinSetupExecutor = GetObject().Get<SkinSetupExecutor>();
    if (skinSetupExecutor) skinSetupExecutor->SetSkeleton(skeleton);
}

void PlayerAnimationExecutor::SetSkeleton(Figure& skeleton, SkinSO* skin) {
    Bind(skeleton);
    isModular = false;
    skinSO = skin;
}

void PlayerAnimationExecutor::SetSkeleton(Figure& skeleton, ModularSkinSO* skin,
                                          ModularCharacterAnimationSO* animations, FollowGameSpeed follow,
                                          float customTimeScale) {
    Bind(skeleton);
    isModular = true;
    modularSkinSO = skin;
    if (animations) modularCharacterAnimationSO = animations;
    useTarselTimeScale = follow == FollowGameSpeed::Yes;
    timeScaleToApply = customTimeScale;
}

// --- Dressing ---

void PlayerAnimationExecutor::ResetTo(std::string_view movementType, std::string_view helmetType) {
    Dress(movementType, helmetType);
    if (!CanDress()) return;
    if (IsRunning) {
        Run(Force::Yes);
    } else {
        Idle(Force::Yes);
    }
}

bool PlayerAnimationExecutor::CanDress() const {
    return skinSetupExecutor && (isModular ? modularSkinSO != nullptr : skinSO != nullptr);
}

void PlayerAnimationExecutor::Dress(std::string_view movementType, std::string_view helmetType) {
    // Copy the arguments, as they may refer to the fields that are set below.
    const std::string movement(movementType), helmet(helmetType);
    currentMovementType = movement;
    currentHelmetType = helmet;
    if (!CanDress()) return;

    skinsToAdd.clear();
    SetAim(movement);
    SetHelmet(helmet);
    if (isModular) {
        skinSetupExecutor->Dress(*modularSkinSO, modularAimSkin, modularHairSkin, helmetIndex);
    } else {
        skinSetupExecutor->SetSkin(skinSO->skinPath + skinSO->bodySkin);
        skinSetupExecutor->AddSkins(skinsToAdd);
    }
}

void PlayerAnimationExecutor::SetAim(std::string_view movementType) {
    const bool isKnown =
        IsArmedClass(movementType) || movementType == "Unarmed" || (isModular && movementType == "Death");
    if (!isKnown) ComplainOf("AimMode", movementType);
    const std::string_view known = isKnown ? movementType : "Light";

    if (isModular) {
        IsArmed = IsArmedClass(known);
        modularAimSkin = modularSkinSO->Hands.FullName();
        if (IsArmed) modularAimSkin += fmt::format("_Aim_{}", known);
        if (known == "Death") modularAimSkin += "_Death";
        return;
    }
    const std::pair<std::string_view, const std::string&> skins[] = {{"Light", skinSO->aimModeLight},
                                                                     {"Medium", skinSO->aimModeMedium},
                                                                     {"Heavy", skinSO->aimModeHeavy},
                                                                     {"Shoulder", skinSO->aimModeShoulder},
                                                                     {"Unarmed", skinSO->aimModeUnarmed}};
    for (const auto& [name, skin] : skins) {
        if (name == known) skinsToAdd.push_back(skinSO->skinPath + skinSO->aimModeFolderPath + skin);
    }
}

void PlayerAnimationExecutor::SetHelmet(std::string_view helmetType) {
    const bool isKnown = IsOneOf(helmetType, {"Off", "On", "OnFull"});
    if (!isKnown) ComplainOf("HelmetMode", helmetType);
    if (isModular) {
        if (isKnown) helmetIndex = helmetType == "Off" ? 0 : helmetType == "On" ? 1 : 2;
        // A full helmet hides the hair, so the previous hair can stay.
        if (helmetType == "OnFull") return;
        modularHairSkin = modularSkinSO->Hair.FullName();
        if (helmetType == "On") modularHairSkin += "_Helmet";
        return;
    }
    const std::string& helmet = helmetType == "On"       ? skinSO->helmetOn
                                : helmetType == "OnFull" ? skinSO->helmetOnFull
                                                         : skinSO->helmetOff;
    skinsToAdd.push_back(skinSO->skinPath + skinSO->helmetModeFolderPath + helmet);
}

// --- What the soldier does ---

const ModularCharacterAnimationSO& PlayerAnimationExecutor::GetNames() const {
    static const ModularCharacterAnimationSO standard;
    return modularCharacterAnimationSO ? *modularCharacterAnimationSO : standard;
}

// Returns the animation for the class of the current weapon, or `unarmed` if the soldier has none.
std::string PlayerAnimationExecutor::Choose(const std::vector<std::string>& names,
                                            const std::string& unarmed) const {
    const auto found = std::find(armedClasses.begin(), armedClasses.end(), currentMovementType);
    const std::size_t index = found - armedClasses.begin();
    return index < names.size() ? names[index] : unarmed;
}

// Returns the animation for the current weapon class and this state, or `otherwise` if the class has none.
std::string PlayerAnimationExecutor::ClassicName(std::string_view state, std::string_view otherwise) const {
    if (!IsOneOf(currentMovementType, {"Light", "Medium", "Heavy", "Shoulder", "Dual"})) {
        return std::string(otherwise);
    }
    return fmt::format("ANIM_{}_{}", currentMovementType, state);
}

void PlayerAnimationExecutor::PlayLooped(const std::string& name, float mix) {
    TrackEntry = skeletonAnimation->tracks.Set(0, name, Play::Looped);
    TrackEntry->mixDuration = mix;
}

void PlayerAnimationExecutor::Idle(Force force) {
    if (DebugsAnims) LogInfo("<color=blue>IDLE ASK</color>");
    const bool shotIsOver = IsAfterShoot && TrackEntry && TrackEntry->IsComplete();
    if (!skeletonAnimation || (force == Force::No && !IsRunning && !shotIsOver)) return;
    if (DebugsAnims) {
        LogInfo(!isModular     ? "<color=green>IDLE</color>"
                : IsAfterShoot ? "<color=green>IDLE MODULAR AFTER SHOOT</color>"
                               : "<color=green>IDLE MODULAR</color>");
    }

    if (!isModular || IsAfterShoot) skeletonAnimation->tracks.Clear(1);
    if (isModular) {
        const auto& set = GetNames();
        PlayLooped(Choose(set.weaponIdle, set.unarmedIdle), modularMix);
    } else {
        PlayLooped(ClassicName("Idle", "ANIM_Unarmed_Idle"), classicMix);
    }
    IsRunning = false;
    CanChangeDirection = true;
    IsAfterShoot = false;
    SetupTimeScale();
    if (!idleWatcher.IsRunning()) idleWatcher = StartRoutine(WatchForIdle());
}

// Brings a standing soldier back to his idle pose once a shot is over.
Routine PlayerAnimationExecutor::WatchForIdle() {
    while (true) {
        co_await Seconds(idleWatchPause);
        Idle(Force::No);
    }
}

void PlayerAnimationExecutor::Run(Force force) {
    if (DebugsAnims) LogInfo("<color=yellow>RUN ASK</color>");
    const bool runShotIsOver = IsAfterRunShoot && AdditiveTrackEntry && AdditiveTrackEntry->IsComplete();
    if (!skeletonAnimation || (force == Force::No && IsRunning && !runShotIsOver)) return;
    StopAllRoutines();

    if (isModular) {
        if (DebugsAnims && !IsRunningShooting) {
            LogInfo(IsAfterShoot ? "<color=ORANGE>RUN AFTER SHOOT MODULAR</color>"
                                 : "<color=ORANGE>RUN MODULAR </color>");
        }
        const auto& set = GetNames();
        PlayLooped(Choose(IsRunningShooting ? set.weaponRunAiming : set.weaponRun, set.unarmedRun),
                   IsRunningShooting ? aimingMix : modularMix);
    } else {
        if (DebugsAnims) {
            LogInfo(IsRunningShooting ? "<color=ORANGE>RUN & SHOOTING</color>"
                    : IsAfterShoot    ? "<color=ORANGE>RUN AFTER SHOOT</color>"
                                      : "<color=ORANGE>RUN</color>");
        }
        const std::string run = ClassicName("Run", "ANIM_Light_Run");
        PlayLooped(run, classicMix);
        if (IsRunningShooting) {
            AdditiveTrackEntry = skeletonAnimation->tracks.Set(1, run, Play::Looped);
            AdditiveTrackEntry->mixDuration = classicMix;
        }
    }
    IsRunning = true;
    IsAfterShoot = false;
    IsAfterRunShoot = false;
    SetupTimeScale();
}

void PlayerAnimationExecutor::RunAiming() { StartAimingRun(GetNames().weaponRunAiming); }
void PlayerAnimationExecutor::RunAimingBackwards() { StartAimingRun(GetNames().weaponRunBackwardsAiming); }

// To run in another direction, the soldier has to idle first.
void PlayerAnimationExecutor::StartAimingRun(const std::vector<std::string>& names) {
    if (!skeletonAnimation || IsRunning || !CanChangeDirection) return;
    StopAllRoutines();
    PlayLooped(Choose(names, GetNames().unarmedRun), aimingMix);
    IsRunning = true;
    CanChangeDirection = false;
}

void PlayerAnimationExecutor::Shoot(float weaponSpeed) {
    if (!skeletonAnimation) return;
    if (IsRunningShooting) {
        const std::string shot = isModular ? "" : ClassicName("Shoot_UpperBody", "");
        if (!shot.empty()) {
            if (DebugsAnims) LogInfo("<color=red>RUNNIIIIIIIIIIIIIING SHOOT</color>");
            AdditiveTrackEntry = skeletonAnimation->tracks.Set(1, shot, Play::Once);
        }
        IsAfterShoot = true;
        IsAfterRunShoot = true;
        SetupTimeScale();
        return;
    }
    if (IsRunning) return;

    if (DebugsAnims) LogInfo(isModular ? "<color=red>SHOOT MODULAR</color>" : "<color=red>SHOOT</color>");
    std::string shot;
    if (isModular) {
        const auto& set = GetNames();
        shot = Choose(set.weaponShoot, set.unarmedAttack);
        if (currentMovementType == "Light" && weaponSpeed < fastShotPause) shot += "_Fast";
    } else {
        shot = ClassicName("Shoot", "");
    }
    if (!shot.empty()) TrackEntry = skeletonAnimation->tracks.Set(0, shot, Play::Once);
    SetupTimeScale();
    if (TrackEntry) TrackEntry->mixDuration = 0;
    IsAfterShoot = true;
}

void PlayerAnimationExecutor::Death() {
    if (!skeletonAnimation) return;
    StopAllRoutines();
    Dress("Death", currentHelmetType);
    TrackEntry = skeletonAnimation->tracks.Set(0, GetNames().death, Play::Once);
    SetupTimeScale();
}

void PlayerAnimationExecutor::CustomAnim(std::string_view anim, Play play) {
    StopAllRoutines();
    if (skeletonAnimation) skeletonAnimation->tracks.Set(0, anim, play);
}

void PlayerAnimationExecutor::ShowOff(int forcedIndex) {
    if (!skeletonAnimation) return;
    std::string entry = GetNames().showOffEntry, idle = GetNames().showOffIdle;
    if (forcedIndex == 0 || forcedIndex == 1) {
        const std::string show = forcedIndex == 0 ? "ANIM_ShowOff" : "ANIM_ShowOff2";
        entry = show + "_Entry";
        idle = show + "_Idle";
    }
    if (entry.empty()) return;
    skeletonAnimation->tracks.Set(0, entry, Play::Once);
    skeletonAnimation->tracks.Queue(0, idle, Play::Looped);
}

void PlayerAnimationExecutor::SetupTimeScale() {
    if (!TrackEntry) return;
    const float own = timeScaleToApply == 0 ? 1 : timeScaleToApply;
    TrackEntry->timeScale = useTarselTimeScale ? GetTarselTimeScale() : own;
}
