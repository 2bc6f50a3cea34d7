#pragma once

// Plays one frame; frame.cpp shows the order in which everything happens. Game time stands still while
// `gameSeconds` is 0.
void StepFrame(float gameSeconds, float realSeconds);
inline void StepFrame(float seconds) { StepFrame(seconds, seconds); }

// Call these when the app goes to the background or the phone is locked, and when it comes back. They notify
// every active component.
void LeaveApp();
void ReturnToApp();
// Call this when the game's window loses or gains the keyboard focus. The game goes on in both cases.
void FocusApp(bool focused);
