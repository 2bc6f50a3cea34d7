#pragma once

#include <array>

#include "engine/objects/object.h"
#include "platform/services/haptics.h"

// Short vibrations. Several of the same strength within `waitTiime` count as one.
class VibrationManager : public Component {
public:
    float waitTiime = 0.1f;  // seconds

    // These use the loaded manager. Without one, they do nothing.
    static void Light();
    static void Medium();
    static void Heavy();

    void LightVibration() { Vibrate(HapticPulse::Light); }
    void MediumVibration() { Vibrate(HapticPulse::Medium); }
    void HeavyVibration() { Vibrate(HapticPulse::Heavy); }

    static void Enable() { SetHapticsEnabled(true); }
    static void Disable() { SetHapticsEnabled(false); }

    // Resets the flags, because interrupted pulses can no longer do it.
    void Disabled() override { isVibrating = {}; }

private:
    void Vibrate(HapticPulse pulse) { StartRoutine(GivePulse(pulse)); }
    Routine GivePulse(HapticPulse pulse);

    std::array<bool, 3> isVibrating = {};  // by strength
};
