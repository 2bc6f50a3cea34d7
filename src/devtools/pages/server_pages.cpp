// Pages that query the game server. Requests for players' data do not use the game's own client, so that a
// failure does not open the player's error panel.

#include <fmt/format.h>

#include <ranges>

#include "devtools/pages/dev_page.h"
#include "engine/content/named_asset.h"
#include "engine/web.h"
#include "platform/log.h"
#include "records/modes/dungeons.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/request_payloads.h"

namespace {

constexpr int lookUpSeconds = 6;
constexpr std::size_t trackingFields = 13;

const NamedAsset<BossRushDungeonSO> bossDungeon("boss_rush");
const NamedAsset<GoldRushDungeonSO> goldDungeon("gold_rush");

bool KnowsServer() { return ClientServerConnection::serverUrlGetter != nullptr; }

WebRequest MakeRequest(const std::string& path) {
    return {.url = ClientServerConnection::serverUrlGetter->Url() + path,
            .headers = {{"Content-Type", "application/json"}}};
}

void LogAndCopySummary(const std::string& reply) {
    std::vector<std::string> field;
    for (const auto part : std::views::split(reply, '~')) field.emplace_back(part.begin(), part.end());
    if (field.size() < trackingFields) return LogError("The server has no tracking of this user: " + reply);
    LogAndCopy(fmt::format(
        "Total Hours Played: {}\nTotal Days Entered: {}\nTotal Money Paid: {}\nNo Ads Purchases: {}\n"
        "Total Ads: {}\nAds Watched: {}\nAds Skipped: {}\nCharacters Unlocked: {}\nPlayer Level: {}\n"
        "Current Difficulty: {}-{}-{}\n",
        field[1], field[2], field[3], field[4], field[5], field[6], field[7], field[8], field[9], field[10],
        field[11], field[12]));
}

class GetAnyUserSaveFile : public DevPage {
public:
    GetAnyUserSaveFile() : DevPage("Get Users Info") {}

    void DrawTool(DevToolLayout& layout) override {
        if (!KnowsServer()) return;
        layout.Label("Insert here the ID from the user \nyou want to obtain its save file.");
        stringToEditUserID = layout.TextField("User ID", stringToEditUserID);
        if (layout.Button("Get User Save File")) StartRoutine(LookUp("PersistentData", LogAndCopy));
        if (layout.Button("Get User Tracking")) StartRoutine(LookUp("PlayerTracking", LogAndCopySummary));
    }

private:
    Routine LookUp(std::string what, void (*report)(const std::string& reply)) const {
        WebRequest request = MakeRequest("/api/Users/PlayerData/Get/" + what);
        request.method = WebRequest::Method::Post;
        request.body =
            WriteFields([this](FieldList& fields) { UserIdData{stringToEditUserID}.Fields(fields); });
        request.timeoutSeconds = lookUpSeconds;
        const WebAnswer answer = co_await Send(request);
        if (answer.status == 0 || answer.status == 500 || answer.text.empty()) {
            LogError(
                fmt::format("{}: nothing came (status {}) {}", request.url, answer.status, answer.error));
        } else {
            report(answer.text);
        }
    }

    std::string stringToEditUserID;
};

// Fetches one of the operators' tables of all users.
class InsightPage : public DevPage {
public:
    InsightPage(std::string title, std::string path) : DevPage(std::move(title)), path(std::move(path)) {}

    void DrawTool(DevToolLayout& layout) override {
        if (KnowsServer() && layout.Button("Get Users List")) StartRoutine(GetInsightData());
    }

private:
    Routine GetInsightData() const {
        const WebAnswer answer = co_await Send(MakeRequest(path));
        if (!answer.IsSuccess())
            LogError(fmt::format("{} (status {}) {}", path, answer.status, answer.error));
        LogAndCopy(answer.IsSuccess() ? answer.text : "NoData");
    }

    std::string path;
};

struct GetUserListsTool : InsightPage {
    GetUserListsTool() : InsightPage("Get Users ID + Progression", "/api/Operations/UsersInsightSnapshot") {}
};
struct GetUserBuyingsListTool : InsightPage {
    GetUserBuyingsListTool()
        : InsightPage("Get Users ID + Buyings", "/api/Operations/UsersBuyingsInsightSnapshot") {}
};

// Compares the dungeons' reward tables with the server's. Where they differ, the server's amounts are paid.
class DungeonsVerifier : public DevPage {
public:
    DungeonsVerifier() : DevPage("Dungeons Verifier") {}

    void DrawTool(DevToolLayout& layout) override {
        if (!KnowsServer()) return;
        if (layout.Button("Verify Boss Rush")) {
            LogInfo("Starting to verify the Boss Rush Rewards. Stay tuned.");
            StartRoutine(ClientServerConnection::DebugBossRushRewardData(bossDungeon->bossGemAmounts));
        }
        if (layout.Button("Verify Gold Rush")) {
            LogInfo("Starting to verify the Gold Rush Rewards. Stay tuned.");
            StartRoutine(ClientServerConnection::DebugGoldRushRewardData(goldDungeon->bossGoldAmounts));
        }
    }
};

const DevComponents<GetAnyUserSaveFile, GetUserListsTool, GetUserBuyingsListTool, DungeonsVerifier> pages;

}  // namespace
