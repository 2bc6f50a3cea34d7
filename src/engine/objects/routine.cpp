#include "engine/objects/routine.h"

#include <vector>

#include "engine/clock.h"

namespace {
bool anyStopped = false;  // since stopped routines were last freed
}

struct RunningRoutine : Tracked {
    LifeHandle owner;
    std::vector<std::coroutine_handle<>> frames;  // the routine and those that it awaits, innermost last
    Wait wait;
    std::uint64_t waitingSince = 0;  // frame number
    bool resuming = false;
    bool stopped = false;

    ~RunningRoutine() override { DropFrames(); }

    void Stop() {
        EndLife();
        stopped = anyStopped = true;
        if (!resuming) DropFrames();
    }
    // Innermost first: it may use variables of the outer ones.
    void DropFrames() {
        while (!frames.empty()) {
            const std::coroutine_handle<> frame = frames.back();
            frames.pop_back();
            frame.destroy();
        }
    }
    void Resume();
};

namespace {

// In the order in which they started.
std::vector<std::unique_ptr<RunningRoutine>> running;
RunningRoutine* current = nullptr;

// For each slot, the generation of the last owner there that started a routine. Most owners never start one,
// and can be destroyed without a search.
std::vector<std::uint32_t> starters;

void RememberStarter(LifeHandle owner) {
    if (owner.slot >= starters.size()) starters.resize(owner.slot + 1);
    starters[owner.slot] = owner.generation;
}

bool HasStartedRoutines(LifeHandle owner) {
    return owner.slot < starters.size() && starters[owner.slot] == owner.generation;
}

}  // namespace

void RunningRoutine::Resume() {
    RunningRoutine* const outer = std::exchange(current, this);
    resuming = true;
    // If the routine now awaits another one, that one is on top and runs immediately. When a routine has
    // finished, the one below it goes on.
    for (bool goOn = true; goOn && !stopped;) {
        const std::size_t depth = frames.size();
        frames.back().resume();
        goOn = frames.size() > depth;
        if (!goOn && frames.back().done()) {
            frames.back().destroy();
            frames.pop_back();
            goOn = !frames.empty();
            if (!goOn) Stop();
        }
    }
    resuming = false;
    if (stopped) DropFrames();
    current = outer;
}

namespace {

bool IsOver(const RunningRoutine& routine, const Clock& now) {
    const Wait& wait = routine.wait;
    if (routine.waitingSince >= now.frame) return false;
    switch (wait.kind) {
        case Wait::Kind::Frame:
            return now.frame >= static_cast<std::uint64_t>(wait.until);
        case Wait::Kind::GameTime:
            return now.gameTime >= wait.until;
        case Wait::Kind::RealTime:
            return now.realTime >= wait.until;
        case Wait::Kind::Condition:
            return wait.condition();
        case Wait::Kind::EndOfFrame:
            return false;
    }
    return true;
}

void FreeStopped() {
    if (!std::exchange(anyStopped, false)) return;
    std::erase_if(running, [](const auto& routine) { return routine->stopped; });
}

}  // namespace

void Routine::await_suspend(std::coroutine_handle<>) { current->frames.push_back(Release()); }

void Wait::await_suspend(std::coroutine_handle<>) {
    current->wait.kind = kind;
    current->wait.until = until;
    if (kind == Kind::Condition) current->wait.condition = std::move(condition);  // most waits have none
    current->waitingSince = Now().frame;
}

Wait Frames(int count) { return {Wait::Kind::Frame, static_cast<double>(Now().frame + count)}; }
Wait Seconds(float seconds) { return {Wait::Kind::GameTime, Now().gameTime + seconds}; }
Wait RealSeconds(float seconds) { return {Wait::Kind::RealTime, Now().realTime + seconds}; }
Wait Until(std::function<bool()> condition) { return {Wait::Kind::Condition, 0, std::move(condition)}; }
Wait Until(RoutineHandle other) {
    return Until([other] { return !other.IsRunning(); });
}
Wait EndOfFrame() { return {Wait::Kind::EndOfFrame}; }

RoutineHandle::RoutineHandle(RunningRoutine& routine) : routine(&routine), life(routine.Life()) {}

void RoutineHandle::Stop() {
    if (IsRunning()) routine->Stop();
}

RoutineHandle StartRoutine(const Tracked& owner, Routine routine) {
    RunningRoutine& started = *running.emplace_back(std::make_unique<RunningRoutine>());
    started.owner = owner.Life();
    RememberStarter(started.owner);
    started.frames.push_back(routine.Release());
    const RoutineHandle handle(started);
    started.Resume();
    return handle;
}

void StopRoutines(const Tracked& owner) {
    if (!HasStartedRoutines(owner.Life())) return;
    for (std::size_t i = 0; i < running.size(); ++i) {
        if (!running[i]->stopped && running[i]->owner == owner.Life()) running[i]->Stop();
    }
}

void ResumeRoutines() {
    // By index: routines that start now are added at the end and wait for the next frame.
    const std::size_t count = running.size();
    const Clock& now = Now();
    for (std::size_t i = 0; i < count; ++i) {
        RunningRoutine& routine = *running[i];
        if (!routine.stopped && IsOver(routine, now)) routine.Resume();
    }
    FreeStopped();
}

void ResumeEndOfFrameRoutines() {
    const std::size_t count = running.size();
    for (std::size_t i = 0; i < count; ++i) {
        RunningRoutine& routine = *running[i];
        if (!routine.stopped && routine.wait.kind == Wait::Kind::EndOfFrame) routine.Resume();
    }
    FreeStopped();
}

std::size_t CountRoutines() { return running.size(); }
