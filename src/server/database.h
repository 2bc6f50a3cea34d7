#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

// One SQLite file. What players send reaches it only as bound values, never as a part of a statement.
class Database {
public:
    explicit Database(const std::string& file);
    ~Database();
    Database(const Database&) = delete;

    using Row = std::vector<std::string>;
    // Runs one statement, a value for each `?`. None, with an error in the log, when it failed.
    std::optional<std::vector<Row>> Run(const char* statement,
                                        std::initializer_list<std::string_view> values = {});
    // The same for a statement that has no rows to answer with.
    bool Change(const char* statement, std::initializer_list<std::string_view> values = {}) {
        return Run(statement, values).has_value();
    }
    // Runs all or nothing of what `work` does. Answers whether it is stored.
    template <class Work>
    bool RunTogether(Work work) {
        if (!Run("BEGIN IMMEDIATE")) return false;
        if (work() && Run("COMMIT")) return true;
        Run("ROLLBACK");
        return false;
    }

private:
    sqlite3* connection = nullptr;
};
