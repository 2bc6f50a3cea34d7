#pragma once

#include "devtools/play/shares.h"

// `words` is a name and, for some, what it is about: {"level", "Attack"}. None: nothing of the kind is there.
std::optional<Reading> ReadGame(const Words& words);

// What `until` and `expect` test in a play script: "gold > 100", "level Attack >= 5", "screen Settings".
struct Condition {
    Words subject;
    std::string comparison;  // empty: a number must be reached, these words stand in a text
    std::string wanted;
};
Condition ReadCondition(const Words& words);

// Answers what is wrong with the condition itself, or nothing and whether it holds.
std::string TestCondition(const Condition& condition, bool& holds);

std::string WriteReading(const Reading& reading);

// Remembers what can be read now, for conditions like "gold > noted", also behind a restart of the game.
// Answers why it cannot, or nothing.
std::string TakeNote(const Words& subject);
std::string GetNote(const Words& subject);  // empty where none was taken
