#include "records/player/settings_player.h"

#include "engine/content/content.h"
#include "platform/preferences.h"

const AssetClasses<SettingsPlayerSO> settingsClasses;

void SettingsPlayerSO::Fields(FieldList& fields) {
    fields("cameraShakeKey", cameraShakeKey);
    fields("musicKey", musicKey);
    fields("sfxKey", sfxKey);
    fields("fpsKey", fpsKey);
}

bool IsSwitchedOn(const std::string& key) { return preferences::GetInt(key) == 1; }
