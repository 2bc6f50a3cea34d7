#pragma once

#include <string>

#include "engine/content/asset.h"

// For the scripts that package the game. Nothing that a player or a server says may ever reach a command.

// Paths and signing settings. The two passwords are no fields: they come from the environment.
class BuildAutomationSettingsSO : public Asset {
public:
    std::string artifactsFileName;
    std::string engineVersion = __clang_version__;  // our engine is built with the game: this is its compiler
    std::string windowsEnginePath = "C:\\Program Files\\LLVM\\", windowsEnginePostPath = "\\bin\\clang++.exe";
    std::string macEnginePath = "/opt/homebrew/opt/llvm/", macEnginePostPath = "/bin/clang++";
    std::string androidKyestoreName, androidKeyaliasName;
    std::string teamID;

    static std::string AndroidKeystorePass();  // ANDROID_KEYSTORE_PASS
    static std::string AndroidKeyaliasPass();  // ANDROID_KEYALIAS_PASS

    std::string WindowsEnginePath() const;  // every separator as two backslashes
    const std::string& MacEnginePath() const { return macEnginePath; }

    void Fields(FieldList& fields) override;
};

struct CommandResult {
    static constexpr int notStarted = 127;

    std::string output, errors;
    int exitCode = notStarted;  // 128 and more: ended by a signal
};

// Each waits for the command's end; one that fails is an error in the log. What they log and print shows no
// password. The command gets no input.
CommandResult ExecuteCommand(const std::string& finalCommand);  // with the shell of this system
CommandResult ExecuteShellCommand(const std::string& finalCommand);
CommandResult ExecuteWindowsCommand(const std::string& finalCommand);

inline std::string SurroundWithQuotes(const std::string& text) { return '"' + text + '"'; }
