#include "widgets/camera_shake_manager.h"

#include "engine/drawing/camera.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "framework/single_asset.h"

void CameraShakeManager::Wake() {
    if (!SettingsPlayer) SettingsPlayer = GetSingleAsset<SettingsPlayerSO>();
}

void CameraShakeManager::ShakeCamera(float duration, float strength, int vibrato) {
    if (!IsSwitchedOn(SettingsPlayer->cameraShakeKey)) return;
    const Camera* camera = Singleton<Camera>::get();
    if (!camera) return;
    Object& eye = camera->GetObject();
    if (cameraShakeCoroutine.IsSet()) {
        cameraShakeCoroutine.Stop();
        cameraShakeCoroutine.Clear();
        eye.position = cameraMainPosition;
    }
    tween::Kill(eye);
    cameraMainPosition = eye.position;
    cameraShakeCoroutine = StartRoutine(Shake(duration, strength, vibrato));
}

Routine CameraShakeManager::Shake(float duration, float strength, int vibrato) {
    co_await Frames(1);
    if (const Camera* camera = Singleton<Camera>::get()) {
        const float seconds = BattleSeconds(duration);
        camera->GetObject().position = cameraMainPosition;
        tween::ShakePosition(camera->GetObject(), seconds, {strength, strength}, vibrato);
        co_await Seconds(seconds);
    }
    co_await Frames(1);
    cameraShakeCoroutine.Clear();
}

void ShakeMainCamera(float duration, float strength, int vibrato) {
    if (auto* manager = Singleton<CameraShakeManager>::get())
        manager->ShakeCamera(duration, strength, vibrato);
}
