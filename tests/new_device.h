#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "engine/objects/scenes.h"
#include "platform/application.h"
#include "platform/direct_server.h"
#include "platform/files.h"
#include "platform/preferences.h"

// A device on which the game has never run. The test provides the server: `ServeDirectly(serverUrl, ...)`.
struct NewDeviceTest : testing::Test {
    static constexpr const char* serverUrl = "http://game.local";
    const std::string folder = testing::TempDir() + "new_device";

    void SetUp() override {
        std::filesystem::remove_all(folder);
        TheApplication().dataFolder = folder;
        preferences::Open(folder + "/preferences.json");
    }
    void TearDown() override {
        FinishWriting();
        TellServer({"up"});
        UnloadEverything();
        FinishWriting();  // in case anything was saved while unloading
        ServeDirectly("", {});
    }
};
