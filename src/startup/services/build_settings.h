#pragma once

#include <string>

#include "engine/content/asset.h"

// What differs from build to build: keys of outside services, and the pages that buttons open.
class BuildSettingsSO : public Asset {
public:
    std::string attributionDeveloperKey, attributionAppId;
    std::string videoAppKey;
    std::string makersPage;  // tells advertisers what the game is about
    std::string messagingTopic = "TestTopic";
    std::string termsOfServicePage, privacyPolicyPage, supportPage, communityInvite;
    std::string storePage;  // "{0}" stands for the app's identifier
    void Fields(FieldList& fields) override;
};
const BuildSettingsSO& GetBuildSettings();

// The store pages where players can update an outdated app.
class StoreURLsSO : public Asset {
public:
    std::string androidStore, iOSStore;
    const std::string& AndroidStore() const { return androidStore; }
    const std::string& IOSStore() const { return iOSStore; }
    void Fields(FieldList& fields) override;
};
