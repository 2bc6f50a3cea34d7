#pragma once

#include <string>

#include "engine/content/field_list.h"

// The bodies of requests to the game server: JSON objects with these members in this order. Numbers, too,
// are sent as texts. The names are the server's.

struct UserIdData {
    std::string Id;
    void Fields(FieldList& fields) { fields("Id", Id); }
};
struct UserPersistentData : UserIdData {
    std::string PlayerPrefs;  // the whole save text
    void Fields(FieldList& fields) {
        UserIdData::Fields(fields);
        fields("PlayerPrefs", PlayerPrefs);
    }
};
struct UserDeviceData : UserIdData {
    std::string DeviceModel, OperativeSystem, Version;
    void Fields(FieldList& fields) {
        UserIdData::Fields(fields);
        fields("DeviceModel", DeviceModel);
        fields("OperativeSystem", OperativeSystem);
        fields("Version", Version);
    }
};
struct UserValidationPayload {
    UserPersistentData User;
    void Fields(FieldList& fields) { fields("User", User); }
};
struct DungeonLevel {
    std::string Level;
    void Fields(FieldList& fields) { fields("Level", Level); }
};
struct DungeonPayload : DungeonLevel {
    std::string Id;
    void Fields(FieldList& fields) {
        DungeonLevel::Fields(fields);
        fields("Id", Id);
    }
};
struct SpecialOpsLevelPayload {
    std::string Level;
    void Fields(FieldList& fields) { fields("Level", Level); }
};
struct SpecialOpsZonePayload {
    std::string Id, Zone, Reward;
    void Fields(FieldList& fields) {
        fields("Id", Id);
        fields("Zone", Zone);
        fields("Reward", Reward);
    }
};
struct DailyLoginData {
    std::string DailyLoginId;
    void Fields(FieldList& fields) { fields("DailyLoginId", DailyLoginId); }
};
struct LeaderboardPayload : UserIdData {
    std::string LeaderboardId;
    void Fields(FieldList& fields) {
        UserIdData::Fields(fields);
        fields("LeaderboardId", LeaderboardId);
    }
};
struct ResetableLeaderboardUser : UserIdData {
    std::string Document;
    void Fields(FieldList& fields) {
        UserIdData::Fields(fields);
        fields("Document", Document);
    }
};
