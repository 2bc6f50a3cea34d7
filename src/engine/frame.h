#pragma once

#include <functional>

// The order in which everything happens, written in one place (frame.cpp).
enum class FramePhase {
    Input,         // touches, keys, the app going away and coming back
    FinishedWork,  // replies from the web, loaded scenes, answers of outside services
    Physics,       // steps of 0.02 s and their contacts
    Start,         // components that became active
    Update,
    Routines,
    Tweens,
    Figures,  // pose and aim; then particles
    Draw,
    EndOfFrame,  // routines that waited for it; then the destroyed is freed
};

// Lets a part of the engine take its turn in every frame, behind those that asked before.
void AddToFrame(FramePhase phase, std::function<void()> turn);

// Plays one frame. Game time stands still while `gameSeconds` is 0.
void StepFrame(float gameSeconds, float realSeconds);
inline void StepFrame(float seconds) { StepFrame(seconds, seconds); }

// The app goes behind another one, or the phone is locked; and its return. Every active component hears of both.
void LeaveApp();
void ReturnToApp();
