#pragma once

// Short vibrations of the phone.
enum class HapticPulse { Light, Medium, Heavy };
void GiveHapticPulse(HapticPulse pulse);  // does nothing while vibration is switched off
void SetHapticsEnabled(bool enabled);
