#include "devtools/builders/skin_files.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>
#include <vector>

#include "engine/content/content.h"
#include "platform/files.h"

namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

constexpr std::size_t lineWidth = 120;
constexpr std::string_view fieldLine = "\n      ", itemLine = "\n        ";

// --- Finding a place in a text that is valid JSON, with comments ---

struct Range {
    std::size_t begin, end;
};

// Finds the next token from `at` on: a text in quotes, a bracket, a comma, a colon or a plain word.
Range NextToken(std::string_view text, std::size_t at) {
    constexpr std::string_view blanks = " \t\r\n", signs = "{}[],:";
    while ((at = text.find_first_not_of(blanks, at)) < text.size() && text[at] == '/') {
        at = text[at + 1] == '*' ? text.find("*/", at + 2) + 2 : text.find('\n', at);
    }
    if (at >= text.size()) return {text.size(), text.size()};
    if (signs.find(text[at]) != signs.npos) return {at, at + 1};
    if (text[at] != '"') return {at, std::min(text.find_first_of(" \t\r\n,}]/", at), text.size())};
    std::size_t end = at + 1;
    while (text[end] != '"') end += text[end] == '\\' ? 2 : 1;
    return {at, end + 1};
}

Range NextValue(std::string_view text, std::size_t at) {
    const std::size_t begin = NextToken(text, at).begin;
    int depth = 0;
    do {
        const Range token = NextToken(text, at);
        const char first = text[token.begin];
        depth += (first == '{' || first == '[') - (first == '}' || first == ']');
        at = token.end;
    } while (depth > 0);
    return {begin, at};
}

struct Member {
    std::string name;
    Range value;
};

// Lists the members of the record that begins at `at`.
std::vector<Member> ListMembers(std::string_view text, std::size_t at) {
    std::vector<Member> members;
    for (Range name = NextToken(text, at + 1); text[name.begin] == '"';) {
        const Range value = NextValue(text, NextToken(text, name.end).end);
        members.push_back({Json::parse(text.substr(name.begin, name.end - name.begin)), value});
        const Range behind = NextToken(text, value.end);
        name = text[behind.begin] == ',' ? NextToken(text, behind.end) : behind;
    }
    return members;
}

std::optional<Range> FindMember(std::string_view text, std::size_t record, std::string_view name) {
    if (text[record] != '{') return {};
    const std::vector<Member> members = ListMembers(text, record);
    const auto found = std::ranges::find(members, name, &Member::name);
    return found == members.end() ? std::nullopt : std::optional(found->value);
}

bool IsJson(const std::string& text) { return Json::accept(text, /*ignore_comments=*/true); }

// Returns where the asset's record begins, or nothing if this text does not contain the asset.
std::optional<std::size_t> FindRecord(const std::string& text, const Asset& asset) {
    if (text.find('"' + asset.ID + '"') == text.npos || !IsJson(text)) return {};
    const auto assets = FindMember(text, NextToken(text, 0).begin, GetClassName(typeid(asset)));
    const auto record = assets ? FindMember(text, assets->begin, asset.ID) : std::nullopt;
    return record && text[record->begin] == '{' ? std::optional(record->begin) : std::nullopt;
}

// --- Writing in the authors' style ---

std::string WriteInLine(const Json& value) {
    if (!value.is_structured()) return value.dump();
    std::vector<std::string> parts;
    for (const auto& [name, part] : value.items()) {
        if (part == false) continue;  // a skin's pieces have only one switch, and it is off by default
        parts.push_back((value.is_object() ? Json(name).dump() + ": " : "") + WriteInLine(part));
    }
    const std::string inside = fmt::format("{}", fmt::join(parts, ", "));
    return value.is_object() ? "{" + inside + "}" : "[" + inside + "]";
}

// Puts each record of a list on a line of its own.
std::string WriteValue(const Json& value) {
    if (!value.is_array() || value.empty() || !value.front().is_object()) return WriteInLine(value);
    std::string text;
    for (const Json& item : value)
        text += fmt::format("{}{}{}", text.empty() ? "[" : ",", itemLine, WriteInLine(item));
    return text + "]";
}

void SetField(std::string& text, std::size_t record, const std::string& name, const Json& value) {
    if (const std::optional<Range> old = FindMember(text, record, name)) {
        text.replace(old->begin, old->end - old->begin, WriteValue(value));
        return;
    }
    const std::vector<Member> members = ListMembers(text, record);
    const std::size_t end = members.empty() ? record + 1 : members.back().value.end;
    const std::string field = Json(name).dump() + ": " + WriteValue(value);
    const bool fits = !members.empty() && end - text.rfind('\n', end - 1) + field.size() + 2 < lineWidth;
    text.insert(end, fmt::format("{}{}{}", members.empty() ? "" : ",", fits ? " " : fieldLine, field));
}

// --- The file ---

// Does not call `WriteFile` for the file itself, which would leave a backup copy among the content.
std::string Replace(const fs::path& file, const std::string& text) {
    const std::string draft = file.string() + ".draft";
    std::error_code fault;
    const bool isWritten = WriteFile(draft, text);
    // Keep the file's permissions: `WriteFile` is for players' files, and makes them private.
    if (isWritten) fs::permissions(draft, fs::status(file).permissions(), fault);
    if (isWritten) fs::rename(draft, file, fault);
    DeleteFile(draft);
    return isWritten && !fault ? "" : file.filename().string() + " cannot be written";
}

std::string WriteIntoContent(const Asset& asset, const std::string& folder, const Json& fields) {
    std::error_code fault;
    for (fs::recursive_directory_iterator entry(folder, fault), end; !fault && entry != end;
         entry.increment(fault)) {
        if (entry->path().extension() != ".json") continue;
        std::string text = ReadFile(entry->path()).text;
        const std::optional<std::size_t> record = FindRecord(text, asset);
        if (!record) continue;
        for (const auto& [name, value] : fields.items()) SetField(text, *record, name, value);
        return Replace(entry->path(), text);
    }
    return fmt::format("no readable file in {} holds \"{}\"", folder, asset.ID);
}

}  // namespace

std::string SaveSkin(Asset& skin, const std::string& contentFolder, const std::function<void()>& change) {
    const VisitFields visit = [&](FieldList& fields) { skin.Fields(fields); };
    const Json before = Json::parse(WriteFields(visit));
    change();
    const Json after = Json::parse(WriteFields(visit));

    Json changed = Json::object(), undone = Json::object();
    for (const auto& [name, value] : after.items()) {
        if (before.value(name, Json()) == value) continue;
        changed[name] = value;
        undone[name] = before.value(name, Json());
    }
    const std::string fault = WriteIntoContent(skin, contentFolder, changed);
    if (!fault.empty()) ReadFields(undone.dump(), visit);
    return fault;
}
