#pragma once

#include <functional>
#include <source_location>
#include <string>

// One measurement: our way against a plain one that does the same, side by side in one run.
struct Comparison {
    std::string name;
    enum class Goal { TimesFaster, TimesTheCost } goal;
    double wanted;             // at least so many times faster, or at most so many times the cost
    double wantedSeconds = 0;  // at most, when not 0
    std::function<void()> ours, baseline;
    // For two that need different worlds: each is called before its turn, and is not measured.
    std::function<void()> beforeOurs = [] {}, beforeBaseline = [] {};
};

// Runs both in turns, takes the best time of each, and prints the ratio with its goal.
void Compare(const Comparison& comparison);

// For what has no plain way beside it: prints the best time with its goal.
void Measure(const std::string& name, double wantedSeconds, const std::function<void()>& work);

// For what happens only once, or is no time: prints a figure with its goal.
enum class Limit { AtMost, AtLeast };
void Report(const std::string& name, double figure, const std::string& unit, Limit limit, double wanted);

// What this thread spends on it: other programs on the machine change that far less than the wall time.
double MeasureProcessorSeconds(const std::function<void()>& work);

// Each file here adds its own, which runs in a process of its own. `./bench FILE` runs it alone:
// `static const Benchmark drawing([] { ... Compare({...}); });`
struct Benchmark {
    explicit Benchmark(std::function<void()> run,
                       std::source_location place = std::source_location::current());
};
