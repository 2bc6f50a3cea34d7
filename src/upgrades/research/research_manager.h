#pragma once

#include "engine/objects/object.h"
#include "framework/date_time.h"
#include "records/player/resources.h"
#include "records/upgrades/research.h"

// Runs one research at a time. It costs ore, takes time by the server's clock, can be shortened by videos or
// skipped with gems, and only counts once the player accepts it.
class ResearchManager : public Component {
public:
    static constexpr int mostVideos = 4;  // for each step
    static constexpr int minutesPerVideo = 30;

    Event<> OnChanged;

    static ResearchInstance* GetRunning();  // null if none is running
    static DateTime GetGoal(const ResearchInstance& research);
    static bool IsGoalReached();

    static bool IsUnlocked(const ResearchInstance& research);
    static ResourceAmount GetCost(const ResearchInstance& research);
    static bool CanStart(const ResearchInstance& research);
    static int GetMinutes(const ResearchInstance& research);  // for the next step, without videos
    static int GetPriceGemsToSkip();                          // 0 if none is running

    // These change nothing if they are not possible now.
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

// Returns a text like "1d 2h 5m".
std::string ConvertMinutesToDaysHoursMinutes(int minutes);

void BuildResearch();
