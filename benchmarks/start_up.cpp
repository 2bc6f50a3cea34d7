#include <spawn.h>
#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <vector>

#include <fcntl.h>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <unistd.h>
#include "bench.h"

// How long a well-off player waits for the first picture after tapping the icon. Both programs end right
// after it.

namespace {

// Runs a program. If it fails, the benchmark ends: it would only measure how fast the program gives up.
void RunProgram(std::vector<std::string> words) {
    std::vector<char*> pointers;
    for (std::string& word : words) pointers.push_back(word.data());
    pointers.push_back(nullptr);
    posix_spawn_file_actions_t quietly;
    posix_spawn_file_actions_init(&quietly);
    for (const int output : {STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&quietly, output, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    int status = 0;
    const bool hasEndedWell =
        posix_spawn(&process, pointers[0], &quietly, nullptr, pointers.data(), environ) == 0 &&
        waitpid(process, &status, 0) == process && status == 0;
    posix_spawn_file_actions_destroy(&quietly);
    if (hasEndedWell) return;
    fmt::print(stderr, "{} fails\n", fmt::join(words, " "));
    std::exit(1);
}

const Benchmark startUp([] {
    // These drivers work on any machine. They show and play nothing.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    namespace fs = std::filesystem;
    const fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
    const std::string data = (fs::temp_directory_path() / "bench_start_up").string();
    const std::string script = data + ".play";
    std::ofstream(script) << "rich\nexpect playable\n";
    RunProgram({programs / "game", "--headless", "--script", script, "--data", data});
    Compare({.name = "start to the first frame, against a bare SDL program",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 5,
             .ours = [&] { RunProgram({programs / "game", "--frames", "1", "--data", data}); },
             .baseline = [&] { RunProgram({programs / "bare_window"}); }});
    fs::remove_all(data);
    fs::remove(script);
});

}  // namespace
