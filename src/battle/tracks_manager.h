#pragma once

#include "framework/independent_manager.h"

// Marks one lane of the road.
class TrackController : public IDependentController {
public:
    int trackIndex = 0;  // counted from the far side of the road

    IIndependentManager* TargetManager() const override;
};

// The lanes of the current battle.
class TracksManager : public IndependentManager<TrackController> {};

inline IIndependentManager* TrackController::TargetManager() const { return Singleton<TracksManager>::get(); }
