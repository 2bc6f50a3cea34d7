#include "scenes/app.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <filesystem>
#include <functional>
#include <utility>

#include "devtools/play/script/play_script.h"
#include "engine/clock.h"
#include "engine/content/content.h"
#include "engine/content/named_asset.h"
#include "engine/drawing/glyphs.h"
#include "engine/frame.h"
#include "engine/interface/canvas.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "engine/sound/mixer.h"
#include "framework/remote_config_manager.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/direct_server.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/log_file.h"
#include "platform/memory.h"
#include "platform/preferences.h"
#include "platform/services/stand_in.h"
#include "platform/services/videos.h"
#include "platform/sound_output.h"
#include "platform/wall_clock.h"
#include "platform/web_over_http.h"
#include "platform/window.h"
#include "scenes/server_choice.h"
#include "scenes/window_loop.h"
#include "server/http_server.h"

namespace {

constexpr int failed = 1, wrongOptions = 2;  // exit codes

// Returns why the content cannot be used, or nothing. If an asset were missing or had faults, the rules would
// fail, a server would pay nothing, and a save would be written without its records.
std::string LoadWholeContent(const AppOptions& options) {
    TheApplication().contentFolder = options.content.empty() ? FindGameFile("content") : options.content;
    ExpectWholeGame();
    LoadContent(TheApplication().contentFolder);
    if (AllAssets().empty())
        return "The game's files are missing. Leave the program in the folder that it came in";
    std::vector<std::string> faults = GetContentErrors();
    if (faults.empty()) {
        faults = AssetName::ListMissing();
        for (const std::string& fault : faults) LogError(fault);
    }
    if (faults.empty()) return {};
    return "The game cannot start with errors in its content. Your progress is untouched. The log lists all "
           "errors. The first is: " +
           faults.front();
}

// Without a window, every game begins on the same day, a Monday, so that the same script always plays the
// same game.
constexpr std::int64_t headlessDay = 1767610800000;  // 5 January 2026, 11:00 UTC

double secondsAway = 0;  // how long the script's player has been away from the game

// Replaces the process with a new game, so that nothing in memory can survive by mistake.
void RestartProcess(const AppOptions& options, std::size_t nextLine) {
    const double played = options.secondsPlayed + Now().realTime + secondsAway;
    std::vector<std::string> words = {
        "game",      "--headless",
        "--script",  options.script,
        "--data",    options.data,
        "--content", TheApplication().contentFolder,
        "--size",    fmt::format("{}x{}", options.size.x, options.size.y),
        "--go-on",   fmt::format("{}:{}:{}", nextLine, played, CountLoggedErrors())};
    if (!options.serverUrl.empty()) words.insert(words.end(), {"--server", options.serverUrl});
    if (options.verbose) words.push_back("--verbose");
    if (options.developer) words.push_back("--developer");
    std::vector<char*> pointers;
    for (std::string& word : words) pointers.push_back(word.data());
    pointers.push_back(nullptr);
    execv("/proc/self/exe", pointers.data());
}

std::string GetServerFolder(const AppOptions& options) { return options.data + "/server"; }

// Returns why no game server can run with its data in that folder, or nothing.
std::string ClaimServerFolder(const AppOptions& options) {
    const std::string folder = GetServerFolder(options);
    return ClaimFolder(folder) ? "" : "a game server is already running with the data in " + folder;
}

// Returns the address of the game server, or nothing for the one inside the game.
std::string FindServerUrl(const AppOptions& options) {
    if (!options.serverUrl.empty()) return options.serverUrl;
    auto shipped = GetShippedRemoteValues();
    return shipped["Server_Url"];
}

// A player who once started the game with sudo has files that belong to another user. If such files counted
// as missing, the game would replace them with empty ones.
bool CanReadAll(const std::string& folder) {
    if (access(folder.c_str(), R_OK | X_OK) != 0) return false;
    constexpr auto passOver =
        std::filesystem::directory_options::skip_permission_denied;  // such as a disk's lost+found
    std::error_code fault, ignored;
    std::filesystem::recursive_directory_iterator file(folder, passOver, fault), end;
    for (; !fault && file != end; file.increment(fault)) {
        const std::string path = file->path().string();
        if (!std::filesystem::is_directory(path, ignored) && access(path.c_str(), R_OK) != 0) return false;
    }
    return true;
}

bool Refuse(const AppOptions& options, std::string fault) {
    LogError(fault);
    // The dialog is as wide as its longest line, so give each sentence a line of its own.
    for (std::size_t end = 0; (end = fault.find(". ", end)) != std::string::npos;) fault[end + 1] = '\n';
    if (options.script.empty()) ShowFault(fault);
    return false;
}

// Does everything up to the request for the first scene. Returns false if the game cannot start; the log says
// why.
bool StartGame(const AppOptions& options, const DeveloperTools* tools) {
    RememberEarlierErrors(options.errorsBefore);
    if (const std::string fault = OpenPlayersFolder(options); !fault.empty()) return Refuse(options, fault);
    if (!HasFonts())
        return Refuse(options,
                      "There are no fonts to write with. Install the packages fonts-league-spartan, "
                      "fonts-gemunu-libre and fonts-dejavu-core");
    if (!options.headless) SeedRandom(GetWallTime());  // otherwise, every start would bring the same fight
    if (const std::string fault = LoadWholeContent(options); !fault.empty()) return Refuse(options, fault);
    const std::string serverUrl = FindServerUrl(options);
    const std::string fault = serverUrl.empty() ? ClaimServerFolder(options) : "";
    if (!fault.empty()) return Refuse(options, fault);
    if (options.script.empty()) StartSound();
    ChooseServer(GetServerFolder(options), serverUrl);
    SetScreenSize(FindScreenSize(options.size));
    if (options.developer) tools->start();
    const std::vector<std::string> scenes = ListSceneNames();
    if (!std::ranges::count(scenes, options.firstScene)) {
        LogError(fmt::format("there is no scene {}; the scenes are {}", options.firstScene,
                             fmt::join(scenes, ", ")));
        return false;
    }
    LoadScene(options.firstScene);
    return true;
}

bool AsksForDeveloperTools(const AppOptions& options) {
    return options.developer || !options.script.empty() || !options.content.empty() ||
           options.firstScene != AppOptions().firstScene;
}

int RunServerAlone(const AppOptions& options) {
    TheApplication().isServer = true;
    std::string fault = ClaimServerFolder(options);
    if (fault.empty()) fault = LoadWholeContent(options);
    if (fault.empty()) return RunServer(GetServerFolder(options), options.serverPort);
    LogError(fault);
    return failed;
}

// Game time stands still while a video covers the game.
void PlayFrame(float seconds) {
    const bool isCovered = !GetVideoOnScreen().empty();
    StepFrame(isCovered ? 0 : seconds, seconds);
}

void SayFarewell() {
    LeaveApp();
    FinishServing();
}

// Returns false if there is no display.
bool PlayByHand(const AppOptions& options) {
    const std::unique_ptr<Window> window =
        Window::Open("Rotvane", static_cast<int>(options.size.x), static_cast<int>(options.size.y),
                     options.drawing, SayFarewell);
    if (!window) return false;
    ServeInBackground();
    constexpr float secondsBetweenMends = 2;
    std::uint64_t played = 0;
    float secondsSinceMend = 0;
    const auto playFrame = [&](float seconds) {
        // The first picture does not wait for the sound system.
        if (played++ == 1) OpenLoudspeakers();
        secondsSinceMend += seconds;
        if (secondsSinceMend >= secondsBetweenMends) {
            secondsSinceMend = 0;
            MendSoundOutput();
        }
        PlayFrame(seconds);
    };
    PlayInWindow(*window, playFrame, options.frames);
    return true;
}

bool PlayScriptOf(const AppOptions& options, const DeveloperTools& tools) {
    ScriptHost host;
    host.playFrame = PlayFrame;
    host.stayAway = [](double seconds) {
        LeaveApp();
        secondsAway += seconds;
        ReturnToApp();
    };
    host.restart = [&](ScriptHost::Farewell farewell, std::size_t nextLine) {
        if (farewell == ScriptHost::Farewell::Yes) {
            LeaveApp();
            StepFrame(0);  // sends the requests that `LeaveApp` has made
        }
        RestartProcess(options, nextLine);
    };
    return tools.playScript(options.script, host, options.scriptLine);
}

}  // namespace

