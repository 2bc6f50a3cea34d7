#pragma once

#include "devtools/play/shares.h"

// Reads a value from the game. `words` is its name and, for some values, what it is about: {"level",
// "Attack"}. Returns nothing if there is no such value.
std::optional<Reading> ReadGame(const Words& words);

// A condition of `until` or `expect` in a play script: "gold > 100", "level Attack >= 5", "screen Settings".
struct Condition {
    Words subject;
    std::string comparison;  // if empty, a number must be at least `wanted`, and a text must contain it
    std::string wanted;
};
Condition ReadCondition(const Words& words);

// Tests the condition, and stores the result in `holds`. Returns what is wrong with the condition itself, or
// an empty text.
std::string TestCondition(const Condition& condition, bool& holds);

std::string WriteReading(const Reading& reading);

// Remembers the current value for conditions like "gold > noted", even after a restart of the game. Returns
// why that is impossible, or an empty text.
std::string TakeNote(const Words& subject);
std::string GetNote(const Words& subject);  // empty if nothing was noted
