#include "startup/settings/frame_rate.h"

#include <algorithm>

#include "engine/content/content.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/preferences.h"
#include "records/player/settings_player.h"

void ApplyFrameRate() {
    constexpr int sparing = 30, smooth = 60;
    int rate = std::max(TheDevice().refreshRate, 1);
    if (TheDevice().isHandheld) {
        const auto* keys = FindAsset<SettingsPlayerSO>("settings");
        const bool wantsSmooth = keys && preferences::GetInt(keys->fpsKey, 1) == 0;
        rate = wantsSmooth ? smooth : std::min(rate, sparing);
    }
    TheApplication().targetFrameRate = rate;
}
