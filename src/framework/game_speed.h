#pragma once

#include <algorithm>

#include "engine/clock.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"

// The game's own speed: 1, or more while double speed runs. The engine's time is never scaled. What should
// follow the speed says so:
//
//     co_await Seconds(BattleSeconds(attackPause));
class TarselTimeScaleManager : public Component {
public:
    void SetTarselTimeScale(float value) { TarselTimeScaleValue = value; }
    float GetTarselTimeScale() const { return TarselTimeScaleValue; }

private:
    float TarselTimeScaleValue = 1;
};

// 1 where no manager is loaded.
float GetTarselTimeScale();
// How long so many seconds of a fight take at the present speed.
inline float BattleSeconds(float seconds) { return seconds / GetTarselTimeScale(); }

// The waits of what beats in a rhythm, like a gun or a row of blows. Each ends on a frame; what that one was
// late shortens the next wait, so that as much happens at every frame rate and every speed.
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
    static constexpr double mostMadeUpFor = 0.1;  // seconds; after a stop of the fight nothing hurries
    double due = Now().gameTime;
};

// Figures and weapons outside a fight keep their own pace.
enum class FollowGameSpeed { No, Yes };

// Stops the battle while a lesson talks, the soldier falls or the game changes its mode. Everything that
// moves listens: the wave engine stops its enemies and wakes them again, the wind around the soldier pauses.
// Stopping twice raises the event twice.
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

// True where no stopper is loaded.
bool IsGameRunning();
