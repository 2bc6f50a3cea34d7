#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

// What the interfaces of outside services share. Each service has a header with what the game asks of it, and
// a local stand-in that behaves like the real one from the game's side (stand_in.h). A phone build links the
// real ones in place of the stand-ins.

using ServiceFields = std::vector<std::pair<std::string, std::string>>;

// How something ended that a service was asked to do.
struct ServiceOutcome {
    enum class Kind { Completed, Cancelled, Failed };
    Kind kind = Kind::Completed;
    int errorCode = 0;  // the service's own; 0: the error is not its own
    std::string error = {};

    bool IsCompleted() const { return kind == Kind::Completed; }
};
using ServiceAnswer = std::function<void(const ServiceOutcome&)>;
