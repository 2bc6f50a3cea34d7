#include "liveops/vip/vip_system_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/interface/screens.h"
#include "engine/objects/create_manager.h"
#include "liveops/resets/reset_steps.h"
#include "records/liveops/shop.h"
#include "records/liveops/vip.h"
#include "records/player/player.h"
#include "records/shared.h"

namespace {

constexpr int experiencePerDollar = 50;
constexpr float mostDollars = 1e7f;  // the experience for this still fits into an int
constexpr int framesForListeners = 4;

// Cents are rounded to half dollars.
int ToExperience(float dollars) {
    const float halves = std::floor(std::clamp(dollars, 0.0f, mostDollars) * 2 + 0.5f);
    return static_cast<int>(halves) * (experiencePerDollar / 2);
}

VIPLevelSO* FindLevel(int experience) {
    VIPLevelSO* reached = nullptr;
    for (VIPLevelSO* level : AllAssets<VIPLevelSO>()) {
        if (!reached || level->maxExperience <= experience) reached = level;
    }
    return reached;
}

// The level is already known here: it is calculated when the main screen wakes.
const RegisteredResetStep vipSpins(ResetStep::VIPRouletteSpins, [] {
    GetPlayerData()->totalRouletteVip = GetVipLevel().vipRoulettePulls;
});

}  // namespace

Routine VIPSystemManager::TellLateListeners() {
    co_await Frames(framesForListeners);
    OnVipCalculated().Raise();
}

void VIPSystemManager::CalculateVIP() {
    float total = 0;
    for (const auto& offer : Shared<InAppPurchaseInstanceListSO>().GetItems()) {
        offer->totalTimesBuyed = std::max(offer->totalTimesBuyed, offer->timesBuyed);
        total += offer->GetModel()->priceInDollars * static_cast<float>(offer->totalTimesBuyed);
    }
    CalculateCurrentVIPLevel(total);
}

void VIPSystemManager::CalculateCurrentVIPLevel(float totalMoneySpent) {
    PlayerGameplayDataInstance* player = GetPlayerData();
    const int experience = ToExperience(totalMoneySpent);
    VIPLevelSO* level = FindLevel(experience);
    if (!player || !level) return;

    // A higher level gives its additional spins today, not only from tomorrow.
    if (player->VIPLevelInstance) {
        const int furtherSpins = level->vipRoulettePulls - GetVipLevel().vipRoulettePulls;
        player->totalRouletteVip = std::max(0, player->totalRouletteVip + furtherSpins);
    }
    player->VIPLevelInstance = level->GetNewInstance();
    player->VIPLevelInstance->currentExperience = experience;
    OnVipCalculated().Raise();
}

void BuildVip() {
    CreateManager<VIPSystemManager>("VIP level");
    CreateScreen("VIP bar");
}
