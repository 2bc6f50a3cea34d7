#include "startup/settings/frame_rate.h"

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
    if (!TheDevice().isHandheld) return;
    constexpr int sparing = 30, smooth = 60;
    const auto* keys = settingKeys.Get();
    const bool wantsSmooth = keys && preferences::GetInt(keys->fpsKey, 1) == 0;
    TheApplication().targetFrameRate = wantsSmooth ? smooth : sparing;
}
