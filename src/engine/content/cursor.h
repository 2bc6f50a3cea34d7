#pragma once

#include <nlohmann/json.hpp>

#include "engine/content/field_list.h"

using Json = nlohmann::ordered_json;

// The place in the JSON that a FieldList is reading or writing. Only for the source files of this folder.
struct FieldList::Cursor {
    enum class Mode { Reading, Writing, Checking };
    struct Scope {
        Json* json = nullptr;  // null while checking
        std::string path;      // "rounds[2]"
        bool isList = false;
        std::size_t next = 0;            // in a list: the index of the next item
        std::vector<std::string> names;  // in a record: all fields that were visited
    };

    Mode mode = Mode::Reading;
    std::string place;  // `gear.json "rifle_3"`, written before every fault
    std::vector<std::string>& faults;
    std::vector<Scope> scopes = {};

    bool IsWriting() const { return mode == Mode::Writing; }
    bool IsChecking() const { return mode == Mode::Checking; }

    // Returns the field's value; or null while checking, or if the file does not name the field.
    Json* Next(const char* name);
    void Open(Json* json, std::string path, bool isList = false);
    void Close();  // reports fields in the file that the code does not know
    std::string PathOf(const char* name) const;
    void Complain(const std::string& path, std::string_view what) const;
};

// Returns ` (damage?)` if one of the names is similar to `wrong`, otherwise nothing.
std::string GuessName(std::string_view wrong, const std::vector<std::string>& names);
