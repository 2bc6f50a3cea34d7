#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "bench.h"

namespace {

constexpr int rounds = 25;
constexpr double roundSeconds = 0.01;  // at least: a single call may be too short for the clock

bool allReached = true;

std::vector<std::function<void()>>& Benchmarks() {
    static std::vector<std::function<void()>> benchmarks;
    return benchmarks;
}

double MeasureSeconds(const std::function<void()>& work, int times) {
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i) work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count() / times;
}

int FindTimes(const std::function<void()>& work) {
    work();  // the first time fills caches
    return std::max(1, static_cast<int>(roundSeconds / std::max(1e-9, MeasureSeconds(work, 1))));
}

}  // namespace

Benchmark::Benchmark(std::function<void()> run) { Benchmarks().push_back(std::move(run)); }

void Compare(const Comparison& comparison) {
    const int oursTimes = FindTimes(comparison.ours), baselineTimes = FindTimes(comparison.baseline);
    double ours = 1e9, baseline = 1e9;
    for (int i = 0; i < rounds; ++i) {
        ours = std::min(ours, MeasureSeconds(comparison.ours, oursTimes));
        baseline = std::min(baseline, MeasureSeconds(comparison.baseline, baselineTimes));
    }
    const bool wantsFaster = comparison.goal == Comparison::Goal::TimesFaster;
    const double ratio = wantsFaster ? baseline / ours : ours / baseline;
    const bool isQuick = comparison.wantedSeconds == 0 || ours <= comparison.wantedSeconds;
    const bool reached = isQuick && (wantsFaster ? ratio >= comparison.wanted : ratio <= comparison.wanted);
    allReached &= reached;
    fmt::print("{:<62} {:9.3f} ms {:9.3f} ms {:6.1f}x {} (goal: {} {}x)\n", comparison.name, ours * 1000,
               baseline * 1000, ratio, wantsFaster ? "faster  " : "the cost",
               wantsFaster ? "at least" : "at most", comparison.wanted);
    if (!reached) fmt::print("    misses its goal\n");
}

int main() {
    fmt::print("{:<62} {:>12} {:>12}   ratio\n", "", "ours", "baseline");
    for (const auto& run : Benchmarks()) run();
    return allReached ? 0 : 1;
}
