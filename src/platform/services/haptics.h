#pragma once

// Short pulses that the hand feels.
enum class HapticPulse { Light, Medium, Heavy };
void GiveHapticPulse(HapticPulse pulse);  // not felt while switched off
void SetHapticsEnabled(bool enabled);
