#include "devtools/authoring/build_automation.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <utility>
#include <vector>

#include "engine/content/content.h"
#include "platform/log.h"

const AssetClasses<BuildAutomationSettingsSO> buildAutomationClasses;

namespace {

std::string ReadEnvironment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::string ReplaceAll(std::string text, const std::string& from, const std::string& to) {
    if (from.empty()) return text;
    for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size()) {
        text.replace(at, from.size(), to);
    }
    return text;
}

std::string HidePasswords(const std::string& text) {
    std::string longer = BuildAutomationSettingsSO::AndroidKeystorePass();
    std::string shorter = BuildAutomationSettingsSO::AndroidKeyaliasPass();
    if (longer.size() < shorter.size()) std::swap(longer, shorter);  // one password may contain the other
    return ReplaceAll(ReplaceAll(text, longer, "***"), shorter, "***");
}

struct Pipe {
    Pipe() { fault = pipe2(ends.data(), O_CLOEXEC) == 0 ? 0 : errno; }
    Pipe(const Pipe&) = delete;
    ~Pipe() {
        close(ends[0]);
        CloseWritingEnd();
    }
    void CloseWritingEnd() { close(std::exchange(ends[1], -1)); }

    std::array<int, 2> ends = {-1, -1};
    int fault = 0;
};

// Returns the system's error number, or 0.
int Spawn(std::vector<std::string> words, const Pipe& output, const Pipe& errors, pid_t& process) {
    if (output.fault || errors.fault) return output.fault ? output.fault : errors.fault;
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t streams;
    posix_spawn_file_actions_init(&streams);
    posix_spawn_file_actions_addopen(&streams, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_adddup2(&streams, output.ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&streams, errors.ends[1], STDERR_FILENO);
    const int fault = posix_spawnp(&process, arguments[0], &streams, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&streams);
    return fault;
}

// Reads both streams at once: if a pipe filled up, the command would wait for ever.
void Drain(const Pipe& output, const Pipe& errors, CommandResult& result) {
    std::array<pollfd, 2> streams = {{{output.ends[0], POLLIN}, {errors.ends[0], POLLIN}}};
    const std::array texts = {&result.output, &result.errors};
    std::array<char, 16384> piece;
    while (streams[0].fd >= 0 || streams[1].fd >= 0) {
        if (poll(streams.data(), streams.size(), -1) < 0) {
            if (errno == EINTR) continue;
            return;
        }
        for (std::size_t i = 0; i < streams.size(); ++i) {
            if (streams[i].revents == 0) continue;
            const ssize_t count = read(streams[i].fd, piece.data(), piece.size());
            if (count > 0) {
                texts[i]->append(piece.data(), count);
            } else if (count == 0 || errno != EINTR) {
                streams[i].fd = -1;
            }
        }
    }
}

int WaitForExitCode(pid_t process) {
    constexpr int signalled = 128;  // shells add this to the signal's number
    int status = 0;
    while (waitpid(process, &status, 0) < 0) {
        if (errno != EINTR) return CommandResult::notStarted;
    }
    return WIFEXITED(status) ? WEXITSTATUS(status) : signalled + WTERMSIG(status);
}

CommandResult Run(const std::vector<std::string>& words) {
    const std::string told = HidePasswords(fmt::format("{}", fmt::join(words, " ")));
    LogInfo(told);
    CommandResult result;
    Pipe output, errors;
    pid_t process = 0;
    if (const int fault = Spawn(words, output, errors, process)) {
        result.errors = std::strerror(fault);
        LogError(fmt::format("{}: cannot be started ({})", told, result.errors));
        return result;
    }
    output.CloseWritingEnd();
    errors.CloseWritingEnd();
    Drain(output, errors, result);
    result.exitCode = WaitForExitCode(process);
    fmt::print("Standard ouput: {}\nStandard error: {}\n", HidePasswords(result.output),
               HidePasswords(result.errors));
    if (result.exitCode != 0) LogError(fmt::format("{}: ended with exit code {}", told, result.exitCode));
    return result;
}

}  // namespace

std::string BuildAutomationSettingsSO::AndroidKeystorePass() {
    return ReadEnvironment("ANDROID_KEYSTORE_PASS");
}
std::string BuildAutomationSettingsSO::AndroidKeyaliasPass() {
    return ReadEnvironment("ANDROID_KEYALIAS_PASS");
}

std::string BuildAutomationSettingsSO::WindowsEnginePath() const {
    return ReplaceAll(ReplaceAll(windowsEnginePath, "\\", "\\\\"), "/", "\\\\");
}

void BuildAutomationSettingsSO::Fields(FieldList& fields) {
    fields("artifactsFileName", artifactsFileName);
    fields("engineVersion", engineVersion);
    fields("windowsEnginePath", windowsEnginePath);
    fields("macEnginePath", macEnginePath);
    fields("macEnginePostPath", macEnginePostPath);
    fields("windowsEnginePostPath", windowsEnginePostPath);
    fields("androidKyestoreName", androidKyestoreName);
    fields("androidKeyaliasName", androidKeyaliasName);
    fields("teamID", teamID);
}

CommandResult ExecuteShellCommand(const std::string& finalCommand) {
    return Run({"bash", "-c", finalCommand});
}
CommandResult ExecuteWindowsCommand(const std::string& finalCommand) {
    return Run({"cmd.exe", "/C", finalCommand});
}

CommandResult ExecuteCommand(const std::string& finalCommand) {
    const bool isWindows = ReadEnvironment("OS") == "Windows_NT";
    return isWindows ? ExecuteWindowsCommand(finalCommand) : ExecuteShellCommand(finalCommand);
}
