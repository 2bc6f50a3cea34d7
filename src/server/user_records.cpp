#include "server/user_records.h"

#include <algorithm>
#include <charconv>

#include "framework/number_text.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/wall_clock.h"
#include "records/save_text.h"
#include "server/http_status.h"

namespace {

constexpr std::size_t longestSave = 40000;  // bytes; 27,000 are usual, and no player reaches 33,000
constexpr int savesKept = 5;
constexpr int archivedSavesKept = 20;
constexpr std::int64_t timeInArchive = 30LL * 24 * 60 * 60 * 1000;  // milliseconds
constexpr int groupSize = 30;

std::vector<std::string> FirstColumn(const std::optional<std::vector<Database::Row>>& rows) {
    std::vector<std::string> column;
    for (const Database::Row& row : rows.value_or(std::vector<Database::Row>{})) column.push_back(row[0]);
    return column;
}

// Returns whether this save arrives after a later one, because the game had given up on sending it. If the
// last save is more than a minute ahead of the clock, the clock was set back, and the new save is not late. A
// few seconds are normal: saves in quick succession are dated a second apart.
bool IsLate(const SaveGroups& save, const SaveGroups& last) {
    const auto time = GetSaveTime(last);
    return GetSaveTime(save) < time && time <= DateTime::FromUnixMilliseconds(GetWallTime()) + 60;
}

// Returns where the save ends. Text after the last known group is cut off, unless a newer game sent it.
std::size_t FindEnd(const std::string& save) {
    const SaveGroups groups(save);
    std::string_view version = GetAttribute(groups[SaveGroup::DatetimeUTCnow], 1);  // "v7"
    if (version.starts_with('v')) version.remove_prefix(1);
    int ofGame = 0, own = 0;
    if (ReadInt(version, ofGame) && ReadInt(TheApplication().version, own) && ofGame > own)
        return save.size();
    return static_cast<std::size_t>(groups.texts[groups.count - 1].end() - save.data()) + 1;
}

}  // namespace

std::string ThisWeek() { return std::to_string(CountPeriods(Period::Weekly, GetWallTime())); }

UserRecords::UserRecords(Database& database) : database(database) {
    database.Run("PRAGMA journal_mode = WAL");
    // If every save waited for the disk, only a quarter as many players could play at once. A power loss may
    // undo the last few seconds, but the players' devices still have those later saves, and the later save
    // wins.
    database.Run("PRAGMA synchronous = NORMAL");
    database.Run(R"(
        CREATE TABLE IF NOT EXISTS saves
        (number INTEGER PRIMARY KEY, user TEXT NOT NULL, text TEXT NOT NULL, time INTEGER NOT NULL,
         archived INTEGER NOT NULL DEFAULT 0))");
    database.Run("CREATE INDEX IF NOT EXISTS savesOfUser ON saves (user, archived)");
    database.Run("CREATE INDEX IF NOT EXISTS savesInArchive ON saves (time) WHERE archived = 1");
    database.Run(R"(
        CREATE TABLE IF NOT EXISTS resets
        (user TEXT, period INTEGER, time INTEGER, PRIMARY KEY (user, period)))");
    database.Run(R"(
        CREATE TABLE IF NOT EXISTS enrolments
        (user TEXT, board TEXT, week INTEGER, place INTEGER, PRIMARY KEY (user, board, week)))");
    database.Run("CREATE INDEX IF NOT EXISTS placesOfWeek ON enrolments (board, week, place)");
    database.Run("CREATE TABLE IF NOT EXISTS mails (user TEXT, mail TEXT, PRIMARY KEY (user, mail))");
}

std::optional<std::string> UserRecords::FindSave(const std::string& user) {
    const auto rows = database.Run(
        "SELECT text FROM saves WHERE user = ? AND archived = 0 ORDER BY number DESC LIMIT 1", {user});
    return rows && !rows->empty() ? std::optional(rows->front()[0]) : std::nullopt;
}

int UserRecords::StoreSave(const std::string& user, std::string text) {
    if (text.size() > longestSave) return http::tooLarge;
    if (!IsIdentifier(user) || !IsSaveText(text)) return http::badRequest;
    text.resize(FindEnd(text));
    const std::optional<std::string> before = FindSave(user);
    if (before == text) return http::ok;
    if (before) {
        const SaveGroups save(text), last(*before);
        if (save.count < last.count || IsLate(save, last)) return http::conflict;
    }
    const bool stored = database.RunTogether([&] {
        return database.Run("INSERT INTO saves (user, text, time) VALUES (?, ?, ?)",
                            {user, text, std::to_string(GetWallTime())}) &&
               KeepLast(user, Saves::Current, savesKept) &&
               database.Run("DELETE FROM saves WHERE archived = 1 AND time < ?",
                            {std::to_string(GetWallTime() - timeInArchive)});
    });
    return stored ? http::ok : http::serverError;
}

