#include "devtools/play/conditions.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cstdlib>

namespace {

const std::vector<std::string> comparisons = {"=", "!=", "<", "<=", ">", ">="};

// Notes are kept in the environment, which outlives a restart of the game.
std::string NameNote(const std::vector<std::string>& subject) {
    return fmt::format("NOTED {}", fmt::join(subject, " "));
}

}  // namespace

Condition ReadCondition(const std::vector<std::string>& words) {
    Condition condition;
    condition.wanted = words.back();
    condition.subject.assign(words.begin(), words.end() - 1);
    if (!condition.subject.empty() &&
        std::ranges::find(comparisons, condition.subject.back()) != comparisons.end()) {
        condition.comparison = condition.subject.back();
        condition.subject.pop_back();
    }
    if (condition.wanted == "noted") {
        const char* note = std::getenv(NameNote(condition.subject).c_str());
        condition.wanted = note ? note : "";
    }
    return condition;
}

std::string TestCondition(const Condition& condition, bool& holds) {
    const std::optional<Reading> reading = ReadGame(condition.subject);
    if (!reading) return fmt::format("nothing to read as \"{}\"", fmt::join(condition.subject, " "));
    const std::string &how = condition.comparison, &wanted = condition.wanted;
    if (const auto* text = std::get_if<std::string>(&*reading)) {
        if (!how.empty() && how != "=" && how != "!=") return "a text is only equal or not";
        // Of several, like open screens, one is enough.
        const std::string list = " " + *text + " ";
        holds = (*text == wanted || list.find(" " + wanted + " ") != std::string::npos) != (how == "!=");
        return {};
    }
    const double value = std::get<double>(*reading);
    const std::optional<double> limit = ReadNumber(wanted);
    if (!limit) return fmt::format("\"{}\" is no number", wanted);
    holds = how == "="    ? value == *limit
            : how == "!=" ? value != *limit
            : how == "<"  ? value < *limit
            : how == "<=" ? value <= *limit
            : how == ">"  ? value > *limit
                          : value >= *limit;
    return {};
}

std::optional<double> ReadNumber(const std::string& text) {
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::string WriteReading(const Reading& reading) {
    if (const auto* text = std::get_if<std::string>(&reading)) return *text;
    return fmt::format("{}", std::get<double>(reading));
}

std::string TakeNote(const std::vector<std::string>& subject) {
    const std::optional<Reading> reading = ReadGame(subject);
    if (!reading) return "nothing to read";
    setenv(NameNote(subject).c_str(), WriteReading(*reading).c_str(), 1);
    return {};
}
