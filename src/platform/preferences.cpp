#include "platform/preferences.h"

#include <fmt/format.h>

#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <variant>

#include "platform/files.h"
#include "platform/fingerprint.h"
#include "platform/finished_work.h"
#include "platform/log.h"

namespace {

constexpr double secondsToNextTry = 5;  // after a failed write

constexpr const char* promisesKey = "MarksBySave";
constexpr std::size_t mostPromises = 20;

using Value = std::variant<int, std::string>;
using Values = std::map<std::string, Value>;

std::string file;
Values values;
bool changed = false;
Values marks;  // stored only after a save; until then, they override `values`
bool hasNewMarks = false;
// The marks of each save that is on its way to the disk, by the save's fingerprint. They are written before
// the save. So if the game is killed, the next start can tell which of them were paid. If the save cannot be
// written, they stay until a later one is: any start before that may get that save from the server.
std::map<std::string, Values> promises;
std::set<std::string> underWay;  // fingerprints of the saves that are being written

Values FromJson(const nlohmann::json& json) {
    Values read;
    for (const auto& [key, value] : json.items()) {
        if (value.is_number_integer()) read[key] = value.get<int>();
        if (value.is_string()) read[key] = value.get<std::string>();
    }
    return read;
}

nlohmann::json ToJson(const Values& written) {
    nlohmann::json json = nlohmann::json::object();
    for (const auto& [key, value] : written) {
        std::visit([&](const auto& plain) { json[key] = plain; }, value);
    }
    return json;
}

bool Read(const FileContent& content) {
    const auto json = nlohmann::json::parse(content.text, nullptr, false);
    if (!json.is_object()) return false;
    values = FromJson(json);
    values.erase(promisesKey);  // in a damaged file, it may look like a value
    if (json.contains(promisesKey)) {
        for (const auto& [save, itsMarks] : json[promisesKey].items()) promises[save] = FromJson(itsMarks);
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

void Unmark(const std::string& key) {
    marks.erase(key);
    for (auto& [save, itsMarks] : promises) changed |= itsMarks.erase(key) > 0;
}

void Set(const std::string& key, Value value) {
    Unmark(key);
    Store(key, std::move(value));
}

void Mark(const std::string& key, Value value) {
    marks[key] = std::move(value);
    hasNewMarks = true;
}

void KeepPromise(const std::string& save) {
    const auto promise = promises.find(save);
    if (promise == promises.end()) return;
    for (const auto& [key, value] : promise->second) {
        Store(key, value);
        if (const auto mark = marks.find(key); mark != marks.end() && mark->second == value)
            marks.erase(mark);
    }
}

void ForgetOldPromises() {
    const auto isOld = [](const auto& promise) { return !underWay.contains(promise.first); };
    changed |= std::erase_if(promises, isOld) > 0;
}

std::string WriteValues() {
    nlohmann::json json = ToJson(values);
    for (const auto& [save, itsMarks] : promises) json[promisesKey][save] = ToJson(itsMarks);
    return json.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace

namespace preferences {

void Open(const std::string& path) {
    file = path;
    values.clear();
    promises.clear();
    changed = false;
    ForgetMarks();
    const FileContent content = ReadFile(file);
    if (content.state == FileContent::State::Missing || Read(content)) return;
    LogWarning(fmt::format("{}: damaged, so the previous copy is used", file));
    Read(ReadPreviousFile(file));
}

bool Has(const std::string& key) { return values.contains(key) || marks.contains(key); }
int GetInt(const std::string& key, int missing) { return Get(key, missing); }
std::string GetText(const std::string& key, const std::string& missing) { return Get(key, missing); }

void SetInt(const std::string& key, int value) { Set(key, value); }
void SetText(const std::string& key, const std::string& value) { Set(key, value); }

void Delete(const std::string& key) {
    Unmark(key);
    changed |= values.erase(key) > 0;
}
void DeleteAll() {
    changed |= !values.empty() || !promises.empty();
    values.clear();
    promises.clear();
    ForgetMarks();
}

void SetWithSave(const std::string& key, int value) { Mark(key, value); }
void SetWithSave(const std::string& key, const std::string& value) { Mark(key, value); }

bool HasNewMarks() { return hasNewMarks; }

std::function<void(bool)> TakeMarks(std::string_view save) {
    hasNewMarks = false;
    if (marks.empty()) return [](bool) {};
    if (promises.size() >= mostPromises) ForgetOldPromises();
    const std::string fingerprint = Fingerprint(save);
    promises[fingerprint] = marks;
    underWay.insert(fingerprint);
    changed = true;
    return [fingerprint](bool isSafe) {
        underWay.erase(fingerprint);
        if (!isSafe) return;
        KeepPromise(fingerprint);
        ForgetOldPromises();
    };
}

bool AreMarksUnderWay(std::string_view save) { return underWay.contains(Fingerprint(save)); }

void RecoverMarks(std::string_view loadedSave) { KeepPromise(Fingerprint(loadedSave)); }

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
