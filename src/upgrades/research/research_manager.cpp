#include "upgrades/research/research_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <climits>

#include "ads/ads_manager.h"
#include "engine/objects/create_manager.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/player/unlocking.h"
#include "startup/saving/persistency_manager.h"
#include "startup/services/push_notifications_manager.h"
#include "stats/owned_effects_manager.h"
#include "widgets/badges.h"
#include "widgets/sounds.h"

namespace {

constexpr int fewestGemsToSkip = 200, gemsPerMinute = 10;

const NamedAsset<UnlockeableSlotSO> researchLock("research");
const NamedAsset<PushNotificationSO> researchPushNotificationSO("research_complete");
const Sound bigRewardAudioClip("level_up");

OwnedEffectsManager& Totals() { return *Singleton<OwnedEffectsManager>::get(); }

bool CanStartAny() {
    return std::ranges::any_of(GetPlayerData()->researchInstances,
                               [](const auto& research) { return ResearchManager::CanStart(*research); });
}

}  // namespace

// --- The current state ---

ResearchInstance* ResearchManager::GetRunning() {
    const auto& all = GetPlayerData()->researchInstances;
    const auto running = std::ranges::find_if(all, &ResearchInstance::IsRunning);
    return running == all.end() ? nullptr : running->get();
}

// If the end of a step cannot be read, the step counts as finished. It was paid for, and would otherwise
// block the tree for ever.
DateTime ResearchManager::GetGoal(const ResearchInstance& research) {
    return TarselDateTimeParser::CreateDateTimeFromString(research.dateTimeResearchGoal).value_or(DateTime());
}

bool ResearchManager::IsGoalReached() {
    return GetRunning() && GetGoal(*GetRunning()) <= TarselDateTimeParser::DateTimeUtcNow();
}

bool ResearchManager::IsUnlocked(const ResearchInstance& research) {
    return std::ranges::all_of(GetPlayerData()->researchInstances, [&](const auto& other) {
        return other->IsAtLastLevel() ||
               std::ranges::count(research.GetModel()->dependentResearchs, other->GetModel()) == 0;
    });
}

ResourceAmount ResearchManager::GetCost(const ResearchInstance& research) {
    return {kinds::ore, research.GetNextStep().costUpgrade};
}

bool ResearchManager::CanStart(const ResearchInstance& research) {
    return !research.IsAtLastLevel() && PlayerCanAfford(GetCost(research)) && IsUnlocked(research) &&
           !GetRunning();
}

int ResearchManager::GetMinutes(const ResearchInstance& research) {
    const float faster = Totals().CalculateResearchTimeReductionOwnedEffect().value;
    return static_cast<int>(static_cast<float>(research.GetNextStep().minutesTimeResearch) /
                            ((faster + 100) / 100));
}

int ResearchManager::GetPriceGemsToSkip() {
    if (!GetRunning()) return 0;
    const std::int64_t minutesLeft = (GetGoal(*GetRunning()) - TarselDateTimeParser::DateTimeUtcNow()) / 60;
    return static_cast<int>(std::clamp<std::int64_t>(gemsPerMinute * minutesLeft, fewestGemsToSkip, INT_MAX));
}

// --- The life of a step ---

void ResearchManager::Start() {
    if (const ResearchInstance* research = GetRunning()) {
        OnResearchStarted().Raise();
        // Every start of the game cancels all reminders, so schedule this one again.
        RemindAt(*researchPushNotificationSO.Get(), GetGoal(*research));
    }
    StartRoutine(WatchResearch());
}

void ResearchManager::StartResearch(ResearchInstance& research) {
    if (!CanStart(research)) return;
    SubstractResources(GetCost(research));
    SetGoal(research, TarselDateTimeParser::DateTimeUtcNow() + GetMinutes(research) * 60);
    OnResearchStarted().Raise();
}

void ResearchManager::SetGoal(ResearchInstance& research, DateTime goal) {
    research.dateTimeResearchGoal = TarselDateTimeParser::CreateStringFromDateTime(goal);
    ForceSaveAll();
    RemindAt(*researchPushNotificationSO.Get(), goal);
    OnChanged.Raise();
}

// Moves the end of the step far into the past, so that the gems are not lost if the app ends, or if the clock
// goes back, before the player accepts the result.
void ResearchManager::SkipResearchWithGems() {
    if (!GetRunning() || IsGoalReached() || !TryPay({kinds::gems, GetPriceGemsToSkip()})) return;
    PlayRewardAudio();
    SetGoal(*GetRunning(), DateTime());
}

void ResearchManager::SkipResearchWithAds() {
    if (!GetRunning() || IsGoalReached() || GetRunning()->adsViewed >= mostVideos) return;
    WatchVideo(*this, {"ResearchSkip_Ad", "ADS:RESEARCH"}, [this] { ShortenByVideo(); });
}

void ResearchManager::ShortenByVideo() {
    ResearchInstance* research = GetRunning();
    if (!research) return;
    ++research->adsViewed;
    SetGoal(*research, GetGoal(*research) - minutesPerVideo * 60);
}

void ResearchManager::FinishResearchTimer() {
    if (!IsGoalReached()) return;
    ResearchInstance& research = *GetRunning();
    const int pickaxesBefore = Totals().CalculatePickaxeLimitOwnedEffect();
    research.adsViewed = 0;
    if (!research.IsAtLastLevel()) ++research.levelResearch;
    research.dateTimeResearchGoal = "N";
    // If there is now room for more pickaxes, add them immediately.
    const int newPickaxes = Totals().CalculatePickaxeLimitOwnedEffect() - pickaxesBefore;
    if (newPickaxes > 0) AddResource({kinds::pickaxes, newPickaxes});

    PlayOneShotUI(bigRewardAudioClip);
    Totals().TotalPowerModified();
    ForceSaveAll();
    OnResearchCompleted().Raise();
    OnChanged.Raise();
}

// If the clock was far ahead when a step began, the step would end much too late, and block the tree until
// then. So limit the time that is left.
void ResearchManager::BoundGoal(ResearchInstance& research) {
    const int mostMinutesLeft =
        research.GetNextStep().minutesTimeResearch - research.adsViewed * minutesPerVideo;
    const DateTime latest = TarselDateTimeParser::DateTimeUtcNow() + std::max(mostMinutesLeft, 0) * 60;
    if (GetGoal(research) > latest) SetGoal(research, latest);
}

Routine ResearchManager::WatchResearch() {
    for (;;) {
        if (ResearchInstance* running = GetRunning()) {
            BoundGoal(*running);
            OnChanged.Raise();  // the price of skipping falls, and the goal may be reached
        }
        SetBadge("Camp/Research",
                 FeatureLock{researchLock, "Research"}.IsOpen() && (IsGoalReached() || CanStartAny()));
        co_await Seconds(1);
    }
}

std::string ConvertMinutesToDaysHoursMinutes(int minutes) {
    constexpr int minutesPerDay = 24 * 60;
    std::string text;
    if (minutes >= minutesPerDay) text += fmt::format("{}d ", minutes / minutesPerDay);
    if (minutes % minutesPerDay >= 60) text += fmt::format("{}h ", minutes % minutesPerDay / 60);
    if (minutes % 60 > 0) text += fmt::format("{}m", minutes % 60);
    return text;
}

void BuildResearch() { CreateManager<ResearchManager>("Research manager"); }
