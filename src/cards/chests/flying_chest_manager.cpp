#include "cards/chests/flying_chest_manager.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "cards/chests/chest_earnings.h"
#include "cards/chests/flying_chest_action.h"
#include "engine/random.h"
#include "framework/variables_validation_manager.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/liveops/quest_types.h"
#include "records/onboarding/lessons.h"
#include "records/player/resource_kinds.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr std::string_view offerWindow = "Flying chest";
const NamedAsset<FlyingChestSO> flyingChestSO("flying_chest");

int GenerateRandomFromInterval() {
    return GetRandomIntValue(flyingChestSO->minTimeSeconds, flyingChestSO->maxTimeSeconds);
}

// During a boss fight, no chest appears or can be caught: the player is tapping the battlefield, and the
// boss's clock does not wait for an offer.
bool IsFightingBoss() {
    const auto* campaign = Singleton<GlobalLevelManager>::get();
    return campaign && campaign->fightingBoss;
}

FlyingChestManager::Offer MakeOffer(FlyingChestType type) {
    const FlyingChestSO& chest = *flyingChestSO.Get();
    if (type == FlyingChestType::gem)
        return {type, {kinds::gems, chest.gemReward}, chest.gemText, chest.gemChestIcon};
    const IdleNumber gold = chest.isGoldRewardInChestMin
                                ? CalculateEarnings(static_cast<float>(chest.rewardInMinutes))
                                : GetStageGold() * Big(chest.goldFlyingMultiplier);
    return {type, {kinds::gold, gold.ToWhole()}, chest.goldText, chest.goldChestIcon};
}

}  // namespace

FlyingChestType GenerateRandomFlyingChest() {
    const auto& needGems = flyingChestSO->maximumProbabilityQuestsList;
    if (std::ranges::count(needGems, GetCurrentQuestType()) > 0) return FlyingChestType::gem;
    return RandomInt(0, 2) == 0 ? FlyingChestType::gold : FlyingChestType::gem;
}

void BuildFlyingChest() {
    CreateCanvas("Sky", canvas_order::fightDisplays,
                 [](Object& canvas) { canvas.Add<FlyingChestManager>(); });
}

void FlyingChestManager::Wake() {
    sky = &GetObject().Add<Group>();
    flyingChestAction = &GetObject().Add<FlyingChestAction>();
    flyingChestAction->OnCaught.Add(*this, [this] {
        offer = MakeOffer(offer.type);  // the player may have reached a richer stage
        OpenScreen(offerWindow);
    });
    offer = MakeOffer(FlyingChestType::gem);
}

void FlyingChestManager::Start() {
    GetLessonState().OnFunelStart.Add(*this, [this] {
        CloseScreen(offerWindow);
        MoveOut();
    });
    currentSecondsToSpawn = GenerateRandomFromInterval();
    targetDate = TarselDateTimeParser::DateTimeUtcNow() + currentSecondsToSpawn;
    StartRoutine(Poll());
}

void FlyingChestManager::Update() { sky->blocksTouches = !IsFightingBoss(); }

Routine FlyingChestManager::Poll() {
    for (;;) {
        co_await Seconds(1);
        const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
        targetDate =
            std::min(targetDate, now + flyingChestSO->maxTimeSeconds);  // the clock may have gone back
        if (now >= targetDate && !IsLessonRunning() && !IsFightingBoss() &&
            FeatureLock{.slot = flyingChestSO->unlockableFlyingChest}.IsReached())
            Spawn(GenerateRandomFlyingChest());
    }
}

void FlyingChestManager::Spawn(FlyingChestType type) {
    // The offer must not change while the player is looking at it.
    if (ChestIsFlying() || IsScreenOpen(offerWindow)) return;
    targetDate = TarselDateTimeParser::DateTimeUtcNow() + currentSecondsToSpawn;
    offer = MakeOffer(type);
    isOffered = true;
    flyingChestAction->MoveIn(offer.picture);
}

bool FlyingChestManager::ChestIsFlying() const { return flyingChestAction->ChestIsFlying(); }

void FlyingChestManager::MoveOut() { flyingChestAction->MoveOut(); }

void FlyingChestManager::TakeForVideo() {
    if (!isOffered) return;
    const VideoRequest request = offer.type == FlyingChestType::gem
                                     ? VideoRequest{"FlyingChestGem_Ad", "ADS:FLYINGCHEST_GEMS"}
                                     : VideoRequest{"FlyingChestGold_Ad", "ADS:FLYINGCHEST_GOLD"};
    WatchVideo(*this, request, [this, reward = offer.reward] { CollectReward(reward); });
}

void FlyingChestManager::CollectReward(const ResourceAmount& reward) {
    isOffered = false;
    currentSecondsToSpawn = GenerateRandomFromInterval();
    AddResource(reward);
    OnFlyingChestClaimed().Raise();
    ForceSaveAll();
    CloseScreen(offerWindow);
    PlayRewardAudio();
    const bool isGold = reward.GetModel() == kinds::gold;
    FlyToCounter(reward, GetScreenSize() * 0.5f, isGold ? RandomInt(15, 25) : RandomInt(3, 6));
}
