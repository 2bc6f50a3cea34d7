#pragma once

// Plays one frame: frame.cpp tells in which order everything happens. Game time stands still while
// `gameSeconds` is 0.
void StepFrame(float gameSeconds, float realSeconds);
inline void StepFrame(float seconds) { StepFrame(seconds, seconds); }

// The app goes behind another one, or the phone is locked; and its return. Every active component hears of
// both.
void LeaveApp();
void ReturnToApp();
// Another window takes the keyboard, or gives it back; the game goes on meanwhile.
void FocusApp(bool focused);
