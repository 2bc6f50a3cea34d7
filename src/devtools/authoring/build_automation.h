#pragma once

#include <string>

#include "engine/content/asset.h"

// For packaging the game. Never build a command from a player's or a server's text. No tool uses this yet.

// Paths and signing settings. The two passwords are not fields: they come from the environment.
class BuildAutomationSettingsSO : public Asset {
public:
    std::string artifactsFileName;
    // Our engine is built together with the game, so this is the compiler's version.
    std::string engineVersion = __clang_version__;
    std::string windowsEnginePath = "C:\\Program Files\\LLVM\\", windowsEnginePostPath = "\\bin\\clang++.exe";
    std::string macEnginePath = "/opt/homebrew/opt/llvm/", macEnginePostPath = "/bin/clang++";
    std::string androidKyestoreName, androidKeyaliasName;
    std::string teamID;

    static std::string AndroidKeystorePass();  // from ANDROID_KEYSTORE_PASS
    static std::string AndroidKeyaliasPass();  // from ANDROID_KEYALIAS_PASS

    std::string WindowsEnginePath() const;  // with two backslashes for every separator
    const std::string& MacEnginePath() const { return macEnginePath; }

    void Fields(FieldList& fields) override;
};

struct CommandResult {
    static constexpr int notStarted = 127;

    std::string output, errors;
    int exitCode = notStarted;  // 128 or more if a signal ended the command
};

// These wait for the command's end, and log an error if it fails. Passwords are hidden in everything that
// they log and print. The command gets no input.
CommandResult ExecuteCommand(const std::string& finalCommand);  // with this system's shell
CommandResult ExecuteShellCommand(const std::string& finalCommand);
CommandResult ExecuteWindowsCommand(const std::string& finalCommand);

inline std::string SurroundWithQuotes(const std::string& text) { return '"' + text + '"'; }
