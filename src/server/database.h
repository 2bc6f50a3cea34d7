#pragma once

#include <chrono>
#include <initializer_list>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

// An SQLite database. What players send reaches it only as bound values, never as a part of a statement.
class Database {
public:
    // Opens the file and checks it for damage.
    explicit Database(const std::string& file);
    static constexpr const char* inMemory = ":memory:";  // instead of a file name
    ~Database();
    Database(const Database&) = delete;

    using Row = std::vector<std::string>;
    // Runs one statement, with a value for each `?`. Returns null if it fails.
    std::optional<std::vector<Row>> Run(const char* statement,
                                        std::initializer_list<std::string_view> values = {});
    // Like `Run`, for statements that return no rows. Returns whether it worked.
    bool Change(const char* statement, std::initializer_list<std::string_view> values = {}) {
        return Run(statement, values).has_value();
    }
    // Runs `work` in one transaction, and undoes its changes if it returns false. Returns whether they were
    // stored. Calls can be nested: if one fails, the changes of all are undone.
    template <class Work>
    bool RunTogether(Work work) {
        if (!Run("SAVEPOINT together")) return false;
        if (work() && Run("RELEASE together")) return true;
        TakeBack();
        return false;
    }

    int CountFailures() const { return failures; }
    bool IsDamaged() const { return isDamaged; }  // not just busy or full, but permanently unusable

private:
    void TakeBack();

    sqlite3* connection = nullptr;
    std::map<std::string, sqlite3_stmt*> prepared;  // parsing a statement can take longer than running it
    int failures = 0;
    std::string lastCause;                             // why a query failed last
    std::chrono::steady_clock::time_point nextReport;  // until then, the same cause is not logged again
    bool isDamaged = false;
};
