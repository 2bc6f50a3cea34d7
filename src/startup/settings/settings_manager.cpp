#include "startup/settings/settings_manager.h"

#include "engine/content/named_asset.h"
#include "engine/interface/theme.h"
#include "platform/application.h"
#include "platform/preferences.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "records/player/settings_player.h"
#include "records/player/unlocking.h"
#include "startup/services/build_settings.h"
#include "startup/settings/consent_dialogs.h"
#include "startup/settings/frame_rate.h"
#include "widgets/audio_manager.h"
#include "widgets/badges.h"
#include "widgets/show_claim_reward_panel_action.h"

namespace {

const NamedAsset<SettingsPlayerSO> settingKeys("settings");
constexpr const char* communityVisited = "DiscordButtonPressed1stTime";
const NamedAsset<UnlockeableSlotSO> communityLock("community_badge");

void ApplyVolume(int kind) {
    if (auto* audio = Singleton<AudioManager>::get()) audio->SetGameVolume(kind);
}

const std::string& KeyOf(const SettingsManager::Option& option) {
    static const SettingsPlayerSO usual;
    const auto* keys = settingKeys.Get();
    return (keys ? *keys : usual).*option.key;
}

}  // namespace

const std::vector<SettingsManager::Option> SettingsManager::options = {
    {"Camera shake", "icons/shake", theme::danger, &SettingsPlayerSO::cameraShakeKey, nullptr},
    {"Music", "icons/music", theme::special, &SettingsPlayerSO::musicKey, [] { ApplyVolume(1); }},
    {"Sound effects", "icons/sound", theme::rare, &SettingsPlayerSO::sfxKey, [] { ApplyVolume(2); }},
    {"Save battery (30 FPS)", "icons/fps", theme::action, &SettingsPlayerSO::fpsKey, ApplyFrameRate, true}};

void SettingsManager::Start() {
    if (preferences::GetText(communityVisited) != "True") preferences::SetText(communityVisited, "False");
    for (const Option& option : options) Toggle(option, IsOn(option));
    StartRoutine(ShowDiscordNotification());
}

bool SettingsManager::IsOn(const Option& option) { return preferences::GetInt(KeyOf(option), 1) == 1; }

void SettingsManager::Toggle(const Option& option, bool isOn) {
    preferences::SetInt(KeyOf(option), isOn ? 1 : 0);
    if (option.apply) option.apply();
}

bool SettingsManager::IsCommunityRewardWaiting() {
    return preferences::GetText(communityVisited, "False") == "False";
}

void SettingsManager::GoToDiscord() {
    if (IsCommunityRewardWaiting()) {
        preferences::SetWithSave(communityVisited, "True");
        AddResource({kinds::gems, communityGems});
        ShowRewardsObtained({{kinds::gems.Get(), std::to_string(communityGems)}},
                            "Thank you for your support!");
    }
    OpenUrl(GetBuildSettings().communityInvite);
}

void SettingsManager::ShowConsentPanel() {
    if (consent.IsRunning()) return;  // the button can be pressed in the pause between the two dialogs
    consent = StartRoutine(AskForConsent(
        "When enabled, you'll see ads that are more relevant to you. "
        "Otherwise, you will still receive ads, but they will no longer be tailored toward you."));
}

void SettingsManager::CloseConsentPanel() {
    consent.Stop();
    RemoveConsentDialog();
}

Routine SettingsManager::ShowDiscordNotification() {
    const FeatureLock lock = {communityLock};
    do {
        co_await Seconds(1);
        SetBadge(communityBadge, IsCommunityRewardWaiting() && lock.IsOpen());
    } while (IsCommunityRewardWaiting());
}