bool UserRecords::KeepLast(const std::string& user, Saves which, int count) {
    return database.Change(R"(
        DELETE FROM saves WHERE user = ?1 AND archived = ?2 AND number NOT IN
        (SELECT number FROM saves WHERE user = ?1 AND archived = ?2 ORDER BY number DESC LIMIT ?3))",
                           {user, which == Saves::Archived ? "1" : "0", std::to_string(count)});
}

bool UserRecords::Delete(const std::string& user) {
    return database.RunTogether([&] {
        return database.Run("UPDATE saves SET archived = 1, time = ? WHERE user = ? AND archived = 0",
                            {std::to_string(GetWallTime()), user}) &&
               KeepLast(user, Saves::Archived, archivedSavesKept) &&
               database.Run("DELETE FROM resets WHERE user = ?", {user}) &&
               database.Run("DELETE FROM enrolments WHERE user = ?", {user}) &&
               database.Run("DELETE FROM mails WHERE user = ?", {user});
    });
}

std::optional<UserRecords::Save> UserRecords::FindSaveAfter(const std::string& user) {
    const auto rows = database.Run(R"(
        SELECT user, text FROM saves WHERE number =
        (SELECT MAX(number) FROM saves WHERE archived = 0 AND user =
         (SELECT MIN(user) FROM saves WHERE archived = 0 AND user > ?)))",
                                   {user});
    return rows && !rows->empty() ? std::optional(Save{rows->front()[0], rows->front()[1]}) : std::nullopt;
}

bool UserRecords::IsResetDue(const std::string& user, Period period) {
    const auto rows = database.Run("SELECT time FROM resets WHERE user = ? AND period = ?",
                                   {user, std::to_string(static_cast<int>(period))});
    if (!rows) return false;
    std::int64_t confirmed = 0;
    if (!rows->empty()) {
        const std::string& text = rows->front()[0];
        std::from_chars(text.data(), text.data() + text.size(), confirmed);
    }
    const auto periodsSince = CountPeriods(period, GetWallTime()) - CountPeriods(period, confirmed);
    // If the clock was far ahead at the last confirmation, count from now. Otherwise, nothing would be due
    // until that date.
    if (periodsSince < 0) WriteReset(user, period, GetWallTime());
    return periodsSince > 0;
}

bool UserRecords::HasOldWeek(const std::string& user) {
    const auto rows = database.Run("SELECT time FROM resets WHERE user = ? AND period = ?",
                                   {user, std::to_string(static_cast<int>(Period::Weekly))});
    return rows && !rows->empty() && IsResetDue(user, Period::Weekly);
}

bool UserRecords::ConfirmReset(const std::string& user, Period period) {
    const std::string save = FindSave(user).value_or("");
    const auto renewed = TarselDateTimeParser::CreateDateTimeFromString(
        GetAttribute(SaveGroups(save)[SaveGroup::DailyResetTime], 1));
    const std::int64_t now = GetWallTime();
    return WriteReset(user, period, renewed ? std::min(renewed->ToUnixMilliseconds(), now) : now);
}

bool UserRecords::WriteReset(const std::string& user, Period period, std::int64_t time) {
    return database.Change("INSERT OR REPLACE INTO resets (user, period, time) VALUES (?, ?, ?)",
                           {user, std::to_string(static_cast<int>(period)), std::to_string(time)});
}

bool UserRecords::Enrol(const std::string& user, const std::string& board) {
    return database.Change(R"(
        INSERT OR IGNORE INTO enrolments (user, board, week, place)
        SELECT ?1, ?2, ?3, IFNULL(MAX(place) + 1, 0) FROM enrolments WHERE board = ?2 AND week = ?3)",
                           {user, board, ThisWeek()});
}

std::vector<std::string> UserRecords::GetGroup(const std::string& user, const std::string& board) {
    return FirstColumn(database.Run(R"(
        SELECT other.user FROM enrolments own CROSS JOIN enrolments other
        ON other.board = own.board AND other.week = own.week
        AND other.place >= own.place / ?4 * ?4 AND other.place < (own.place / ?4 + 1) * ?4
        WHERE own.user = ?1 AND own.board = ?2 AND own.week = ?3 ORDER BY other.place)",
                                    {user, board, ThisWeek(), std::to_string(groupSize)}));
}

bool UserRecords::IsEnrolled(const std::string& user, const std::string& board) {
    const auto rows = database.Run("SELECT 1 FROM enrolments WHERE user = ? AND board = ? AND week = ?",
                                   {user, board, ThisWeek()});
    return rows && !rows->empty();
}

bool UserRecords::HasTakenMail(const std::string& user, const std::string& mail) {
    const auto rows = database.Run("SELECT 1 FROM mails WHERE user = ? AND mail = ?", {user, mail});
    return !rows || !rows->empty();
}

bool UserRecords::TakeMail(const std::string& user, const std::string& mail) {
    return database.Change("INSERT OR IGNORE INTO mails (user, mail) VALUES (?, ?)", {user, mail});
}
