#include "devtools/play/script/conditions.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cstdlib>
#include <sstream>

#include "records/player/resources.h"
#include "records/shared.h"

namespace {

const Words comparisons = {"=", "!=", "<", "<=", ">", ">="};

// Notes are kept in the environment, which outlives a restart of the game.
std::string NameNote(const Words& subject) { return fmt::format("NOTED {}", fmt::join(subject, " ")); }

// Returns how much of a resource the player has, by its name in the content: "gold", "gems".
std::optional<Reading> ReadWallet(const std::string& kind) {
    const ResourceAmount* held =
        Shared<ResourceInstanceListSO>().Find(FindAsset<ResourceConfigurationSO>(kind));
    if (!held) return {};
    return held->GetModel()->resourceType == ResourceDataType::isIdleNumber
               ? held->amountIdleNumber.ToDouble()
               : held->amountInteger;
}

// Adds up "noted+5+5".
std::optional<double> AddUp(const std::string& sum, const Words& subject) {
    double total = 0;
    std::istringstream parts(sum);
    for (std::string part; std::getline(parts, part, '+');) {
        const std::optional<double> number = ReadNumber(part == "noted" ? GetNote(subject) : part);
        if (!number) return {};
        total += *number;
    }
    return total;
}

}  // namespace

std::optional<Reading> ReadGame(const Words& words) {
    if (words.empty()) return {};
    const auto& readings = ListShares<RegisteredReading>();
    const auto reading = std::ranges::find(readings, words[0], &RegisteredReading::name);
    return reading == readings.end() ? ReadWallet(words[0])
                                     : (*reading)->read({words.begin() + 1, words.end()});
}

Condition ReadCondition(const Words& words) {
    static const Words answeredByYes = {"seen", "hidden", "pressable", "blocked"};
    if (words.size() == 2 && std::ranges::count(answeredByYes, words[0])) return {words, "=", "1"};
    Condition condition;
    condition.wanted = words.back();
    condition.subject.assign(words.begin(), words.end() - 1);
    if (!condition.subject.empty() &&
        std::ranges::find(comparisons, condition.subject.back()) != comparisons.end()) {
        condition.comparison = condition.subject.back();
        condition.subject.pop_back();
    }
    if (condition.wanted == "noted") condition.wanted = GetNote(condition.subject);
    if (condition.wanted.starts_with("noted+")) {
        if (const auto sum = AddUp(condition.wanted, condition.subject))
            condition.wanted = fmt::format("{}", *sum);
    }
    return condition;
}

std::string TestCondition(const Condition& condition, bool& holds) {
    const std::optional<Reading> reading = ReadGame(condition.subject);
    if (!reading) return fmt::format("there is no reading \"{}\"", fmt::join(condition.subject, " "));
    const std::string &how = condition.comparison, &wanted = condition.wanted;
    if (const auto* text = std::get_if<std::string>(&*reading)) {
        if (!how.empty() && how != "=" && how != "!=") return "a text can only be compared with = or !=";
        // Both signs are strict: "=" means the whole text, and "!=" means that these words are nowhere in it.
        const bool stands = fmt::format(" {} ", *text).find(fmt::format(" {} ", wanted)) != std::string::npos;
        holds = how == "=" ? *text == wanted : stands != (how == "!=");
        return {};
    }
    const double value = std::get<double>(*reading);
    const std::optional<double> limit = ReadNumber(wanted);
    if (!limit) return fmt::format("\"{}\" is not a number", wanted);
    holds = how == "="    ? value == *limit
            : how == "!=" ? value != *limit
            : how == "<"  ? value < *limit
            : how == "<=" ? value <= *limit
            : how == ">"  ? value > *limit
                          : value >= *limit;
    return {};
}

std::string WriteReading(const Reading& reading) {
    if (const auto* text = std::get_if<std::string>(&reading)) return *text;
    return fmt::format("{}", std::get<double>(reading));
}

std::string TakeNote(const Words& subject) {
    const std::optional<Reading> reading = ReadGame(subject);
    if (!reading) return "nothing to read";
    setenv(NameNote(subject).c_str(), WriteReading(*reading).c_str(), 1);
    return {};
}

std::string GetNote(const Words& subject) {
    const char* note = std::getenv(NameNote(subject).c_str());
    return note ? note : "";
}
