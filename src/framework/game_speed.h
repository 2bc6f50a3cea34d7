#pragma once

#include <algorithm>

#include "engine/clock.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"

// The game's own speed: 1, or more during double speed. The engine's time is never scaled. Code that should
// follow the game speed converts its seconds:
//
//     co_await Seconds(BattleSeconds(attackPause));
class TarselTimeScaleManager : public Component {
public:
    void SetTarselTimeScale(float value) { TarselTimeScaleValue = value; }
    float GetTarselTimeScale() const { return TarselTimeScaleValue; }

private:
    float TarselTimeScaleValue = 1;
};

// Returns 1 if there is no manager.
float GetTarselTimeScale();
// Returns how long this many seconds of a fight take at the current speed.
inline float BattleSeconds(float seconds) { return seconds / GetTarselTimeScale(); }

// Times things that repeat, such as shots or blows. Each wait ends with a frame, and therefore a little late.
// The next one is that much shorter, so that the number of shots is the same at every frame rate and speed.
//
//     Rhythm shots;
//     for (;; co_await shots.Next(BattleSeconds(period))) Fire();
class Rhythm {
public:
    Wait Next(float seconds) {
        const double now = Now().gameTime;
        due = std::max(due, now - mostMadeUpFor) + seconds;
        return Seconds(static_cast<float>(due - now));
    }

private:
    static constexpr double mostMadeUpFor = 0.1;  // seconds; prevents a rush of shots after a pause
    double due = Now().gameTime;
};

// Whether a figure or weapon follows the game speed.
enum class FollowGameSpeed { No, Yes };

// Stops the fight, for example during a lesson or a defeat. Things that move check `IsGameRunning` or listen
// to the events. Stopping twice raises the event twice.
class TarselTimeStopper : public Component {
public:
    Event<> OnTimeStop;
    Event<> OnTimeResume;

    void StopGameMotion();
    void ResumeGameMotion();
    bool IsGameRunning() const { return isGameRunning; }

private:
    bool isGameRunning = true;
};

// Returns true if there is no stopper.
bool IsGameRunning();
