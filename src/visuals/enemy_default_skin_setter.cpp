#include "visuals/enemy_default_skin_setter.h"

#include "framework/game_speed.h"
#include "visuals/enemy_skin_setup_executor.h"

void EnemyDefaultSkinSetter::Start() {
    if (!skinSetupExecutor) skinSetupExecutor = GetObject().Get<EnemySkinSetupExecutor>();
    if (skinSetupExecutor && modularSkinSO) {
        if (skeleton) skinSetupExecutor->SetSkeleton(*skeleton);
        skinSetupExecutor->Dress(*modularSkinSO, {});
    }
    if (hideAfterTime) StartRoutine(HideLater());
}

Routine EnemyDefaultSkinSetter::HideLater() {
    co_await Seconds(BattleSeconds(timeToHide));
    GetObject().SetActive(false);
}
