#pragma once

#include <functional>

// For work that finishes outside the frame, such as replies from the web and from outside services. The game
// gets the results on the main thread, at one point in the frame.

// Any thread may call this.
void FinishOnMainThread(std::function<void()> work);

// Runs `work` in the first frame after this many seconds of real time. Main thread only.
void FinishAfter(double seconds, std::function<void()> work);

// For the frame loop: runs all that is due. `realTime` is the game's clock in seconds.
void FinishWork(double realTime);
// Runs only the work that other threads have finished, for an app that may get no further frame.
void FinishWorkOfThreads();
