#include "platform/log.h"

#include <fmt/core.h>

#include <cstdio>
#include <mutex>

namespace {

std::mutex mutex;  // for both: helper threads find errors, too
int errors = 0;
std::string lastError;

std::string WithoutMarks(std::string_view line) {
    std::string plain;
    for (std::size_t i = 0; i < line.size(); ++i) {
        const bool isMark = line.substr(i).starts_with("<color=") || line.substr(i).starts_with("</color>");
        const std::size_t end = isMark ? line.find('>', i) : std::string_view::npos;
        if (end != std::string_view::npos) {
            i = end;
        } else {
            plain += line[i];
        }
    }
    return plain;
}

}  // namespace

void LogInfo(std::string_view line) { fmt::print(stderr, "{}\n", WithoutMarks(line)); }
void LogWarning(std::string_view line) { fmt::print(stderr, "warning: {}\n", WithoutMarks(line)); }

void LogError(std::string_view line) {
    const std::lock_guard lock(mutex);
    ++errors;
    lastError = WithoutMarks(line);
    fmt::print(stderr, "error: {}\n", lastError);
}

int CountLoggedErrors() {
    const std::lock_guard lock(mutex);
    return errors;
}
void RememberEarlierErrors(int count) {
    const std::lock_guard lock(mutex);
    errors += count;
}
std::string GetLastLoggedError() {
    const std::lock_guard lock(mutex);
    return lastError;
}
