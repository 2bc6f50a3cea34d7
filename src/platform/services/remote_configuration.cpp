#include "platform/services/remote_configuration.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>

#include "platform/files.h"
#include "platform/finished_work.h"
#include "platform/services/stand_in.h"
#include "platform/web.h"

namespace {

constexpr int timeoutSeconds = 2;  // the launch waits three seconds for the values

StandIn service("remote_configuration");
std::string serverUrl, shippedFile;
std::string lastFetchStatus = "Pending";
std::map<std::string, std::string> fetched, activated;

std::map<std::string, std::string> ReadValues(const std::string& text) {
    const auto json = nlohmann::json::parse(text, nullptr, false);
    std::map<std::string, std::string> values;
    if (!json.is_object()) return values;
    for (const auto& [key, value] : json.items()) {
        values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    if (const auto url = values.find("Server_Url"); url != values.end())
        url->second.erase(url->second.find_last_not_of('/') + 1);  // every path begins with one
    return values;
}

bool Read(const std::string& text) {
    std::map<std::string, std::string> values = ReadValues(text);
    if (values.empty()) return false;
    fetched = std::move(values);
    std::string& url = fetched["Server_Url"];
    if (url.empty()) url = serverUrl;
    return true;
}

}  // namespace

bool RemoteValue::AsBool() const {
    std::string lower = text;
    std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
    return lower == "true" || lower == "1" || lower == "yes" || lower == "on";
}

double RemoteValue::AsNumber() const {
    double number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::isfinite(number) ? number : 0;
}

std::int64_t RemoteValue::AsInteger() const {
    std::int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

std::map<std::string, std::string> ReadRemoteValues(const std::string& file) {
    return ReadValues(ReadFile(file).text);
}

void OpenRemoteConfiguration(const std::string& url, const std::string& file) {
    serverUrl = url;
    shippedFile = file;
}

void FetchRemoteConfiguration(std::function<void(bool)> answered) {
    lastFetchStatus = "Pending";
    const auto end = [answered = std::move(answered)](bool succeeded) {
        lastFetchStatus = succeeded ? "Success" : "Failure";
        answered(succeeded);
    };
    if (service.mood != StandIn::Mood::Works) {
        service.Answer([end](const ServiceOutcome&) { end(false); });
        return;
    }
    static WebCall request;  // a local static, so that it is destroyed before the list of calls
    request =
        SendWebRequest({.url = serverUrl + "/api/RemoteConfiguration", .timeoutSeconds = timeoutSeconds},
                       [end](const WebAnswer& answer) {
                           if (answer.IsSuccess() && Read(answer.text)) {
                               WriteFileInBackground(service.GetFile(), answer.text);
                               return end(true);
                           }
                           end(Read(ReadFile(service.GetFile()).text) || Read(ReadFile(shippedFile).text));
                       });
}

const std::string& GetLastFetchStatus() { return lastFetchStatus; }

void ActivateRemoteConfiguration(std::function<void()> done) {
    FinishAfter(0, [done = std::move(done)] {
        activated = fetched;
        done();
    });
}

RemoteValue GetRemoteValue(const std::string& key) {
    const auto found = activated.find(key);
    return found == activated.end() ? RemoteValue{} : RemoteValue{found->second};
}
