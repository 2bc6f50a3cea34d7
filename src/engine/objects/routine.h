#pragma once

#include <coroutine>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "engine/objects/tracked.h"

// Timed routines: functions that can wait in the middle.
//
//     Routine BossBanner::ShowSequence() {
//         banner->SetActive(true);
//         co_await Seconds(1.5f);
//         co_await Until([this] { return !IsStopped(); });
//         banner->SetActive(false);
//     }
//     ...
//     StartRoutine(ShowSequence());
//
// A routine belongs to the component that starts it. It runs immediately up to its first wait, and is
// cancelled, wherever it is, when the component's object is switched off or destroyed. Write routines as
// members or free functions, never as lambdas with captures: the captures are gone when the routine resumes.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { std::terminate(); }
    };

    Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, {})) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (frame) frame.destroy();
    }

    // Awaiting a routine runs it as a part of the one that awaits it.
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<>);
    void await_resume() const {}

    std::coroutine_handle<> Release() { return std::exchange(frame, {}); }

private:
    explicit Routine(std::coroutine_handle<promise_type> frame) : frame(frame) {}
    std::coroutine_handle<promise_type> frame;
};

struct RunningRoutine;

// Refers to a started routine. `IsSet` stays true after the routine has ended, until `Clear` is called.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(RunningRoutine& routine);

    bool IsSet() const { return routine != nullptr; }
    bool IsRunning() const { return IsAlive(life); }
    // Ends the routine at its current wait. A routine that stops itself still runs to its next wait.
    void Stop();
    void Clear() { routine = nullptr; }

private:
    RunningRoutine* routine = nullptr;
    LifeHandle life;
};

// What a routine waits for. Every wait except `EndOfFrame` lasts at least until the next frame.
struct Wait {
    enum class Kind { Frame, GameTime, RealTime, Condition, EndOfFrame };
    Kind kind = Kind::Frame;
    double until = 0;
    std::function<bool()> condition;

    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<>);
    void await_resume() const {}
};

Wait Frames(int count);
// Ends in the first frame at or after this time. If that frame is late, later waits do not make up for it.
Wait Seconds(float seconds);
Wait RealSeconds(float seconds);
// Checked once per frame.
Wait Until(std::function<bool()> condition);
Wait Until(RoutineHandle other);
Wait EndOfFrame();

// The result of work that finishes later: a reply from the web, a loaded scene. `co_await` returns the value.
template <class T>
class Pending {
public:
    void Finish(T result) const { *value = std::move(result); }
    bool IsFinished() const { return value->has_value(); }
    const T& Value() const { return **value; }

    struct Awaiter : Wait {
        std::shared_ptr<std::optional<T>> value;
        bool await_ready() const { return value->has_value(); }
        T await_resume() const { return **value; }
    };
    Awaiter operator co_await() const {
        return {Until([value = value] { return value->has_value(); }), value};
    }

private:
    std::shared_ptr<std::optional<T>> value = std::make_shared<std::optional<T>>();
};

// Components have shorter functions for the first two. The frame loop calls the others.
RoutineHandle StartRoutine(const Tracked& owner, Routine routine);
void StopRoutines(const Tracked& owner);
void ResumeRoutines();
void ResumeEndOfFrameRoutines();

std::size_t CountRoutines();  // running or waiting
