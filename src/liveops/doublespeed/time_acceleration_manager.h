#pragma once

#include "engine/objects/object.h"
#include "player/feature_lock.h"

// Double speed: ten minutes for a video, a few times a day, or bought for good. Its time runs only while the
// game does. This manager survives all changes of mode.
class TimeAccelerationManager : public Component {
public:
    void Start() override;
    void Update() override;

    // Called when the player presses the button: shows a video, or starts the lesson's free use.
    void RequestUse();
    // Starts double speed, as if `timePassed` seconds of it were already over.
    void AccelerateTime(float timePassed);
    // Switches double speed on for good. The shop calls this once the player has bought it.
    void ActivateAutoAcceleration();
    // Ends a running use. Double speed that was bought for good stays on.
    void StopAccelerating();
    // Sets the game's speed from the save that has just been loaded.
    void GoOnAfterLoad();

    static FeatureLock GetLock();
    static bool IsAccelerating();
    static bool IsLessonOfferingIt();
    static int GetSecondsLeft();

private:
    void SetGameSpeed();

    // Set once double speed really runs. While a save is being loaded, the record's `timeAccelerating` may be
    // true before that.
    bool isCounting = false;
    double startedAt = 0;  // game time
};
