#include "platform/preferences.h"

#include <fmt/format.h>

#include <map>
#include <nlohmann/json.hpp>
#include <variant>

#include "platform/files.h"
#include "platform/finished_work.h"
#include "platform/log.h"

namespace {

constexpr double secondsToNextTry = 5;  // after a failed write

using Value = std::variant<int, std::string>;

std::string file;
std::map<std::string, Value> values;
bool changed = false;
std::map<std::string, Value> marks;  // wait for a save, and hide the values of their keys meanwhile
bool hasNewMarks = false;

bool Read(const FileContent& content) {
    const auto json = nlohmann::json::parse(content.text, nullptr, false);
    if (!json.is_object()) return false;
    for (const auto& [key, value] : json.items()) {
        if (value.is_number_integer()) values[key] = value.get<int>();
        if (value.is_string()) values[key] = value.get<std::string>();
    }
    return true;
}

template <class T>
T Get(const std::string& key, const T& missing) {
    const auto& store = marks.contains(key) ? marks : values;
    const auto found = store.find(key);
    const T* value = found == store.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : missing;
}

void Store(const std::string& key, Value value) {
    const auto [entry, isNew] = values.try_emplace(key, value);
    if (!isNew && entry->second == value) return;
    entry->second = std::move(value);
    changed = true;
}

void Set(const std::string& key, Value value) {
    marks.erase(key);
    Store(key, std::move(value));
}

void Mark(const std::string& key, Value value) {
    marks[key] = std::move(value);
    hasNewMarks = true;
}

std::string WriteValues() {
    nlohmann::json json = nlohmann::json::object();
    for (const auto& [key, value] : values) {
        std::visit([&](const auto& plain) { json[key] = plain; }, value);
    }
    return json.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace

namespace preferences {

void Open(const std::string& path) {
    file = path;
    values.clear();
    changed = false;
    ForgetMarks();
    const FileContent content = ReadFile(file);
    if (content.state == FileContent::State::Missing || Read(content)) return;
    LogWarning(fmt::format("{}: damaged, the copy before is used", file));
    Read(ReadPreviousFile(file));
}

bool Has(const std::string& key) { return values.contains(key) || marks.contains(key); }
int GetInt(const std::string& key, int missing) { return Get(key, missing); }
std::string GetText(const std::string& key, const std::string& missing) { return Get(key, missing); }

void SetInt(const std::string& key, int value) { Set(key, value); }
void SetText(const std::string& key, const std::string& value) { Set(key, value); }

void Delete(const std::string& key) {
    marks.erase(key);
    changed |= values.erase(key) > 0;
}
void DeleteAll() {
    changed |= !values.empty();
    values.clear();
    ForgetMarks();
}

void SetWithSave(const std::string& key, int value) { Mark(key, value); }
void SetWithSave(const std::string& key, const std::string& value) { Mark(key, value); }

bool HasNewMarks() { return hasNewMarks; }

std::function<void()> TakeMarks() {
    hasNewMarks = false;
    return [saved = marks] {
        for (const auto& [key, value] : saved) {
            const auto mark = marks.find(key);
            if (mark == marks.end()) continue;  // set plainly or deleted meanwhile
            Store(key, value);
            if (mark->second == value) marks.erase(mark);
        }
    };
}

void ForgetMarks() {
    marks.clear();
    hasNewMarks = false;
}

void Flush() {
    if (!changed || file.empty()) return;
    changed = false;
    WriteFileInBackground(file, WriteValues(), [](bool isSafe) {
        if (!isSafe) FinishAfter(secondsToNextTry, [] { changed = true; });
    });
}

bool FlushAndWait() {
    changed = !file.empty() && !WriteFile(file, WriteValues());
    return !changed;
}

}  // namespace preferences
