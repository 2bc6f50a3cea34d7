#include "engine/content/field_list.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <limits>

#include "engine/art_files.h"
#include "engine/color_text.h"
#include "engine/content/content.h"
#include "engine/content/cursor.h"
#include "engine/content/prefab.h"
#include "engine/drawing/pictures.h"

namespace {

// Returns how many letters must be changed, added or left out to turn one word into the other.
std::size_t CountChanges(std::string_view from, std::string_view to) {
    std::vector<std::size_t> row(to.size() + 1);
    for (std::size_t j = 0; j <= to.size(); ++j) row[j] = j;
    for (std::size_t i = 1; i <= from.size(); ++i) {
        std::size_t diagonal = std::exchange(row[0], i);
        for (std::size_t j = 1; j <= to.size(); ++j) {
            const std::size_t replaced = diagonal + (from[i - 1] != to[j - 1]);
            diagonal = row[j];
            row[j] = std::min({replaced, row[j] + 1, row[j - 1] + 1});
        }
    }
    return row.back();
}

std::string NeedKind(const char* kind, const Json& json) {
    return fmt::format("must be {}{}", kind, json.is_string() ? ", without quotes" : "");
}

// Converts a float so that 0.1 is written as 0.1, not with all the digits of the nearest float.
double ToShortDouble(float value) { return std::stod(fmt::format("{}", value)); }

}  // namespace

std::string GuessName(std::string_view wrong, const std::vector<std::string>& names) {
    std::size_t fewest = 2 + wrong.size() / 4;  // a name that needs this many changes is not a good guess
    std::string guess;
    for (const std::string& name : names) {
        const std::size_t changes = CountChanges(wrong, name);
        if (changes < fewest) {
            fewest = changes;
            guess = " (" + name + "?)";
        }
    }
    return guess;
}

// --- Cursor ---

Json* FieldList::Cursor::Next(const char* name) {
    Scope& scope = scopes.back();
    if (scope.isList) ++scope.next;
    if (IsChecking()) return nullptr;
    if (scope.isList) {
        if (IsWriting()) scope.json->push_back(nullptr);
        return &(*scope.json)[scope.next - 1];
    }
    if (IsWriting()) return &(*scope.json)[name];
    scope.names.push_back(name);
    const auto found = scope.json->find(name);
    return found == scope.json->end() ? nullptr : &*found;
}

void FieldList::Cursor::Open(Json* json, std::string path, bool isList) {
    scopes.push_back({json, std::move(path), isList});
}

void FieldList::Cursor::Close() {
    const Scope& scope = scopes.back();
    if (mode == Mode::Reading && !scope.isList) {
        for (const auto& [name, value] : scope.json->items()) {
            if (std::find(scope.names.begin(), scope.names.end(), name) != scope.names.end()) continue;
            Complain(scope.path, fmt::format("no field \"{}\"{}", name, GuessName(name, scope.names)));
        }
    }
    scopes.pop_back();
}

std::string FieldList::Cursor::PathOf(const char* name) const {
    const Scope& scope = scopes.back();
    if (scope.isList) {
        return scope.next == 0 ? scope.path : fmt::format("{}[{}]", scope.path, scope.next - 1);
    }
    return scope.path.empty() ? name : scope.path + "." + name;
}

void FieldList::Cursor::Complain(const std::string& path, std::string_view what) const {
    std::string fault = place;
    if (!path.empty()) fault += (fault.empty() ? "" : ": ") + path;
    faults.push_back(fault + (fault.empty() ? "" : ": ") + std::string(what));
}

// --- Single values ---

void FieldList::Complain(const char* name, std::string_view what) {
    cursor.Complain(cursor.PathOf(name), what);
}

