#include <fmt/core.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <map>

#include "bench.h"

namespace {

constexpr int rounds = 25;
constexpr double roundSeconds = 0.01;  // the shortest round; a single call may be too short to measure

bool allReached = true;

// All benchmarks, by the names of their files.
std::multimap<std::string, std::function<void()>>& Benchmarks() {
    static std::multimap<std::string, std::function<void()>> benchmarks;
    return benchmarks;
}

double MeasureSeconds(const std::function<void()>& work, int times) {
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i) work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count() / times;
}

int FindTimes(const std::function<void()>& work) {
    work();  // the first call fills the caches
    return std::max(1, static_cast<int>(roundSeconds / std::max(1e-9, MeasureSeconds(work, 1))));
}

void Judge(bool reached) {
    allReached &= reached;
    if (!reached) fmt::print("    misses its goal\n");
}

// Runs a benchmark in a process of its own, so that it finds no drawings, memory or settings from another
// one. Returns whether it reached its goals.
bool RunApart(const std::function<void()>& run) {
    std::fflush(stdout);
    const pid_t process = fork();
    if (process == 0) {
        run();
        std::exit(allReached ? 0 : 1);
    }
    int status = 0;
    if (process < 0 || waitpid(process, &status, 0) < 0 || !WIFEXITED(status)) {
        fmt::print("    a benchmark did not come to its end\n");
        return false;
    }
    return WEXITSTATUS(status) == 0;
}

}  // namespace

Benchmark::Benchmark(std::function<void()> run, std::source_location place) {
    Benchmarks().emplace(std::filesystem::path(place.file_name()).stem().string(), std::move(run));
}

void Measure(const std::string& name, double wantedSeconds, const std::function<void()>& work) {
    const int times = FindTimes(work);
    double best = 1e9;
    for (int i = 0; i < rounds; ++i) best = std::min(best, MeasureSeconds(work, times));
    fmt::print("{:<62} {:9.3f} ms (goal: at most {:.3g} ms)\n", name, best * 1000, wantedSeconds * 1000);
    Judge(best <= wantedSeconds);
}

void Report(const std::string& name, double figure, const std::string& unit, Limit limit, double wanted) {
    fmt::print("{:<62} {:9.1f} {} (goal: {} {:.4g} {})\n", name, figure, unit,
               limit == Limit::AtMost ? "at most" : "at least", wanted, unit);
    Judge(limit == Limit::AtMost ? figure <= wanted : figure >= wanted);
}

double MeasureProcessorSeconds(const std::function<void()>& work) {
    const auto read = [] {
        timespec spent = {};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &spent);
        return static_cast<double>(spent.tv_sec) + static_cast<double>(spent.tv_nsec) * 1e-9;
    };
    const double begin = read();
    work();
    return read() - begin;
}

void Compare(const Comparison& comparison) {
    comparison.beforeOurs();
    const int oursTimes = FindTimes(comparison.ours);
    comparison.beforeBaseline();
    const int baselineTimes = FindTimes(comparison.baseline);
    double ours = 1e9, baseline = 1e9;
    for (int i = 0; i < rounds; ++i) {
        comparison.beforeOurs();
        ours = std::min(ours, MeasureSeconds(comparison.ours, oursTimes));
        comparison.beforeBaseline();
        baseline = std::min(baseline, MeasureSeconds(comparison.baseline, baselineTimes));
    }
    const bool wantsFaster = comparison.goal == Comparison::Goal::TimesFaster;
    const double ratio = wantsFaster ? baseline / ours : ours / baseline;
    const bool reached = wantsFaster ? ratio >= comparison.wanted : ratio <= comparison.wanted;
    fmt::print("{:<62} {:9.3f} ms {:9.3f} ms {:6.1f}x {} (goal: {} {}x)\n", comparison.name, ours * 1000,
               baseline * 1000, ratio, wantsFaster ? "faster  " : "the cost",
               wantsFaster ? "at least" : "at most", comparison.wanted);
    Judge(reached);
}

int main(int count, char** words) {
    const std::string only = count > 1 ? words[1] : "";
    if (!only.empty() && !Benchmarks().contains(only)) {
        fmt::print(stderr, "There is no benchmarks/{}.cpp\n", only);
        return 2;
    }
    fmt::print("{:<62} {:>12} {:>12}   ratio\n", "", "ours", "baseline");
    bool hasMissed = false;
    for (const auto& [file, run] : Benchmarks()) {
        if (only.empty() || file == only) hasMissed |= !RunApart(run);
    }
    return hasMissed ? 1 : 0;
}
