#pragma once

#include "framework/independent_manager.h"

// Marks one lane of the road.
class TrackController : public IDependentController {
public:
    int trackIndex = 0;  // from the far side to the near one

    IIndependentManager* TargetManager() const override;
};

// Knows the lanes of the running battle.
class TracksManager : public IndependentManager<TrackController> {};

inline IIndependentManager* TrackController::TargetManager() const { return Singleton<TracksManager>::get(); }
