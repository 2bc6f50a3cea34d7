#include "startup/services/build_settings.h"

#include "framework/single_asset.h"

const AssetClasses<BuildSettingsSO, StoreURLsSO> buildSettingsClasses;

void BuildSettingsSO::Fields(FieldList& fields) {
    fields("attributionDeveloperKey", attributionDeveloperKey);
    fields("attributionAppId", attributionAppId);
    fields("videoAppKey", videoAppKey);
    fields("makersPage", makersPage);
    fields("messagingTopic", messagingTopic);
    fields("termsOfServicePage", termsOfServicePage);
    fields("privacyPolicyPage", privacyPolicyPage);
    fields("supportPage", supportPage);
    fields("communityInvite", communityInvite);
    fields("storePage", storePage);
}

const BuildSettingsSO& GetBuildSettings() {
    static const BuildSettingsSO none;
    const auto* settings = GetSingleAsset<BuildSettingsSO>();
    return settings ? *settings : none;
}

void StoreURLsSO::Fields(FieldList& fields) {
    fields("androidStore", androidStore);
    fields("iOSStore", iOSStore);
}
