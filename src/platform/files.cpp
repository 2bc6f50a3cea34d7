#include "platform/files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <filesystem>
#include <mutex>
#include <thread>

#include "platform/finished_work.h"
#include "platform/log.h"

namespace {

int stepsToFailure = 0, failure = 0;
bool trustsTheDisk = false;

// Steps of disk operations go through here, so that a test can make any of them fail.
template <class Step>
bool Try(Step step) {
    if (stepsToFailure > 0 && --stepsToFailure == 0) {
        errno = failure;
        return false;
    }
    return step() >= 0;
}

std::string PreviousOf(const std::string& path) { return path + ".previous"; }

struct OpenFile {
    int handle = -1;

    bool Open(const std::string& path, int flags) {
        return Try([&] { return handle = open(path.c_str(), flags | O_CLOEXEC, 0600); });
    }
    bool Write(std::string_view text) {
        while (!text.empty()) {
            ssize_t written = 0;
            if (!Try([&] { return written = write(handle, text.data(), text.size()); })) return false;
            text.remove_prefix(static_cast<std::size_t>(written));
        }
        return true;
    }
    bool Read(std::string& text) {
        char block[65536];
        for (ssize_t count = 1; count > 0;) {
            if (!Try([&] { return count = read(handle, block, sizeof(block)); })) return false;
            text.append(block, static_cast<std::size_t>(count));
        }
        return true;
    }
    bool Sync() {
        return Try([&] { return trustsTheDisk ? 0 : fsync(handle); });
    }
    ~OpenFile() {
        if (handle >= 0) close(handle);
    }
};

bool Rename(const std::string& from, const std::string& to) {
    return Try([&] { return rename(from.c_str(), to.c_str()); });
}

bool Remove(const std::string& path) {
    return Try([&] { return unlink(path.c_str()); }) || errno == ENOENT;
}

bool SyncFolderOf(const std::string& path) {
    const std::string folder = std::filesystem::path(path).parent_path().string();
    OpenFile file;
    return file.Open(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY) && file.Sync();
}

FileContent ReadOne(const std::string& path) {
    FileContent content;
    OpenFile file;
    if (!file.Open(path, O_RDONLY)) {
        if (errno == ENOENT) return content;
        content.state = FileContent::State::Broken;
    } else {
        content.state = file.Read(content.text) ? FileContent::State::Read : FileContent::State::Broken;
    }
    if (content.state == FileContent::State::Broken) {
        LogWarning(fmt::format("{}: cannot be read: {}", path, std::strerror(errno)));
        content.text.clear();
    }
    return content;
}

bool WriteNew(const std::string& path, std::string_view text) {
    OpenFile file;
    // Without the sync, a power loss after the file is renamed leaves an empty file under the right name.
    return file.Open(path, O_WRONLY | O_CREAT | O_TRUNC) && file.Write(text) && file.Sync();
}

// On a full disk, deletes the copy of the previous text, so that the new one has room. But if the file itself
// is missing or empty, or has zeros from a power loss, that copy is all that the player has, and stays.
bool MakeRoom(const std::string& path) {
    if (errno != ENOSPC) return false;
    const std::string text = ReadOne(path).text;
    const bool isWhole = !text.empty() && text.find('\0') == text.npos;
    const bool hasRoom = isWhole && Remove(PreviousOf(path));
    errno = ENOSPC;  // for the log
    return hasRoom;
}

bool Write(const std::string& path, std::string_view text) {
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    const std::string fresh = path + ".new";
    const bool written = (WriteNew(fresh, text) || (MakeRoom(path) && WriteNew(fresh, text))) &&
                         (Rename(path, PreviousOf(path)) || errno == ENOENT) && Rename(fresh, path) &&
                         SyncFolderOf(path);
    if (!written) {
        LogWarning(fmt::format("{}: cannot be written: {}", path, std::strerror(errno)));
        Remove(fresh);  // on a full disk, the next file needs its room
    }
    return written;
}

// Writes one file after the other, in the order in which they were asked for.
class Background {
public:
    struct Job {
        std::string path, text;
        std::function<void(bool)> done;
    };

    void Add(Job job) {
        const std::lock_guard lock(mutex);
        jobs.push_back(std::move(job));
        if (!thread.joinable()) thread = std::thread([this] { Work(); });
        changed.notify_all();
    }
    void Finish() {
        std::unique_lock lock(mutex);
        changed.wait(lock, [this] { return jobs.empty(); });
    }
    void Finish(const std::string& path) {
        std::unique_lock lock(mutex);
        changed.wait(lock, [&] { return !std::ranges::count(jobs, path, &Job::path); });
    }
    ~Background() {
        {
            const std::lock_guard lock(mutex);
            ends = true;
            changed.notify_all();
        }
        if (thread.joinable()) thread.join();
    }

private:
    void Work() {
        std::unique_lock lock(mutex);
        for (;;) {
            changed.wait(lock, [this] { return !jobs.empty() || ends; });
            if (jobs.empty()) return;
            const Job job = jobs.front();
            lock.unlock();
            const bool isSafe = Write(job.path, job.text);
            if (job.done) FinishOnMainThread([done = job.done, isSafe] { done(isSafe); });
            lock.lock();
            jobs.pop_front();  // only now, because `Finish` also waits for the file being written
            changed.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Job> jobs;
    std::thread thread;
    bool ends = false;
};

// Created at its first use, and so destroyed before the objects that get its results.
Background& TheBackground() {
    static Background background;
    return background;
}

}  // namespace

void FinishWriting() { TheBackground().Finish(); }

void WriteFileInBackground(std::string path, std::string text, std::function<void(bool)> done) {
    if (!trustsTheDisk) {
        return TheBackground().Add({std::move(path), std::move(text), std::move(done)});
    }
    // Writes immediately, so that the same script always plays the same game.
    const bool isSafe = WriteFile(path, text);
    if (done) done(isSafe);
}

FileContent ReadFile(const std::string& path) {
    TheBackground().Finish(path);
    FileContent content = ReadOne(path);
    // If the file is missing, WriteFile may have been stopped after it renamed the old file, but not yet the
    // new one.
    return content.state == FileContent::State::Missing ? ReadOne(PreviousOf(path)) : content;
}

FileContent ReadPreviousFile(const std::string& path) {
    TheBackground().Finish(path);
    return ReadOne(PreviousOf(path));
}

bool WriteFile(const std::string& path, std::string_view text) {
    FinishWriting();
    return Write(path, text);
}

bool DeleteFile(const std::string& path) {
    FinishWriting();
    // Delete the copy first. Otherwise, ReadFile could return it in place of the deleted file.
    const bool deleted = Remove(PreviousOf(path)) && Remove(path) && (SyncFolderOf(path) || errno == ENOENT);
    if (!deleted) LogWarning(fmt::format("{}: cannot be deleted: {}", path, std::strerror(errno)));
    return deleted;
}

bool ClaimFolder(const std::string& path) {
    std::error_code ignored;
    std::filesystem::create_directories(path, ignored);
    const int handle = open((path + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (handle < 0) return true;  // a full disk keeps nobody from playing
    const bool isClaimed = Try([&] { return flock(handle, LOCK_EX | LOCK_NB); });
    if (isClaimed || errno != EWOULDBLOCK) return true;  // never closed: the claim ends with the program
    close(handle);
    return false;
}

void TrustTheDisk() { trustsTheDisk = true; }

void FailFileStep(int number, int error) {
    FinishWriting();
    stepsToFailure = number;
    failure = error;
}
