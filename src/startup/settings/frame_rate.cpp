#include "startup/settings/frame_rate.h"

#include <algorithm>

#include "engine/content/content.h"
#include "engine/content/named_asset.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/preferences.h"
#include "records/player/settings_player.h"

namespace {

const NamedAsset<SettingsPlayerSO> settingKeys("settings");

}  // namespace

void ApplyFrameRate() {
    constexpr int sparing = 30, smooth = 60;
    int rate = std::max(TheDevice().refreshRate, 1);
    if (TheDevice().isHandheld) {
        const auto* keys = settingKeys.Get();
        const bool wantsSmooth = keys && preferences::GetInt(keys->fpsKey, 1) == 0;
        rate = wantsSmooth ? smooth : std::min(rate, sparing);
    }
    TheApplication().targetFrameRate = rate;
}
