#include "startup/server/connection_loss_reporter_manager.h"

#include <fmt/format.h>

#include "engine/objects/scenes.h"
#include "platform/preferences.h"
#include "platform/services/analytics.h"
#include "platform/web.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "startup/server/client_server_connection.h"

namespace {

constexpr const char* nothing = "null";  // nothing to send

// If one of these scenes is open, it is reported, even if another one is the active scene.
constexpr const char* namedScenes[] = {"Landing",
                                       "LandingDungeon_BossRush",
                                       "LandingDungeon_GoldRush",
                                       "LandingDungeon_ZombieKing",
                                       "HordeDefense",
                                       "WorldBoss",
                                       "Loading"};

}  // namespace

void ConnectionLossReporterManager::CreateReportString() {
    if (!preferences::Has(playerPrefsKey)) return;
    const PlayerGameplayDataInstance* player = GetPlayerData();
    const std::string report = fmt::format(
        "{},{},{},{}|", ClientServerConnection::PublicID(),
        static_cast<float>(Shared<PlayerTrackingDataInstance>().totalHoursPlayed),
        player ? player->globalLevelProgression.GetCurrentDifficultyString() : "", ReturnRealActiveScene());
    const std::string earlier = preferences::GetText(playerPrefsKey);
    preferences::SetText(playerPrefsKey, earlier == nothing ? report : earlier + report);
}

std::string ConnectionLossReporterManager::ReturnRealActiveScene() {
    for (const char* name : namedScenes) {
        if (IsSceneLoaded(name)) return name;
    }
    const Scene* active = GetActiveScene();
    return active ? active->name : "";
}

void ConnectionLossReporterManager::SendReports() {
    if (!preferences::Has(playerPrefsKey)) return preferences::SetText(playerPrefsKey, nothing);
    const std::string reports = preferences::GetText(playerPrefsKey);
    if (reports != nothing && IsInternetReachable()) SendAnalyticsEvents(reports);
}

void ConnectionLossReporterManager::SendAnalyticsEvents(const std::string& reports) {
    std::string_view rest = reports;
    while (const auto report = CutPiece(rest, '|')) {
        const std::size_t comma = report->find(',');
        if (comma == std::string_view::npos) continue;
        SendDesignEvent("DISCONNECT:DISCONNECT_EVENT", {},
                        {{std::string(report->substr(0, comma)), std::string(report->substr(comma + 1))}});
    }
    preferences::SetText(playerPrefsKey, nothing);
}

void ConnectionLossReporterAction::Start() {
    if (auto* reports = Singleton<ConnectionLossReporterManager>::get()) reports->SendReports();
}
