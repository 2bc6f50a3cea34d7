#pragma once

#include "engine/objects/object.h"
#include "records/player/settings_player.h"

// Shakes the main camera for explosions, unless the player switched that off. A new shake takes the place of
// the one under way.
class CameraShakeManager : public Component {
public:
    SettingsPlayerSO* SettingsPlayer = nullptr;  // none: those of the content

    void Wake() override;

    // `duration` in seconds at normal game speed, `strength` in world units, `vibrato` swings.
    void ShakeCamera(float duration, float strength, int vibrato);

private:
    Routine Shake(float duration, float strength, int vibrato);

    Vec3 cameraMainPosition;  // where the camera stands when it is still
    RoutineHandle cameraShakeCoroutine;
};

// Without a manager the camera stands still.
void ShakeMainCamera(float duration, float strength, int vibrato);