std::string OpenPlayersFolder(const AppOptions& options) {
    if (options.headless) TrustTheDisk();
    std::error_code fault;
    std::filesystem::create_directories(options.data, fault);
    if (fault) {
        return fmt::format(
            "Your progress cannot be saved in {}: {}. Choose another folder with --data FOLDER", options.data,
            fault.message());
    }
    if (!ClaimFolder(options.data)) return "the game is already running with the data in " + options.data;
    if (!CanReadAll(options.data))
        return fmt::format("Your progress in {} cannot be read. Do the files belong to another user?",
                           options.data);
    TheApplication().dataFolder = options.data;
    if (!options.verbose) OpenLogFile(options.data + "/log.txt");
    OpenDevice(options.data + "/device.json", options.headless ? "headless" : "");
    preferences::Open(options.data + "/preferences.json");
    OpenServices(options.data + "/services");
    if (options.headless) {
        UseTimeZone("UTC0");
        UseWallClock([before = options.secondsPlayed] {
            return headlessDay + std::llround((before + Now().realTime + secondsAway) * 1000);
        });
        WaitForHttpInEveryFrame();
    }
    return {};
}

int RunApp(std::vector<std::string> words, const DeveloperTools* tools) {
    PrepareHeap();
    std::ranges::replace(words, "-h", "--help");
    if (tools && words == std::vector<std::string>{"--help", "commands"}) {
        fmt::print("{}", tools->describeScripts());
        return 0;
    }
    AppOptions options;
    if (const std::string fault = ReadOptions(words, options); !fault.empty()) {
        fmt::print(stderr, "{}\n--help lists the options.\n", fault);
        return wrongOptions;
    }
    if (!tools && AsksForDeveloperTools(options)) {
        fmt::print(stderr, "This game is built without the developers' tools.\n");
        return wrongOptions;
    }
    if (options.help) {
        fmt::print("{}", DescribeOptions(tools ? Audience::Developers : Audience::Players));
        return 0;
    }
    if (options.version) {
        fmt::print("{}\n", TheApplication().version);
        return 0;
    }
    std::signal(SIGPIPE, SIG_IGN);  // writing to a closed terminal must not end the game
    if (options.serverPort >= 0) return RunServerAlone(options);
    if (!StartGame(options, tools)) return failed;
    const bool hasEndedWell = options.script.empty() ? PlayByHand(options) : PlayScriptOf(options, *tools);
    LeaveApp();
    UnloadEverything();
    StopSound();
    return hasEndedWell ? 0 : failed;
}
