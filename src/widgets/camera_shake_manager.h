#pragma once

#include "engine/objects/object.h"
#include "records/player/settings_player.h"

// Shakes the main camera, unless the player has switched that off. A new shake replaces the one that is
// running.
class CameraShakeManager : public Component {
public:
    SettingsPlayerSO* SettingsPlayer = nullptr;  // null: the content's settings

    void Wake() override;

    // `duration` is in seconds at normal game speed, `strength` in world units, and `vibrato` in swings a
    // second.
    void ShakeCamera(float duration, float strength, int vibrato);

private:
    Routine Shake(float duration, float strength, int vibrato);

    Vec3 cameraMainPosition;  // the camera's position while it is not shaking
    RoutineHandle cameraShakeCoroutine;
};

// Does nothing if no manager is loaded.
void ShakeMainCamera(float duration, float strength, int vibrato);
