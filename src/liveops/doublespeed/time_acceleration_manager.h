#pragma once

#include "engine/objects/object.h"
#include "player/feature_lock.h"

// Double speed: ten minutes for a video, a few times a day, or bought for good. Only time in which the game
// runs counts. Lives through all changes of mode.
class TimeAccelerationManager : public Component {
public:
    void Start() override;
    void Update() override;

    // What the player's press does: a video, or the lesson's free use.
    void RequestUse();
    // A use, of which so many seconds are over.
    void AccelerateTime(float timePassed);
    // For good. The shop calls it for who has bought that.
    void ActivateAutoAcceleration();
    // Ends a running use; what was bought stays.
    void StopAccelerating();
    // Sets the speed as the save that has just been loaded says.
    void GoOnAfterLoad();

    static FeatureLock GetLock();
    static bool IsAccelerating();
    static bool IsLessonOfferingIt();
    static int GetSecondsLeft();

private:
    void SetGameSpeed();

    bool isCounting = false;  // the record may say so earlier, while a save is being loaded
    double startedAt = 0;     // game time
};
