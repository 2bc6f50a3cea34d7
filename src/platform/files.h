#pragma once

#include <cerrno>
#include <functional>
#include <string>
#include <string_view>

// Whole files that survive a crash, a full disk and an empty battery.

struct FileContent {
    // `Broken`: the file may exist, but cannot be read. Never treat that as `Missing`: a player would lose
    // everything.
    enum class State { Read, Missing, Broken };
    State state = State::Missing;
    std::string text;
};

FileContent ReadFile(const std::string& path);

// Replaces the whole file, and keeps the previous one as a copy. At any moment, even after a failure,
// ReadFile returns either the old or the new text. Returns false if the text is not safe on the disk; the log
// says why.
bool WriteFile(const std::string& path, std::string_view text);

// Like WriteFile, but on another thread, because a disk may take longer than a frame. `done` is called on the
// main thread. Later calls that read, write or delete the file wait until it is written.
void WriteFileInBackground(std::string path, std::string text, std::function<void(bool isSafe)> done = {});
// Waits for all files that are still being written. After that, the app may end.
void FinishWriting();

// Deletes the file and its copy. Also returns true if there was no such file.
bool DeleteFile(const std::string& path);

// Returns the copy that the last WriteFile kept, for a file whose text turned out to be damaged.
FileContent ReadPreviousFile(const std::string& path);

// Keeps every other running game or game server out of this folder until this one ends. Returns false if
// another one is already using it: the two would overwrite each other's files. A disk without file locks
// keeps nobody out.
bool ClaimFolder(const std::string& path);

// For games that a script plays: they end and restart, but the computer never loses its power, so nothing
// waits for the disk.
void TrustTheDisk();

// For tests: makes the disk step with this number fail, counted from now on (1 is the next).
void FailFileStep(int number, int error = EIO);
