#pragma once

#include <string>

// From now on the whole log goes to this file, and the terminal shows only errors. When the file is full,
// ".previous" is added to its name, and a new file begins. Each has about `mostLogBytes` at most.
void OpenLogFile(const std::string& path);
constexpr long mostLogBytes = 256 * 1024;
