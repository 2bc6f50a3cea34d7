#pragma once

#include "devtools/play/readings.h"

// What `until` and `expect` test in a play script: "gold > 100", "level Attack >= 5", "screen Settings".
struct Condition {
    std::vector<std::string> subject;
    std::string comparison;  // empty: a number must be reached, a text be there
    std::string wanted;
};
Condition ReadCondition(const std::vector<std::string>& words);

// Answers what is wrong with the condition itself, or nothing and whether it holds.
std::string TestCondition(const Condition& condition, bool& holds);

std::string WriteReading(const Reading& reading);
std::optional<double> ReadNumber(const std::string& text);  // none: the whole text is no number

// Remembers what can be read now, for conditions like "gold > noted", also behind a restart of the game.
// Answers why it cannot, or nothing.
std::string TakeNote(const std::vector<std::string>& subject);
