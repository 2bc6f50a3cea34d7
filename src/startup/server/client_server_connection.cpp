#include "startup/server/client_server_connection.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "framework/server_session.h"
#include "platform/device.h"
#include "platform/fingerprint.h"
#include "platform/log.h"
#include "platform/wall_clock.h"
#include "startup/server/server_error_manager.h"
#include "startup/server/server_requests.h"

namespace {

const NamedAsset<ServerUrlModelSO> gameServer("game_server");
const NamedAsset<ServerUrlModelSO> testServer("test_server");
const NamedAsset<AdminIDsSO> admins("admins");
constexpr int ticksBetweenFetches = 120;              // seconds
constexpr float secondsAfterFailure = 10;             // before the server's time is requested again
constexpr std::int64_t year2001 = 1'000'000'000'000;  // the first time that has 13 digits

// Without its last digit, today's time looks like one from before 2001. But if the device's clock is that far
// off, such a time is right: the server inside the game uses that clock.
bool IsCut(std::int64_t milliseconds) { return milliseconds < year2001 && GetWallTime() >= year2001; }

std::optional<DateTime> ReadTime(const std::string& text) {
    std::int64_t milliseconds = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), milliseconds);
    if (error != std::errc() || end != text.data() + text.size() || IsCut(milliseconds)) return {};
    return DateTime::FromUnixMilliseconds(milliseconds);
}

}  // namespace

void ClientServerConnection::Wake() {
    SingleCopy::Wake();
    if (get() != this) return;
    if (auto* url = gameServer.Get()) serverUrlGetter = url->GetNewInstance();
    if (auto* url = testServer.Get()) testServerUrl = url->url;
    adminIDsSO = admins;
    const std::string& identifier = TheDevice().uniqueIdentifier;
    GetServerSession() = {.userID = IsAdminDevice() ? "!" + identifier : identifier};
    GetUTCDateTimeFromNetwork();
}

const std::string& ClientServerConnection::UserID() { return GetServerSession().userID; }
std::string ClientServerConnection::PublicID() { return Fingerprint(UserID()); }
DateTime ClientServerConnection::NetworkTime() { return GetServerSession().networkTime; }

bool ClientServerConnection::IsAdminDevice() const {
    if (!adminIDsSO) return false;
    const std::vector<std::string>& admins = adminIDsSO->adminIDs;
    return std::ranges::find(admins, TheDevice().uniqueIdentifier) != admins.end();
}

// --- The clock ---

void ClientServerConnection::GetUTCDateTimeFromNetwork() {
    StartRoutine(GetNetworkTime([](DateTime time) { GetServerSession().networkTime = time; }));
}

Routine ClientServerConnection::GetNetworkTime(std::function<void(DateTime)> callback) {
    const WebAnswer answer = co_await GetFromServer("/api/Users/Time");
    const std::optional<DateTime> time = answer.IsSuccess() ? ReadTime(answer.text) : std::nullopt;
    if (time) {
        callback(*time);
        StartTimeCoroutine();
        TimeUpdated.Raise();
        co_return;
    }
    const bool isUnreadable = IsSuccessOrReport(answer);
    if (isUnreadable) LogWarning("The server's clock cannot be read: " + answer.text.substr(0, 40));
    // If the request failed, use the device's clock. After an unreadable answer, do so only if no time is
    // known yet, because the start of the game waits for one.
    if (!isUnreadable || !NetworkTime().IsKnown()) callback(DateTime::FromUnixMilliseconds(GetWallTime()));
    // Until the server's time can be read, the clock ticks on from what is known.
    StartTimeCoroutine();
    if (!laterFetch.IsRunning()) laterFetch = StartRoutine(FetchTimeLater());
}

Routine ClientServerConnection::FetchTimeLater() {
    co_await RealSeconds(secondsAfterFailure);
    GetUTCDateTimeFromNetwork();
}

void ClientServerConnection::StartTimeCoroutine() {
    if (!TimeCoroutine.IsRunning()) TimeCoroutine = StartRoutine(UpdateDateTimeFromNetwork());
}

Routine ClientServerConnection::UpdateDateTimeFromNetwork() {
    const double start = Now().realTime;
    for (int tick = 1; tick <= ticksBetweenFetches; ++tick) {
        // Each wait ends a little late. The next one makes up for it, so that no countdown falls behind.
        co_await RealSeconds(static_cast<float>(start + tick - Now().realTime));
        DateTime& time = GetServerSession().networkTime;
        time = time + 1;
    }
    GetUTCDateTimeFromNetwork();
}

// --- Shared by all requests ---

Send GetFromServer(const std::string& path, int timeoutSeconds) {
    return Send({WebRequest::Method::Get,
                 ClientServerConnection::serverUrlGetter->Url() + path,
                 "",
                 {{"Content-Type", "application/json"}},
                 timeoutSeconds});
}

Send PostText(const std::string& path, const std::string& body, int timeoutSeconds) {
    return Send({WebRequest::Method::Post,
                 ClientServerConnection::serverUrlGetter->Url() + path,
                 body,
                 {{"Content-Type", "application/json"}},
                 timeoutSeconds});
}

std::string DescribeFailure(const WebAnswer& answer) {
    return answer.error.empty() ? fmt::format("status {}", answer.status) : answer.error;
}

void ReportStatus(const WebAnswer& answer) {
    auto* errors = Singleton<ServerErrorManager>::get();
    if (!errors) return;
    // A reply that nobody can use must not count as a sign that all is well.
    const bool isUseless = answer.result == WebAnswer::Result::Unprocessable;
    const bool wasLost = IsServerLost();
    errors->SetError(isUseless ? "500" : std::to_string(answer.status));
    if (IsServerLost() && !wasLost) LogWarning("The server is lost: " + DescribeFailure(answer));
}

bool IsSuccessOrReport(const WebAnswer& answer) {
    if (!answer.IsSuccess()) ReportStatus(answer);
    return answer.IsSuccess();
}
