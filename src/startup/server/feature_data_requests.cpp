#include <fmt/format.h>

#include <algorithm>

#include "framework/number_text.h"
#include "framework/text_pieces.h"
#include "platform/log.h"
#include "records/liveops/mailbox.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "savecodec/group_list.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_requests.h"

namespace {

using Connection = ClientServerConnection;
using Codec = OptimizedPersistenceManager;

constexpr int maximumAttempts = 3;
const std::string getPath = "/api/Users/PlayerData/Get/";

// Requests the number of an entry in a list, counted from 1.
Routine GetChoice(std::string path, std::string complaint, Connection::IntegerCallback callback) {
    const WebAnswer answer = co_await GetFromServer(path);
    if (!answer.IsSuccess()) co_return;
    int choice = 0;
    if (ReadInt(answer.text, choice)) {
        callback(choice);
    } else {
        LogError(fmt::format("{}\"{}\"", complaint, answer.text.substr(0, 40)));
    }
}

template <class Payload>
Routine GetText(std::string path, Payload payload, Connection::TextCallback callback) {
    const WebAnswer answer = co_await PostToServer(path, payload);
    if (IsSuccessOrReport(answer)) callback(answer.text);
}

// If a text is not a number, the codec uses a default. That must not happen to a prize that was won.
bool BeginsWithNumber(std::string_view text) {
    float number = 0;
    return ReadFloat(GetAttribute(text, 0), number);
}

Routine GetOdds(std::string path, void (*import)(std::string_view)) {
    for (int attempt = 0; attempt < maximumAttempts; ++attempt) {
        const WebAnswer answer = co_await GetFromServer(path, requestSeconds);
        if (!answer.IsSuccess() || answer.text.empty()) continue;
        import(answer.text);
        co_return;
    }
}

// Returns nothing if the text is empty or ends within a row, if no separator follows a resource, or if a
// resource appears twice.
std::optional<Connection::WorldBossRewards> ReadRewards(std::string_view text) {
    if (!text.ends_with(elementsSeparator) && text.find(groupsSeparator) == text.npos) return {};
    Connection::WorldBossRewards rewards;
    std::string_view rows = TakePiece(text, groupsSeparator);
    while (!rows.empty()) {
        std::string_view row = TakePiece(rows, elementsSeparator);
        if (row.empty()) continue;
        const auto resource = CutPiece(row, attributesSeparator);
        if (!resource) return {};
        for (const auto& [known, amount] : rewards) {
            if (known == *resource) return {};
        }
        rewards.emplace_back(*resource, TakePiece(row, attributesSeparator));
    }
    return rewards;
}

// Compares the levels that both the game and the server have. `read` returns false for an invalid amount.
Routine CompareRewards(std::string path, std::string name, std::vector<IdleNumber> local,
                       bool (*read)(std::string_view text, IdleNumber& amount),
                       std::string (*write)(IdleNumber amount)) {
    const WebAnswer answer = co_await GetFromServer(path);
    if (!IsSuccessOrReport(answer)) co_return;
    std::string_view text = answer.text;
    bool isFine = true;
    for (std::size_t i = 0; i < local.size() && !text.empty(); ++i) {
        const std::string_view piece = TakePiece(text, attributesSeparator);
        IdleNumber server;
        if (!read(piece, server)) {
            LogError(fmt::format("{}: level {} cannot be read: \"{}\"", path, i + 1, piece));
            co_return;
        }
        if (server.value == local[i].value && server.exponent == local[i].exponent) continue;
        isFine = false;
        LogInfo(fmt::format("FALLO REWARD {}: NIVEL {}.\nSERVER: {} // LOCAL: {}", name, i + 1, piece,
                            write(local[i])));
    }
    if (isFine) LogInfo(name + " REWARDS LOOKIN' FINE :)");
}

}  // namespace

Routine Connection::GetBoostedRole(IntegerCallback callback) {
    return GetChoice(getPath + "BoostedRole", "Error al parsear el rol boosteado: ", std::move(callback));
}
Routine Connection::GetActiveTemporalGameEvents(IntegerCallback callback) {
    return GetChoice(getPath + "ActiveTemporalGameEvents",
                     "Error al parsear el evento activo: ", std::move(callback));
}

Routine Connection::GetBossRushRewardData(std::string level, IntegerCallback callback) {
    const WebAnswer answer =
        co_await PostToServer(getPath + "BossRushRewardData", DungeonPayload{{level}, UserID()});
    if (!IsSuccessOrReport(answer)) co_return;
    int gems = 0;
    if (ReadAmount(answer.text, gems)) {
        callback(gems);
    } else {
        LogError(fmt::format("The boss rush reward of level {} cannot be read", level));
    }
}

Routine Connection::GetGoldRushRewardData(std::string level, std::function<void(IdleNumber)> callback) {
    const WebAnswer answer =
        co_await PostToServer(getPath + "GoldRushRewardData", DungeonPayload{{level}, UserID()});
    if (!IsSuccessOrReport(answer) || !BeginsWithNumber(answer.text)) co_return;
    if (const auto gold = Codec::ImportGoldRushReward(answer.text)) callback(*gold);
}

