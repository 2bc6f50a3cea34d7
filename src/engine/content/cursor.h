#pragma once

#include <nlohmann/json.hpp>

#include "engine/content/field_list.h"

using Json = nlohmann::ordered_json;

// Where a FieldList stands in the JSON it reads or writes. For the source files of this folder.
struct FieldList::Cursor {
    enum class Mode { Reading, Writing, Checking };
    struct Scope {
        Json* json = nullptr;  // none while checking
        std::string path;      // "rounds[2]"
        bool isList = false;
        std::size_t next = 0;            // in a list
        std::vector<std::string> names;  // in a record: all fields that were visited
    };

    Mode mode = Mode::Reading;
    std::string place;  // `gear.json "rifle_3"`, before every fault
    std::vector<std::string>& faults;
    std::vector<Scope> scopes = {};

    bool IsWriting() const { return mode == Mode::Writing; }
    bool IsChecking() const { return mode == Mode::Checking; }

    // The field's value; none when the file does not name it, and while checking.
    Json* Next(const char* name);
    void Open(Json* json, std::string path, bool isList = false);
    void Close();  // reports what the file names and nobody asked for
    std::string PathOf(const char* name) const;
    void Complain(const std::string& path, std::string_view what) const;
};

// ` (damage?)` when one of the names is close to `wrong`, else nothing.
std::string GuessName(std::string_view wrong, const std::vector<std::string>& names);
