#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_requests.h"

namespace {

// Reports a reset to the server. It stays due until the server has received the report.
Routine ConfirmReset(const char* period, bool PersistencyManager::* isDue) {
    const std::string path = std::string("/api/Users/PlayerData/Post/") + period;
    const WebAnswer answer = co_await PostToServer(path, UserIdData{ClientServerConnection::UserID()});
    auto* saves = PersistencyManager::get();
    if (IsSuccessOrReport(answer) && saves) saves->*isDue = false;
}

}  // namespace

Routine ClientServerConnection::GetEveryResetData() {
    const std::pair<const char*, bool PersistencyManager::*> periods[] = {
        {"DailyReset", &PersistencyManager::dailyReset},
        {"WeeklyReset", &PersistencyManager::weeklyReset},
        {"MonthlyReset", &PersistencyManager::monthlyReset},
        {"YearlyReset", &PersistencyManager::yearlyReset},
    };
    for (const auto& [period, isDue] : periods) {
        const std::string path = std::string("/api/Users/PlayerData/Get/") + period;
        const WebAnswer answer = co_await PostToServer(path, UserIdData{UserID()});
        // Without an answer, nothing becomes due: an unreachable server gives no daily gifts.
        auto* saves = PersistencyManager::get();
        if (IsSuccessOrReport(answer) && saves) saves->*isDue = answer.text == "true";
    }
}

Routine ClientServerConnection::SetDailyReset() {
    return ConfirmReset("DailyReset", &PersistencyManager::dailyReset);
}
Routine ClientServerConnection::SetWeeklyReset() {
    return ConfirmReset("WeeklyReset", &PersistencyManager::weeklyReset);
}
Routine ClientServerConnection::SetMonthlyReset() {
    return ConfirmReset("MonthlyReset", &PersistencyManager::monthlyReset);
}
Routine ClientServerConnection::SetYearlyReset() {
    return ConfirmReset("YearlyReset", &PersistencyManager::yearlyReset);
}