Routine Connection::GetZombieKingSummonData(std::string level,
                                            std::function<void(const ZombieKingSummonData&)> callback,
                                            Failure failure) {
    const WebAnswer answer = co_await PostToServer(getPath + "ZombieKingSummonData", DungeonLevel{level});
    if (!answer.IsSuccess()) {
        if (failure == Failure::Reported) ReportStatus(answer);
        co_return;
    }
    const std::string_view cards = SaveGroups(answer.text).texts[1];  // the first one holds the odds
    if (!BeginsWithNumber(cards)) co_return;
    if (const auto odds = Codec::ImportZombieKingSummonData(answer.text)) callback(*odds);
}

Routine Connection::GetSpecialOpsLevelRewardData(std::string level, TextCallback callback) {
    const SpecialOpsLevelPayload payload = {level};
    const WebAnswer answer = co_await PostToServer(getPath + "SpecialOpsLevelRewardData", payload);
    callback(answer.IsSuccess() ? answer.text : "");
    IsSuccessOrReport(answer);
}
Routine Connection::GetSpecialOpsZoneRewardData(std::string zone, std::string rewardToGive,
                                                TextCallback callback) {
    return GetText(getPath + "SpecialOpsZoneRewardData", SpecialOpsZonePayload{UserID(), zone, rewardToGive},
                   std::move(callback));
}
Routine Connection::GetDailyLoginData(std::string dailyLoginId, TextCallback callback) {
    return GetText(getPath + "DailyLoginData", DailyLoginData{dailyLoginId}, std::move(callback));
}

Routine Connection::GetSummonData() {
    return GetOdds(getPath + "SummonData", &Codec::ImportSummonProbabilities);
}
Routine Connection::GetTagsSummonData() {
    return GetOdds(getPath + "TagsSummonData", &Codec::ImportTagsProbabilities);
}

Routine Connection::GetWorldBossRewardsData(std::function<void(const WorldBossRewards&)> callback) {
    const WebAnswer answer =
        co_await GetFromServer("/api/Users/WorldBoss/Get/RewardPerTryData", requestSeconds);
    if (!answer.IsSuccess()) co_return;
    if (const auto rewards = ReadRewards(answer.text)) {
        callback(*rewards);
    } else {
        LogError("The world boss's rewards cannot be read: " + answer.text.substr(0, 80));
    }
}

Routine Connection::GetMailboxRewardsSequence() {
    Codec::SetExcludedMailboxPrefs();
    const WebAnswer answer = co_await PostToServer(getPath + "MailboxRewards", UserIdData{UserID()});
    if (!answer.IsSuccess()) co_return;
    std::string_view ids = answer.text;
    std::vector<std::string_view> listed;
    while (const auto id = CutPiece(ids, attributesSeparator)) listed.push_back(*id);
    // Reporting a claim also closes mails that the player has not got: those missing from a list that was cut
    // off, and those that only a newer version knows. So claims are reported only if there are none.
    const bool isWhole = ids.empty() && std::ranges::all_of(listed, &FindAsset<MailboxClaimableModelSO>);
    for (const auto& mail : Shared<MailboxClaimableInstanceListSO>().GetItems()) {
        const bool isListed = std::ranges::count(listed, mail->GetModel()->ID) > 0;
        mail->isListedByServer = isListed && isWhole;
        if (!isListed || mail->WasPaid()) continue;
        mail->isClaimed = mail->isDeleted = false;
        mail->SetPrefs();
    }
}

Routine Connection::UpdateMailboxRewardsSequence() {
    const WebAnswer answer =
        co_await PostToServer("/api/Users/PlayerData/Post/MailboxRewards", UserIdData{UserID()});
    if (!answer.IsSuccess()) co_return;
    for (const auto& mail : Shared<MailboxClaimableInstanceListSO>().GetItems())
        mail->isListedByServer = false;
}

Routine Connection::DebugBossRushRewardData(std::vector<IdleNumber> bossGemAmounts) {
    // Gems are whole numbers: the server sends them without an exponent.
    for (IdleNumber& gems : bossGemAmounts) gems.exponent = 0;
    return CompareRewards(
        "/api/Users/PlayerData/Debug/BossRushRewardData", "BOSS RUSH", std::move(bossGemAmounts),
        [](std::string_view text, IdleNumber& gems) {
            int number = 0;
            const bool isRead = ReadInt(text, number);
            gems.value = static_cast<float>(number);
            return isRead;
        },
        [](IdleNumber gems) { return fmt::format("{}", gems.value); });
}

Routine Connection::DebugGoldRushRewardData(std::vector<IdleNumber> bossGoldAmounts) {
    return CompareRewards(
        "/api/Users/PlayerData/Debug/GoldRushRewardData", "GOLD RUSH", std::move(bossGoldAmounts),
        [](std::string_view text, IdleNumber& gold) {
            const std::size_t dash = text.find('-');
            return dash != std::string_view::npos && ReadFloat(text.substr(0, dash), gold.value) &&
                   ReadInt(text.substr(dash + 1), gold.exponent);
        },
        [](IdleNumber gold) { return fmt::format("{}-{}", gold.value, gold.exponent); });
}
