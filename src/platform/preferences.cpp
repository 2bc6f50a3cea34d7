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
    const auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : missing;
}

void Set(const std::string& key, Value value) {
    const auto [entry, isNew] = values.try_emplace(key, value);
    if (!isNew && entry->second == value) return;
    entry->second = std::move(value);
    changed = true;
}

}  // namespace

namespace preferences {

void Open(const std::string& path) {
    file = path;
    values.clear();
    changed = false;
    const FileContent content = ReadFile(file);
    if (content.state == FileContent::State::Missing || Read(content)) return;
    LogWarning(fmt::format("{}: damaged, the copy before is used", file));
    Read(ReadPreviousFile(file));
}

bool Has(const std::string& key) { return values.contains(key); }
int GetInt(const std::string& key, int missing) { return Get(key, missing); }
std::string GetText(const std::string& key, const std::string& missing) { return Get(key, missing); }

void SetInt(const std::string& key, int value) { Set(key, value); }
void SetText(const std::string& key, const std::string& value) { Set(key, value); }

void Delete(const std::string& key) { changed |= values.erase(key) > 0; }
void DeleteAll() {
    changed |= !values.empty();
    values.clear();
}

void Flush() {
    if (!changed || file.empty()) return;
    changed = false;
    nlohmann::json json = nlohmann::json::object();
    for (const auto& [key, value] : values) {
        std::visit([&](const auto& plain) { json[key] = plain; }, value);
    }
    WriteFileInBackground(file, json.dump(1, ' ', false, nlohmann::json::error_handler_t::replace),
                          [](bool isSafe) {
                              if (!isSafe) FinishAfter(secondsToNextTry, [] { changed = true; });
                          });
}

}  // namespace preferences
