#include "framework/remote_config_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "framework/number_text.h"
#include "platform/application.h"
#include "platform/log.h"

namespace {
constexpr float firstPause = 1, longestPause = 30;  // seconds between two attempts; doubled each time
}

void RemoteConfigManager::InitializeRemoteConfig() {
    remoteConfigLoaded = false;
    loading.Stop();
    loading = StartRoutine(Load());
}

Routine RemoteConfigManager::Load() {
    for (float pause = firstPause;; pause = std::min(2 * pause, longestPause)) {
        const Pending<bool> fetched;
        FetchRemoteConfiguration([fetched](bool succeeded) { fetched.Finish(succeeded); });
        if (co_await fetched) break;
        LogWarning("FetchComplete was unsuccesful\nLastFetchStatus: " + GetLastFetchStatus());
        co_await RealSeconds(pause);
    }
    const Pending<bool> activated;
    ActivateRemoteConfiguration([activated] { activated.Finish(true); });
    co_await activated;
    remoteConfigLoaded = true;
}

int RemoteConfigManager::GetCount(const std::string& key) {
    return static_cast<int>(std::clamp<double>(GetValue(key).AsNumber(), 0, mostTold));
}

const std::map<std::string, std::string>& GetShippedRemoteValues() {
    static const auto values = TheApplication().isServer
                                   ? std::map<std::string, std::string>()
                                   : ReadRemoteValues(FindGameFile(shippedRemoteValues));
    return values;
}

void CheckRemoteSwitch(FieldList& fields, const char* field, const std::string& name) {
    if (!fields.IsChecking() || name.empty()) return;
    const auto& values = GetShippedRemoteValues();
    if (!values.empty() && !values.contains(name))
        fields.Complain(field, fmt::format("{} has no \"{}\"", shippedRemoteValues, name));
}
