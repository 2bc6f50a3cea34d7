#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "server/database.h"

// The switches and numbers that every game fetches when it starts. Operators may change their file at any
// time, so a fault in it never stops the server. Each fault is logged at the start and after each change of
// the file, and a date when it passes.
class LiveSettings {
public:
    LiveSettings(Database& database, std::string file);

    // Returns the settings as JSON, or nothing if the file has a syntax error. Where the file names no end of
    // the season, this sends the server's own.
    std::optional<std::string> Write();

private:
    std::map<std::string, std::string> Read();

    Database& database;
    const std::string file;
    std::optional<std::string> checkedText;  // the file's text when it was last read
    std::vector<std::string> knownFaults;    // in that text
    std::map<std::string, std::string> lastReadable;
};
