#pragma once

#include <functional>
#include <string>

// One measurement: our way against a plain one that does the same, side by side in one run.
struct Comparison {
    std::string name;
    enum class Goal { TimesFaster, TimesTheCost } goal;
    double wanted;             // at least so many times faster, or at most so many times the cost
    double wantedSeconds = 0;  // at most, when not 0
    std::function<void()> ours, baseline;
};

// Runs both in turns, takes the best time of each, and prints the ratio with its goal.
void Compare(const Comparison& comparison);

// Each file here adds its own: `static const Benchmark drawing([] { ... Compare({...}); });`
struct Benchmark {
    explicit Benchmark(std::function<void()> run);
};
