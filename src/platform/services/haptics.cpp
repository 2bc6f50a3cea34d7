#include "platform/services/haptics.h"

#include "platform/services/stand_in.h"

namespace {
StandIn service("haptics");
bool isEnabled = true;
}  // namespace

void GiveHapticPulse(HapticPulse pulse) {
    const char* const names[] = {"light", "medium", "heavy"};
    if (isEnabled) service.Note(names[static_cast<int>(pulse)]);
}

void SetHapticsEnabled(bool enabled) { isEnabled = enabled; }
