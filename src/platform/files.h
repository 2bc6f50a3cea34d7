#pragma once

#include <functional>
#include <string>
#include <string_view>

// Whole files that survive a crash, a full disk and an empty battery.

struct FileContent {
    // Broken: it may be there, but cannot be read. Never treat that as Missing: a player would lose all.
    enum class State { Read, Missing, Broken };
    State state = State::Missing;
    std::string text;
};

FileContent ReadFile(const std::string& path);

// Replaces the whole file and keeps the one before as a copy. At every moment, also when it fails, ReadFile
// answers either the old or the new text. False: the text is not safe on the disk; the log says why.
bool WriteFile(const std::string& path, std::string_view text);

// The same while the game goes on: a disk may take longer than a frame. `done` hears of it on the main
// thread. Whoever reads, writes or deletes a file behind this finds it written.
void WriteFileInBackground(std::string path, std::string text, std::function<void(bool isSafe)> done = {});
// Waits for all of that: behind it the app may end.
void FinishWriting();

// Deletes the file and its copy. True also when there was none.
bool DeleteFile(const std::string& path);

// The copy that the last WriteFile kept, for files whose text turned out to be damaged.
FileContent ReadPreviousFile(const std::string& path);

// Keeps every other game out of this folder until this one ends. False: another one is there already, and the
// two would write over what the other keeps. A disk that knows no locks keeps nobody out.
bool ClaimFolder(const std::string& path);

// For games without a player: they end and start again, but the computer never loses its power, so nothing
// waits for the disk.
void TrustTheDisk();

// For tests: the step with this number from now on (1 is the next) fails as on a broken disk.
void FailFileStep(int number);
