#include "modes/worldboss/world_boss_prizes.h"

#include <vector>

#include "cards/chests/chest_earnings.h"
#include "engine/content/content.h"
#include "framework/number_text.h"
#include "modes/owed_prizes.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "widgets/show_claim_reward_panel_action.h"

namespace {

constexpr OwedPrizes owedTries("WorldBossPrizesOwed");
constexpr int anyTry = 1;  // all tries are worth the same

}  // namespace

std::optional<ResourceAmount> ReadWorldBossPrize(const std::string& resource, const std::string& amount) {
    auto* kind = FindAsset<ResourceConfigurationSO>(resource);
    float hours = 0;
    int count = 0;
    if (kind == kinds::gold.Get()) {
        if (ReadAmount(amount, hours) && hours > 0) return {{kind, CalculateHoursOfGold(hours)}};
    } else if (kind) {
        if (ReadAmount(amount, count) && count > 0) return {{kind, count}};
    }
    return {};
}

void OweWorldBossPrize() { owedTries.Add(anyTry); }
bool IsWorldBossPrizeOwed() { return !owedTries.List().empty(); }

Routine PayWorldBossPrize(std::function<void(const ResourceAmount&)> paid) {
    std::optional<ResourceAmount> prize;
    bool isWorthNothing = false;
    co_await ClientServerConnection::GetWorldBossRewardsData([&](const auto& rewardsList) {
        isWorthNothing = rewardsList.empty() || rewardsList.front().second == "0";
        if (!isWorthNothing)
            prize = ReadWorldBossPrize(rewardsList.front().first, rewardsList.front().second);
    });
    if (!prize && !isWorthNothing) co_return;
    if (prize) AddResource(*prize);
    owedTries.Settle(anyTry);
    ForceSaveAll();
    if (prize) paid(*prize);
}

Routine CatchUpOnWorldBossPrizes() {
    std::vector<ObtainedReward> prizes;
    for (std::size_t owed = owedTries.List().size(); owed > 0; --owed)
        co_await PayWorldBossPrize([&prizes](const ResourceAmount& prize) { prizes.emplace_back(prize); });
    if (!prizes.empty()) ShowRewardsObtained(prizes, "World Boss prize");
}
