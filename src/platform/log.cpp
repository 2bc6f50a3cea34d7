#include "platform/log.h"

#include <fmt/core.h>

#include <cstdio>
#include <mutex>

#include "platform/log_file.h"

namespace {

std::mutex mutex;  // guards everything below, because other threads also log
int errors = 0;
std::string lastError;
std::string filePath;  // empty if everything goes to the terminal
std::FILE* file = nullptr;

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

void OpenFile() {
    if (file) std::fclose(file);
    file = std::fopen(filePath.c_str(), "ae");
}

// If the disk is full, only this line is lost.
void WriteToFile(const std::string& line) {
    if (!file) return;
    std::fputs(line.c_str(), file);
    std::fflush(file);
    if (std::ftell(file) < mostLogBytes) return;
    std::rename(filePath.c_str(), (filePath + ".previous").c_str());
    OpenFile();
}

void Note(std::string_view kind, std::string_view line) {
    const std::string text = fmt::format("{}{}\n", kind, WithoutMarks(line));
    const std::lock_guard lock(mutex);
    if (filePath.empty()) std::fputs(text.c_str(), stderr);
    WriteToFile(text);
}

}  // namespace

void OpenLogFile(const std::string& path) {
    const std::lock_guard lock(mutex);
    filePath = path;
    OpenFile();
}

void LogInfo(std::string_view line) { Note("", line); }
void LogWarning(std::string_view line) { Note("warning: ", line); }

void LogError(std::string_view line) {
    const std::lock_guard lock(mutex);
    ++errors;
    lastError = WithoutMarks(line);
    const std::string text = fmt::format("error: {}\n", lastError);
    std::fputs(text.c_str(), stderr);
    WriteToFile(text);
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
