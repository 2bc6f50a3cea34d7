#include "visuals/human_animation_executor.h"

#include "engine/random.h"
#include "records/specialops/survivors.h"
#include "visuals/skin_setup_executor.h"

namespace {

constexpr float mixSeconds = 0.2f;

}  // namespace

void HumanAnimationExecutor::SetSkeleton(Figure& skeleton, const ModularSkinSO& skin,
                                         const HumanAnimationSO& animations) {
    skeletonAnimation = skeleton;
    modularSkinSO = &skin;
    SetHuman(animations);
    SkinSetupExecutor& dresser = *GetObject().Get<SkinSetupExecutor>();
    dresser.SetSkeleton(skeleton);
    dresser.Dress(skin, skin.Hands.FullName(), skin.Hair.FullName());
}

void HumanAnimationExecutor::Smile() {
    skeletonAnimation->AddSkins({"Modular/Head/Eyes/Happy"});
    GetObject().Get<SkinSetupExecutor>()->LoadSkinColors(*modularSkinSO);
}

void HumanAnimationExecutor::Idle(Force force, int forcedIndex) {
    if (force == Force::No && !IsRunning) return;
    PlayAny(humanAnimationSO->idleAnimationList, forcedIndex, 1);
    IsRunning = false;
}

void HumanAnimationExecutor::Run(int forcedIndex) {
    if (IsRunning) return;
    PlayAny(humanAnimationSO->runAnimationList, forcedIndex, humanAnimationSO->RunAnimationSpeed);
    IsRunning = true;
}

void HumanAnimationExecutor::PlayAny(const std::vector<std::string>& names, int forcedIndex,
                                     float timeScale) {
    const int count = static_cast<int>(names.size());
    const int index = forcedIndex >= 0 && forcedIndex < count ? forcedIndex : RandomInt(0, count);
    TrackEntry = skeletonAnimation->tracks.Set(0, "Civilian/" + names[index], Play::Looped);
    TrackEntry->mixDuration = mixSeconds;
    TrackEntry->timeScale = timeScale;
}
