#pragma once

#include <functional>

// Work that ends outside the frame: replies from the web, answers of outside services. It is handed to the
// game on the main thread, at one place in the frame.

// Any thread may call this.
void FinishOnMainThread(std::function<void()> work);

// Runs `work` in the first frame at or past so many seconds of real time from now. Main thread only.
void FinishAfter(double seconds, std::function<void()> work);

// For the frame loop: runs all that is due. `realTime` is the game's clock in seconds.
void FinishWork(double realTime);
// Only what other threads have finished, for an app that may see no further frame.
void FinishWorkOfThreads();
