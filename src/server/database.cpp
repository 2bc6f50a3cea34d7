#include "server/database.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <chrono>
#include <filesystem>
#include <utility>

#include "platform/log.h"

Database::Database(const std::string& file) {
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
    if (sqlite3_open(file.c_str(), &connection) != SQLITE_OK) {
        LogError(fmt::format("{}: {}", file, sqlite3_errmsg(connection)));
    }
    sqlite3_busy_timeout(connection, 1000);
    const auto verdict = Run("PRAGMA quick_check(1)");
    if (!verdict || verdict->front()[0] == "ok") return;
    LogError(fmt::format("{}: {}", file, verdict->front()[0]));
    ++failures;
    isDamaged = true;
}

Database::~Database() {
    for (const auto& [text, statement] : prepared) sqlite3_finalize(statement);
    sqlite3_close(connection);
}

std::optional<std::vector<Database::Row>> Database::Run(const char* text,
                                                        std::initializer_list<std::string_view> values) {
    std::vector<Row> rows;
    sqlite3_stmt*& statement = prepared[text];
    int result = statement ? SQLITE_OK : sqlite3_prepare_v2(connection, text, -1, &statement, nullptr);
    int place = 0;
    for (const std::string_view value : values) {
        sqlite3_bind_text(statement, ++place, value.empty() ? "" : value.data(),
                          static_cast<int>(value.size()), SQLITE_STATIC);
    }
    while (result == SQLITE_OK || result == SQLITE_ROW) {
        result = sqlite3_step(statement);
        if (result != SQLITE_ROW) break;
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            const auto* data = static_cast<const char*>(sqlite3_column_blob(statement, column));
            row.emplace_back(data ? data : "",
                             static_cast<std::size_t>(sqlite3_column_bytes(statement, column)));
        }
    }
    if (result != SQLITE_DONE) {
        // One cause, such as a full disk, can make every save fail: log it only once an hour.
        const std::string cause = sqlite3_errmsg(connection);
        const auto now = std::chrono::steady_clock::now();
        if (std::exchange(lastCause, cause) != cause || now >= nextReport) {
            nextReport = now + std::chrono::hours(1);
            LogError(fmt::format("the server's database: {}, at: {}", cause, text));
        }
        ++failures;
        isDamaged |= result == SQLITE_CORRUPT || result == SQLITE_NOTADB;
    }
    sqlite3_reset(statement);
    if (statement) sqlite3_clear_bindings(statement);  // the bindings point to the caller's texts
    return result == SQLITE_DONE ? std::optional(std::move(rows)) : std::nullopt;
}

// On a full disk, SQLite may already have rolled back by itself.
void Database::TakeBack() {
    if (!sqlite3_get_autocommit(connection)) Run("ROLLBACK");
}
