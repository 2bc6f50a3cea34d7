#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/periods.h"
#include "server/database.h"

// What the server keeps of its players. Their saves are texts of the game, which it only reads.
class UserRecords {
public:
    explicit UserRecords(Database& database);

    std::optional<std::string> FindSave(const std::string& user);
    // The last few texts stay. Answers the HTTP status: a text that is no save, lost groups on its way, or
    // arrives behind a later one, never replaces a good one.
    int StoreSave(const std::string& user, std::string text);
    // The player begins anew; the old texts stay in the archive for 30 days.
    bool Delete(const std::string& user);

    struct Save {
        std::string user, text;
    };
    // The last save of the player whose id follows this one. From "" on it leads through all players, who
    // together would take seconds and hundreds of megabytes.
    std::optional<Save> FindSaveAfter(const std::string& user);

    // A reset is due once its day, week, month or year (UTC) is a later one than when it was confirmed last.
    bool IsResetDue(const std::string& user, Period period);
    // Counts for the moment of the player's last save, which holds what was renewed: what was sent before
    // midnight may arrive behind it.
    bool ConfirmReset(const std::string& user, Period period);

    // Boards that begin anew every Monday, on which players meet a small group of others.
    bool Enrol(const std::string& user, const std::string& board);
    // Empty for who is not enrolled.
    std::vector<std::string> GetGroup(const std::string& user, const std::string& board);
    bool IsEnrolled(const std::string& user, const std::string& board);

    // Mails that the server opens again for everyone; each player gets each once.
    bool HasTakenMail(const std::string& user, const std::string& mail);
    bool TakeMail(const std::string& user, const std::string& mail);

private:
    enum class Saves { Current, Archived };
    bool KeepLast(const std::string& user, Saves which, int count);
    bool WriteReset(const std::string& user, Period period, std::int64_t time);

    Database& database;
};

std::string ThisWeek();  // its number

// The game marks the devices of its makers, who compete with nobody.
inline bool IsMakersDevice(const std::string& user) { return user.starts_with('!'); }
