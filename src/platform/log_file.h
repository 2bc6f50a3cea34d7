#pragma once

#include <string>

// From now on the whole log goes to this file, and the terminal shows only errors. A full file becomes the
// copy beside it, so the two never take more than twice `mostLogBytes`.
void OpenLogFile(const std::string& path);
constexpr long mostLogBytes = 256 * 1024;
