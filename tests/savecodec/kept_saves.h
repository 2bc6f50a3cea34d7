#pragma once

#include <string>

#include "platform/files.h"

// Returns the text of a file in saves/. The files have a line for each group, so that people can compare
// them.
inline std::string ReadKeptSave(const std::string& file) {
    std::string text = ReadFile("tests/savecodec/saves/" + file).text;
    std::erase(text, '\n');
    return text;
}
