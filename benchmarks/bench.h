#pragma once

#include <functional>
#include <source_location>
#include <string>

// One measurement: our code against a baseline in the same run, such as a plain version that does the same.
struct Comparison {
    std::string name;
    enum class Goal { TimesFaster, TimesTheCost } goal;
    double wanted;  // at least this many times faster, or at most this many times the cost
    std::function<void()> ours, baseline;
    // If the two versions need different worlds, these functions set them up. Their time is not measured.
    std::function<void()> beforeOurs = [] {}, beforeBaseline = [] {};
};

// Runs both versions in turn, takes the best time of each, and prints the ratio with its goal.
void Compare(const Comparison& comparison);

// For work without a plain version to compare it with: prints the best time with its goal.
void Measure(const std::string& name, double wantedSeconds, const std::function<void()>& work);

// For work that can only be done once, and for figures other than times: prints the figure with its goal.
enum class Limit { AtMost, AtLeast };
void Report(const std::string& name, double figure, const std::string& unit, Limit limit, double wanted);

// Returns this thread's processor time, which other programs affect far less than the wall time.
double MeasureProcessorSeconds(const std::function<void()>& work);

// Registers a benchmark. Each one runs in a process of its own. `./bench FILE` runs only those of one file:
// `static const Benchmark drawing([] { ... Compare({...}); });`
struct Benchmark {
    explicit Benchmark(std::function<void()> run,
                       std::source_location place = std::source_location::current());
};
