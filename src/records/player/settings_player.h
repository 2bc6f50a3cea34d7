#pragma once

#include "engine/content/asset.h"

// The names of the preferences that keep the player's settings on the device. Each is 1 or 0.
class SettingsPlayerSO : public Asset {
public:
    std::string cameraShakeKey = "Settings_CameraShake";
    std::string musicKey = "Settings_Music";
    std::string sfxKey = "Settings_SFX";
    std::string fpsKey = "Settings_FPS";  // 1: at most 30 frames a second on a phone

    void Fields(FieldList& fields) override;
};

// Returns false for a switch that was never set.
bool IsSwitchedOn(const std::string& key);
