#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/periods.h"
#include "server/database.h"

// What the server stores about its players. The game writes their saves.
class UserRecords {
public:
    explicit UserRecords(Database& database);

    std::optional<std::string> FindSave(const std::string& user);
    // Stores a save; each player's last few are kept. Returns an HTTP status. A good save is never replaced
    // by a text that is not a save, has lost groups on its way, or arrives after a later save.
    int StoreSave(const std::string& user, std::string text);
    // Lets the player start over. His latest saves stay in an archive for about 30 days.
    bool Delete(const std::string& user);

    struct Save {
        std::string user, text;
    };
    // Returns the last save of the player whose id comes next after `user`. To go through all players, start
    // with "": reading all saves at once could take seconds and hundreds of megabytes.
    std::optional<Save> FindSaveAfter(const std::string& user);

    // Whether a new day, week, month or year (UTC) has begun since the player's last reset was confirmed.
    bool IsResetDue(const std::string& user, Period period);
    // Stores the time of the player's last save, which already contains the reset, and not the current time:
    // a confirmation that was sent before midnight may arrive after it.
    bool ConfirmReset(const std::string& user, Period period);

    // Whether the last week that the player's game has confirmed is over.
    bool HasOldWeek(const std::string& user);

    // Enters the player on a board that restarts every Monday.
    bool Enrol(const std::string& user, const std::string& board);
    // Returns the small group of players that this player competes with on the board, himself included. Empty
    // if he has not joined the board.
    std::vector<std::string> GetGroup(const std::string& user, const std::string& board);
    bool IsEnrolled(const std::string& user, const std::string& board);

    // Mails that the server offers to everyone. Each player can take each of them once.
    bool HasTakenMail(const std::string& user, const std::string& mail);
    bool TakeMail(const std::string& user, const std::string& mail);

private:
    enum class Saves { Current, Archived };
    bool KeepLast(const std::string& user, Saves which, int count);
    bool WriteReset(const std::string& user, Period period, std::int64_t time);

    Database& database;
};

std::string ThisWeek();  // the number of the current week

// The game marks the ids of its developers' devices, which do not compete with players.
inline bool IsMakersDevice(const std::string& user) { return user.starts_with('!'); }
