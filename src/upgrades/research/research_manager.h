#pragma once

#include "engine/objects/object.h"
#include "framework/date_time.h"
#include "records/player/resources.h"
#include "records/upgrades/research.h"

// The one research that runs: paid with ore, waited for by the server's clock, shortened by videos or skipped
// with gems, and counted only when the player accepts it.
class ResearchManager : public Component {
public:
    static constexpr int mostVideos = 4;  // for each step
    static constexpr int minutesPerVideo = 30;

    Event<> OnChanged;

    static ResearchInstance* GetRunning();  // or none
    static DateTime GetGoal(const ResearchInstance& research);
    static bool IsGoalReached();

    static bool IsUnlocked(const ResearchInstance& research);
    static ResourceAmount GetCost(const ResearchInstance& research);
    static bool CanStart(const ResearchInstance& research);
    static int GetMinutes(const ResearchInstance& research);  // of its next step, with all that shortens it
    static int GetPriceGemsToSkip();                          // 0 while none runs

    // Each does nothing when it is not due.
    void StartResearch(ResearchInstance& research);
    void SkipResearchWithGems();
    void SkipResearchWithAds();
    void FinishResearchTimer();

    void Start() override;

private:
    void SetGoal(ResearchInstance& research, DateTime goal);
    void BoundGoal(ResearchInstance& research);
    void ShortenByVideo();
    Routine WatchResearch();
};

// "1d 2h 5m"
std::string ConvertMinutesToDaysHoursMinutes(int minutes);

void BuildResearch();
