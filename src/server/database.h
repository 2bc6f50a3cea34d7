#pragma once

#include <initializer_list>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

// One SQLite file. What players send reaches it only as bound values, never as a part of a statement.
class Database {
public:
    // The whole file is checked first.
    explicit Database(const std::string& file);
    static constexpr const char* inMemory = ":memory:";  // in place of a file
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
    // Runs all or nothing of what `work` does. Answers whether it is stored. `work` may use this, too.
    template <class Work>
    bool RunTogether(Work work) {
        if (!Run("SAVEPOINT together")) return false;
        if (work() && Run("RELEASE together")) return true;
        TakeBack();
        return false;
    }

    int CountFailures() const { return failures; }
    bool IsDamaged() const { return isDamaged; }  // not just busy or full: it will never work again

private:
    void TakeBack();

    sqlite3* connection = nullptr;
    std::map<std::string, sqlite3_stmt*> prepared;  // understanding one takes longer than running it
    int failures = 0;
    std::string lastCause;
    bool isDamaged = false;
};
