#pragma once

#include <array>

#include "engine/objects/object.h"
#include "platform/services/haptics.h"

// Short pulses that the player feels. More than one of a strength within `waitTiime` are felt as one.
class VibrationManager : public Component {
public:
    float waitTiime = 0.1f;  // seconds

    // Through the manager that is loaded; without one nothing is felt.
    static void Light();
    static void Medium();
    static void Heavy();

    void LightVibration() { Vibrate(HapticPulse::Light); }
    void MediumVibration() { Vibrate(HapticPulse::Medium); }
    void HeavyVibration() { Vibrate(HapticPulse::Heavy); }

    static void Enable() { SetHapticsEnabled(true); }
    static void Disable() { SetHapticsEnabled(false); }

    // A pulse that was under way never comes to its end.
    void Disabled() override { isVibrating = {}; }

private:
    void Vibrate(HapticPulse pulse) { StartRoutine(GivePulse(pulse)); }
    Routine GivePulse(HapticPulse pulse);

    std::array<bool, 3> isVibrating = {};  // by strength
};