namespace {

using Cursor = FieldList::Cursor;

template <class Number>
void VisitWhole(Cursor& cursor, const char* name, Number& value) {
    Json* json = cursor.Next(name);
    if (cursor.IsChecking() && value < 0) cursor.Complain(cursor.PathOf(name), "must not be below 0");
    if (!json) return;
    if (cursor.IsWriting()) {
        *json = value;
        return;
    }
    const bool fits = json->is_number_integer() &&
                      (!json->is_number_unsigned() ||
                       json->get<std::uint64_t>() <= std::numeric_limits<std::int64_t>::max()) &&
                      json->get<std::int64_t>() >= std::numeric_limits<Number>::min() &&
                      json->get<std::int64_t>() <= std::numeric_limits<Number>::max();
    if (fits) {
        value = json->get<Number>();
    } else {
        cursor.Complain(cursor.PathOf(name), NeedKind("a whole number", *json));
    }
}

template <class Vector, std::size_t Count>
void VisitVector(Cursor& cursor, const char* name, Vector& value, float Vector::* const (&parts)[Count]) {
    Json* json = cursor.Next(name);
    if (!json) return;
    if (cursor.IsWriting()) {
        *json = Json::array();
        for (const auto part : parts) json->push_back(ToShortDouble(value.*part));
        return;
    }
    const bool fits =
        json->is_array() && json->size() == Count &&
        std::all_of(json->begin(), json->end(), [](const Json& part) { return part.is_number(); });
    if (!fits) {
        cursor.Complain(cursor.PathOf(name), fmt::format("must be {} numbers in []", Count));
        return;
    }
    for (std::size_t i = 0; i < Count; ++i) value.*parts[i] = (*json)[i].template get<float>();
}

// True for "icons/coin" or "places/city/sky_1". Such a text must name a picture, unless its field holds a
// name.
bool LooksLikePicture(std::string_view text) {
    const auto fits = [](unsigned char sign) { return std::isalnum(sign) || sign == '_' || sign == '/'; };
    return text.find('/') != text.npos && std::islower(static_cast<unsigned char>(text.front())) &&
           std::ranges::all_of(text, fits);
}

bool HasPart(std::string_view field, std::initializer_list<std::string_view> parts) {
    return std::ranges::any_of(parts, [&](auto part) { return field.find(part) != field.npos; });
}

// True for "gearSprite", "tipIcon" or "picture". Such fields must name a picture, so "coin" in place of
// "icons/coin" is reported as well.
bool HoldsPicture(std::string_view field) { return HasPart(field, {"prite", "icon", "Icon", "picture"}); }

// True for "nameGear", "zoneName" or "title". A weapon may be called "and/or", which is no picture.
bool HoldsName(std::string_view field) { return HasPart(field, {"name", "Name", "itle"}); }

}  // namespace

void FieldList::operator()(const char* name, bool& value) {
    Json* json = cursor.Next(name);
    if (!json) return;
    if (cursor.IsWriting()) {
        *json = value;
    } else if (json->is_boolean()) {
        value = json->get<bool>();
    } else {
        Complain(name, NeedKind("true or false", *json));
    }
}

void FieldList::operator()(const char* name, int& value) { VisitWhole(cursor, name, value); }
void FieldList::operator()(const char* name, std::int64_t& value) { VisitWhole(cursor, name, value); }

void FieldList::operator()(const char* name, float& value) {
    double wide = ToShortDouble(value);
    (*this)(name, wide);
    if (cursor.IsWriting()) return;
    if (std::isfinite(static_cast<float>(wide))) {
        value = static_cast<float>(wide);
    } else {
        Complain(name, "is too large");
    }
}

void FieldList::operator()(const char* name, double& value) {
    Json* json = cursor.Next(name);
    if (!json) return;
    if (cursor.IsWriting()) {
        *json = value;
    } else if (json->is_number()) {
        value = json->get<double>();
    } else {
        Complain(name, NeedKind("a number", *json));
    }
}

