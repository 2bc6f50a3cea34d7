#include "onboarding/lessons/tutorial_helper_manager.h"

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "engine/content/named_asset.h"
#include "engine/interface/controls.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "onboarding/lessons/pointing_hand.h"
#include "platform/preferences.h"
#include "player/feature_lock.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/preference_names.h"
#include "records/stats/statistics.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "stats/statistics_screen.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float checkSeconds = 0.25f;
const NamedAsset<UnlockeableSlotSO> stopShowingUpgradeHelpers("no_more_hands");
const NamedAsset<GameplayQuestSO> firstSummonQuest("summon_35_gears");

// The hands are drawn above all windows, so they must only point at controls that nothing covers.
Object* FindPressable(std::string_view path) {
    return FindObstacle(path).empty() ? FindControl(path) : nullptr;
}

}  // namespace

void BuildTutorialHelpers() {
    CreateCanvas("Hands", canvas_order::lesson - 1,
                 [](Object& canvas) { canvas.Add<TutorialHelperManager>(); });
}

void TutorialHelperManager::Wake() {
    questHelper = &AddFreeHand(*this, "Mission hand");
    questHelper->comesFromAbove = true;  // the switch AUTO is below the mission
    enhanceAllButtonHelper = &AddFreeHand(*this, "Upgrade hand");
    for (Event<>* change : {&OnNewQuestSetted(), &OnScreensChanged(), &GetLessonState().OnFunelStart})
        change->Add(*this, &TutorialHelperManager::HideHelpers);
}

Routine TutorialHelperManager::CheckHelpersSequence() {
    for (;;) {
        SetHelper();
        co_await Seconds(checkSeconds);
    }
}

void TutorialHelperManager::SetHelper() {
    const GameplayQuestInstance* quest = GetCurrentQuest();
    const bool areWanted = quest && !IsLessonRunning() && !FeatureLock{stopShowingUpgradeHelpers}.IsReached();
    if (auto* screen = Singleton<PlayerStatisticsUpgradeGUI>::get()) screen->SetVisibleHands(areWanted);
    if (!areWanted) return HideHelpers();
    if (!IsLandingUnlocked()) {
        return questHelper->PointAt(
            FindPressable(IsScreenOpen("Special Ops") ? "Special Ops/Enter" : "Gate/Go"));
    }

    HideUpgradePanels(FindStatisticForMission());
    const bool canClaim =
        quest->IsCompleted && GameplayQuestsManager::IsSwitchedOn() && FindPressable("Mission/Claim");
    questHelper->PointAt(canClaim ? FindShown("Mission/Reward") : nullptr);

    const bool hasSummoned = GetPlayerData()->questConfiguration.Find(firstSummonQuest->ID)->IsCompleted;
    const bool isNew =
        hasSummoned && IsScreenOpen("Gear") && !preferences::Has(preferences::hasUpgradedAllGear);
    enhanceAllButtonHelper->PointAt(isNew ? FindPressable("Gear/Upgrade all") : nullptr);
}

void TutorialHelperManager::HideHelpers() {
    HideUpgradePanels(nullptr);
    questHelper->PointAt(nullptr);
    enhanceAllButtonHelper->PointAt(nullptr);
}

void TutorialHelperManager::HideUpgradePanels(const StatisticSO* stat) {
    const auto* screen = Singleton<PlayerStatisticsUpgradeGUI>::get();
    if (!screen || !GetPlayerData()) return;
    for (const auto& statistic : GetPlayerData()->Statistics) {
        if (auto* panel = screen->FindPanel(statistic->GetModel()))
            panel->SetHelper(statistic->GetModel() == stat);
    }
}