void FieldList::operator()(const char* name, std::string& value) {
    Text(name, value);
    if (!cursor.IsChecking() || value.empty() || !HasArt()) return;
    const bool isPicture = HoldsPicture(name) || (LooksLikePicture(value) && !HoldsName(name));
    if (isPicture && !HasPicture(value)) Complain(name, "there is no drawing \"" + value + "\"");
}

void FieldList::operator()(const char* name, Color& value) {
    std::string text = WriteColor(value);
    if (!Text(name, text)) return;
    const std::optional<Color> color = ReadColor(text);
    if (!color) return Complain(name, "must be a colour like \"#BF9D27\"");
    value = *color;
}

void FieldList::operator()(const char* name, Vec2& value) {
    VisitVector(cursor, name, value, {&Vec2::x, &Vec2::y});
}
void FieldList::operator()(const char* name, Vec3& value) {
    VisitVector(cursor, name, value, {&Vec3::x, &Vec3::y, &Vec3::z});
}

void FieldList::operator()(const char* name, Prefab& value) {
    std::string prefab = value.GetName();
    if (Text(name, prefab)) value = Prefab(prefab);
    if (!cursor.IsChecking() || HasPrefab(prefab)) return;
    Complain(name, value ? "there is no prefab \"" + prefab + "\"" : "names no prefab");
}

bool FieldList::Text(const char* name, std::string& text) {
    Json* json = cursor.Next(name);
    if (!json) return false;
    if (cursor.IsWriting()) {
        *json = text;
        return false;
    }
    // A big number may be written without quotes: 1500 is read as the text "1500".
    if (json->is_string() || json->is_number()) {
        text = json->is_string() ? json->get<std::string>() : json->dump();
        return true;
    }
    Complain(name, "must be a text");
    return false;
}

int FieldList::Choose(const char* name, int value, const EnumNames& names) {
    const bool known = value >= 0 && value < static_cast<int>(names.size());
    std::string text(known ? names[value] : "");
    if (!Text(name, text)) return value;
    const auto found = std::find(names.begin(), names.end(), text);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    Complain(name,
             fmt::format("unknown value \"{}\"{}", text, GuessName(text, {names.begin(), names.end()})));
    return value;
}

// --- Records, lists, other assets ---

bool FieldList::Open(const char* name) {
    Json* json = cursor.Next(name);
    if (!json && !cursor.IsChecking()) return false;
    if (cursor.IsWriting()) *json = Json::object();
    if (json && !json->is_object()) {
        Complain(name, "must be fields in {}");
        return false;
    }
    cursor.Open(json, cursor.PathOf(name));
    return true;
}

int FieldList::OpenList(const char* name, int count) {
    Json* json = cursor.Next(name);
    if (!json && !cursor.IsChecking()) return -1;
    if (cursor.IsWriting()) *json = Json::array();
    if (json && !json->is_array()) {
        Complain(name, "must be a list in []");
        return -1;
    }
    cursor.Open(json, cursor.PathOf(name), true);
    return cursor.mode == Cursor::Mode::Reading ? static_cast<int>(json->size()) : count;
}

void FieldList::Close() { cursor.Close(); }

bool FieldList::IsChecking() const { return cursor.IsChecking(); }

Asset* FieldList::Refer(const char* name, Asset* asset, const std::type_info& type, bool (*fits)(Asset*)) {
    std::string id = asset ? asset->ID : "";
    if (!Text(name, id)) {
        if (cursor.IsChecking() && !asset) Complain(name, "names no " + GetClassName(type));
        return asset;
    }
    if (id.empty()) return nullptr;
    for (Asset* candidate : FindAssets(id)) {
        if (fits(candidate)) return candidate;
    }
    std::vector<std::string> known;
    for (const auto& candidate : AllAssets()) {
        if (fits(candidate.get())) known.push_back(candidate->ID);
    }
    Complain(name, fmt::format("no {} \"{}\"{}", GetClassName(type), id, GuessName(id, known)));
    return nullptr;
}
